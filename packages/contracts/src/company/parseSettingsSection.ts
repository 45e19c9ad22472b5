import { check, type Schema } from '../schema/check.ts';

/**
 * Parses a stored section of the settings and fills absent fields with their defaults. Invalid values are removed one
 * at a time, so that the valid ones are kept.
 */
export function parseSettingsSection<Section>(
  schema: Schema<Section>,
  stored: unknown = {},
): Section {
  const checked = check(schema, stored);
  if (checked.ok) return checked.value;
  const [path = ''] = Object.keys(checked.fields);
  return parseSettingsSection(schema, without(Object(stored), path.split('.')));
}

/**
 * Returns a copy without the value at a path. If there is no value, because a required field is missing, the object
 * that should contain the field is removed.
 */
function without(holder: object, [name = '', ...rest]: readonly string[]): object {
  const inner: unknown = Reflect.get(holder, name);
  const isInnermost = rest.length === 0 || typeof inner !== 'object' || inner === null;
  const isUseless = !isInnermost && rest.length === 1 && !Object.hasOwn(inner, rest[0] ?? '');
  const kept = isInnermost || isUseless ? undefined : without(inner, rest);

  if (Array.isArray(holder)) {
    return kept ? holder.with(Number(name), kept) : holder.toSpliced(Number(name), 1);
  }
  const { [name]: _, ...others } = holder as Record<string, unknown>;
  return kept ? { ...others, [name]: kept } : others;
}
