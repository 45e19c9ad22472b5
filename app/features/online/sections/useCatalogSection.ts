import type { CatalogPatch, CatalogSettings, FieldMessages } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { useSettingsForm } from '#core/settings/useSettingsForm.ts';
import { type HoursByDay, hoursOfWeek } from '../shared/businessHours.ts';
import { useSaveCatalogPart } from '../shared/useSaveCatalogPart.ts';

/** Fields of the record, with the hours of each day apart. */
interface SectionValues extends Omit<CatalogPatch, 'businessHours'> {
  businessHours?: HoursByDay | undefined;
}

interface SectionOptions<Values> {
  check?: (values: Values, saved: Values) => FieldMessages;
  /** Makes what is sent out of what is on screen. */
  clean?: (values: Values) => Values;
}

/**
 * The form over a part of the catalogue, which `select` takes out of the record with texts in place of nulls.
 *
 *   const { form, state } = useCatalogSection(catalog, seoOf);
 */
export function useCatalogSection<Values extends SectionValues>(
  catalog: CatalogSettings,
  select: (catalog: CatalogSettings) => Values,
  { check, clean = (values) => values }: SectionOptions<Values> = {},
) {
  const savePart = useSaveCatalogPart(select, requestOf);
  return useSettingsForm<Values>(select(catalog), {
    right: 'catalog.manage',
    check,
    async save(values, saved) {
      const mine = clean(values);
      return deepEqual(mine, saved) ? saved : savePart(mine, saved);
    },
    // The write itself says what it changes.
    changes: [],
  });
}

function requestOf({ businessHours, ...changes }: SectionValues): CatalogPatch {
  return businessHours ? { ...changes, businessHours: hoursOfWeek(businessHours) } : changes;
}
