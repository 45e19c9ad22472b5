/**
 * What a file says of its letters is often wrong. Those of older encodings are hardly ever valid UTF-8, so the
 * content itself tells.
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
