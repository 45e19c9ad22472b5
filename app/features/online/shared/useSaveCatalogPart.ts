import type { CatalogPatch, CatalogSettings } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changesSince } from '#core/form/changesOf.ts';
import { useUpdateCatalog } from '../api/catalog.ts';

/**
 * Saves a part of the catalogue, which `select` takes out of the record, and answers it as it is then. Only what
 * the user has changed since `saved` is sent, brought together with what others have stored until now.
 */
export function useSaveCatalogPart<Values extends object>(
  select: (catalog: CatalogSettings) => Values,
  requestOf: (changes: Partial<Values>) => CatalogPatch,
) {
  const update = useUpdateCatalog();
  return async function save(mine: Values, saved: Values): Promise<Values> {
    const stored = select(await api.getForSave<CatalogSettings>('/catalog'));
    const changes = changesSince(mine, saved, stored);
    if (Object.keys(changes).length === 0) return stored;
    return select(await update.mutateAsync(requestOf(changes)));
  };
}
