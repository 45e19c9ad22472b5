/** What a form holds, as the server takes it: trimmed, and an empty text is none. */
export const emptyToNull = (values: object) =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.trim() || null : value,
    ]),
  );
