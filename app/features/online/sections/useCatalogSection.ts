import type { CatalogPatch, CatalogSettings, FieldMessages } from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';
import { useSettingsForm } from '#features/settings/shared/useSettingsForm.ts';
import { useUpdateCatalog } from '../api/catalog.ts';

interface SectionOptions<Values> {
  check?: (values: Values) => FieldMessages;
  /** Makes what is sent out of what is on screen. */
  clean?: (values: Values) => Values;
}

/**
 * The form over a part of the catalogue, which `select` takes out of the record with texts in place of nulls.
 * Only what the user has changed is sent.
 *
 *   const { form, state } = useCatalogSection(catalog, seoOf);
 */
export function useCatalogSection<Values extends CatalogPatch>(
  catalog: CatalogSettings,
  select: (catalog: CatalogSettings) => Values,
  { check, clean = (values) => values }: SectionOptions<Values> = {},
) {
  const update = useUpdateCatalog({ silent: true });
  return useSettingsForm<Values>(select(catalog), {
    right: 'catalog.manage',
    check,
    async save(values, saved) {
      const changes = changesOf(clean(values), saved);
      if (Object.keys(changes).length === 0) return saved;
      return select(await update.mutateAsync(changes));
    },
    // The write itself says what it changes.
    changes: [],
  });
}
