/** Nothing for what is no JSON. */
export function parseJson<Data = unknown>(text: string): Data | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
