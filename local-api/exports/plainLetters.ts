/** Replacements for letters that Unicode doesn't split into a plain letter and an accent. */
const plainForms: Record<string, string> = Object.fromEntries(
  'ÆAE ŒOE ẞSS ÞTh ÐD ĐD ĦH ŁL ŊN ØO ŦT ƏE æae œoe ßss þth ðd đd ħh łl ŋn øo ŧt əe ıi'
    .split(' ')
    .map(([letter = '', ...plain]) => [letter, plain.join('')]),
);

/**
 * Replaces special letters with plain ones: "Łucja Ağaoğlu" → "Lucja Agaoglu". This includes decorative ones, which
 * some people use in their names: "𝓑𝓲𝓪" → "Bia".
 */
export function plainLetters(text: string): string {
  const withoutAccents = text.normalize('NFKD').replace(/\p{M}/gu, '');
  return withoutAccents.replace(/\p{L}/gu, (letter) => plainForms[letter] ?? letter);
}
