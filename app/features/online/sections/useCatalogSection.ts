import type { CatalogPatch, CatalogSettings, FieldMessages } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { useSettingsForm } from '#core/settings/useSettingsForm.ts';
import { type HoursByDay, hoursOfWeek } from '../shared/businessHours.ts';
import { useSaveCatalogPart } from '../shared/useSaveCatalogPart.ts';

/** Values of a section's form: fields of the catalogue, with the business hours grouped by weekday. */
interface SectionValues extends Omit<CatalogPatch, 'businessHours'> {
  businessHours?: HoursByDay | undefined;
}

interface SectionOptions<Values> {
  check?: (values: Values, saved: Values) => FieldMessages;
  /** Normalizes the form values before they are saved. */
  clean?: (values: Values) => Values;
}

/**
 * Manages the form of a settings section. `select` returns the section's fields from the catalogue, with empty strings
 * in place of null.
 */
export function useCatalogSection<Values extends SectionValues>(
  catalog: CatalogSettings,
  select: (catalog: CatalogSettings) => Values,
  { check, clean = (values) => values }: SectionOptions<Values> = {},
) {
  const savePart = useSaveCatalogPart(select, requestOf);
  return useSettingsForm<Values>(select(catalog), {
    permission: 'catalog.manage',
    check,
    async save(values, saved) {
      const mine = clean(values);
      return deepEqual(mine, saved) ? saved : savePart(mine, saved);
    },
    // Empty, because `useSaveCatalogPart` already updates everything that depends on the catalogue.
    changes: [],
  });
}

function requestOf({ businessHours, ...changes }: SectionValues): CatalogPatch {
  return businessHours ? { ...changes, businessHours: hoursOfWeek(businessHours) } : changes;
}
