import type { CatalogPatch, CatalogSettings, FieldMessages } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { changesOf } from '#core/form/changesOf.ts';
import { withMine } from '#core/form/withMine.ts';
import { useSettingsForm } from '#core/settings/useSettingsForm.ts';
import { useReadCatalog, useUpdateCatalog } from '../api/catalog.ts';
import { type HoursByDay, hoursOfWeek } from '../shared/businessHours.ts';

/** Fields of the record, with the hours of each day apart. */
interface SectionValues extends Omit<CatalogPatch, 'businessHours'> {
  businessHours?: HoursByDay | undefined;
}

interface SectionOptions<Values> {
  check?: (values: Values) => FieldMessages;
  /** Makes what is sent out of what is on screen. */
  clean?: (values: Values) => Values;
}

/**
 * The form over a part of the catalogue, which `select` takes out of the record with texts in place of nulls.
 * Only what the user has changed is sent, brought together with what others have saved until then.
 *
 *   const { form, state } = useCatalogSection(catalog, seoOf);
 */
export function useCatalogSection<Values extends SectionValues>(
  catalog: CatalogSettings,
  select: (catalog: CatalogSettings) => Values,
  { check, clean = (values) => values }: SectionOptions<Values> = {},
) {
  const readNow = useReadCatalog();
  const update = useUpdateCatalog({ silent: true });
  return useSettingsForm<Values>(select(catalog), {
    right: 'catalog.manage',
    check,
    async save(values, saved) {
      const mine = clean(values);
      if (deepEqual(mine, saved)) return saved;
      const stored = select(await readNow());
      const changes = changesOf(withMine(mine, saved, stored), stored);
      if (Object.keys(changes).length === 0) return stored;
      return select(await update.mutateAsync(requestOf(changes)));
    },
    // The write itself says what it changes.
    changes: [],
  });
}

function requestOf({ businessHours, ...changes }: SectionValues): CatalogPatch {
  return businessHours ? { ...changes, businessHours: hoursOfWeek(businessHours) } : changes;
}
