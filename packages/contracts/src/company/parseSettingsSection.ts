import * as v from 'valibot';

/**
 * Reads a stored section with every absent field at its default. A section that holds any invalid
 * value reads as defaults alone, so never write the result back: changes are merged into what is
 * stored.
 */
export function parseSettingsSection<S extends v.GenericSchema>(
  schema: S,
  stored: unknown,
): v.InferOutput<S> {
  const result = v.safeParse(schema, stored ?? {});
  return result.success ? result.output : v.parse(schema, {});
}
