/**
 * Spellings that sound alike in Portuguese, and plural endings. They are replaced in this order. Apart from the first
 * letter, the result must not depend on the next letter: a letter that is missing or swapped would change others too.
 */
const rules: readonly (readonly [RegExp, string])[] = [
  [/^e(?=s[^aeiouhy])/, ''],
  [/ph/g, 'f'],
  [/th/g, 't'],
  [/^ch(?=[rl])/, 'k'],
  [/[cs]h/g, 'x'],
  [/([ln])h/g, '$1i'],
  [/y/g, 'i'],
  [/w|^u(?=[aeio])/g, 'v'],
  [/(?<=.)z/g, 's'],
  [/(?<=..s)es$/, ''],
  [/(oe|ao)s$/, 'ao'],
  [/(?<=..[aeou])is$|(?<=..a)es$/, 'l'],
  [/(?<=...[tnv])is$/, 'il'],
  [/(?<=...)s$/, ''],
  [/rea$/, 'reia'],
  [/noe/, 'nue'],
  [/^g[ei](?=o)|^g(?=[ei])/, 'j'],
  [/^c(?=[ei])/, 's'],
  [/^(qu(?=[ei])|[qc])/, 'k'],
  [/(?<=.)[cp](?=t)/g, ''],
  // Without its cedilla, "ç" is a "c", so both are an "s" within a word.
  [/(?<=.)(qu?|xc|[ck])/g, 's'],
  [/(?<=.)gu?/g, 'j'],
  [/^gu(?=[ei])/, 'g'],
  // "sutian" is "sutiã".
  [/(?<=...a)n$/, ''],
  [/(?<=.)h|h(?=.)/g, ''],
  // A word of two equal letters is a size, such as "GG".
  [/(?<=.)(.)\1|(.)\2(?=.)/g, '$1$2'],
  [/(?<=...[nt])i$/, 'e'],
  [/(?<=...[io])m$/, 'n'],
];

/** Keys of recent words. Records repeat the same words thousands of times. */
const knownKeys = new Map<string, string>();
const maxKnownKeys = 20_000;

/**
 * Returns a word as it sounds, in the singular: "thays" and "tais" have the same key, and so have "calcoes" and
 * "calcao". Words with digits are returned unchanged, because numbers and codes must match exactly.
 */
export function soundKey(word: string): string {
  if (/\d/.test(word)) return word;
  let key = knownKeys.get(word);
  if (key === undefined) {
    key = rules.reduce((text, [from, to]) => text.replace(from, to), word);
    if (knownKeys.size >= maxKnownKeys) knownKeys.clear();
    knownKeys.set(word, key);
  }
  return key;
}
