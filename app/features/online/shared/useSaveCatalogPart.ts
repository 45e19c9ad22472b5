import type { CatalogPatch, CatalogSettings } from '@torvi/contracts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { changesSince } from '#core/form/changesOf.ts';
import { useUpdateCatalog } from '../api/catalog.ts';

/**
 * Returns a function that saves some fields of the catalogue and returns them as stored. `select` picks these fields
 * from the catalogue. Only fields that the user has changed since `saved` are sent, merged with changes that others
 * have made in the meantime.
 */
export function useSaveCatalogPart<Values extends object>(
  select: (catalog: CatalogSettings) => Values,
  requestOf: (changes: Partial<Values>) => CatalogPatch,
) {
  const update = useUpdateCatalog();
  return (mine: Values, saved: Values): Promise<Values> =>
    saveMerged('/catalog', async (catalog: CatalogSettings, seen) => {
      const stored = select(catalog);
      const changes = changesSince(mine, saved, stored);
      if (Object.keys(changes).length === 0) return stored;
      return select(await update.mutateAsync({ ...requestOf(changes), seen }));
    });
}
