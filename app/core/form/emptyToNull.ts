/** Prepares form values for the server: trims texts, and turns empty ones into null. */
export const emptyToNull = (values: object) =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.trim() || null : value,
    ]),
  );
