/** Returns a random id, for example for new rows of a form. The server gives records their own ids. */
export function newLocalId(): string {
  // Browsers offer `randomUUID` only to pages opened over HTTPS.
  return crypto.randomUUID?.() ?? `k${Math.random().toString(36).slice(2)}${Date.now()}`;
}
