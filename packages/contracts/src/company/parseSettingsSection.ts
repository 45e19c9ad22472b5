import { check, type Schema } from '../schema/check.ts';

/**
 * Reads a stored section with every absent field at its default. Pages send back what they are given, so a value
 * that no longer fits costs only itself, never its whole section.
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

/** Leaves out what lies at a path. Where nothing does, what should have it is of no use either. */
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
