/** Letters that are more than a plain one with an accent. */
const plainForms: Record<string, string> = Object.fromEntries(
  'ÆAE ŒOE ẞSS ÞTh ÐD ĐD ĦH ŁL ŊN ØO ŦT ƏE æae œoe ßss þth ðd đd ħh łl ŋn øo ŧt əe ıi'
    .split(' ')
    .map(([letter = '', ...plain]) => [letter, plain.join('')]),
);

/** "Łucja Ağaoğlu" → "Lucja Agaoglu". Also "𝓑𝓲𝓪" → "Bia", as some write their names. */
export function plainLetters(text: string): string {
  const withoutAccents = text.normalize('NFKD').replace(/\p{M}/gu, '');
  return withoutAccents.replace(/\p{L}/gu, (letter) => plainForms[letter] ?? letter);
}
