import {
  type CompanySettings,
  check,
  type Schema,
  type SettingsSection,
  settingsSections,
} from '@torvi/contracts';

export type SavedSettings = Partial<Record<SettingsSection, object>>;

/**
 * The settings as they were saved, and defaults for what is absent. Pages send back what they are given, so
 * a value that no longer fits costs only itself, never its whole section.
 */
export function readSettings(stored: SavedSettings): CompanySettings {
  const { general, receipt, sales, payment, pricing, delivery } = settingsSections;
  return {
    general: readSound(general, stored.general),
    receipt: readSound(receipt, stored.receipt),
    sales: readSound(sales, stored.sales),
    payment: readSound(payment, stored.payment),
    pricing: readSound(pricing, stored.pricing),
    delivery: readSound(delivery, stored.delivery),
  };
}

function readSound<Section>(schema: Schema<Section>, stored: object = {}): Section {
  const checked = check(schema, stored);
  if (checked.ok) return checked.value;
  const [path = ''] = Object.keys(checked.fields);
  return readSound(schema, without(stored, path.split('.')));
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
