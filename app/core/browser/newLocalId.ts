/** Tells rows apart on this device. It is never sent as the identifier of a record. */
export function newLocalId(): string {
  // Pages that were not opened over a secure connection have no `randomUUID`.
  return crypto.randomUUID?.() ?? `k${Math.random().toString(36).slice(2)}${Date.now()}`;
}
