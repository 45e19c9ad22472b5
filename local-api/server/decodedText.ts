/**
 * Decodes a text file from UTF-16, UTF-8 or Windows-1252. The encoding is recognised by the content, because files
 * often declare a wrong one. Texts in Windows-1252 are hardly ever valid UTF-8.
 */
export function decodedText(file: Uint8Array): string {
  const isWide = file[0] === 0xff && file[1] === 0xfe;
  if (isWide) return new TextDecoder('utf-16le').decode(file);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch {
    return new TextDecoder('windows-1252').decode(file);
  }
}
