/** Parses JSON. Undefined: the text is not valid JSON. */
export function parseJson<Data = unknown>(text: string): Data | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
