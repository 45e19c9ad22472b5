import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  BannerUpload,
  CatalogPatch,
  CatalogSettings,
  CustomDomainCheck,
  SlugAvailability,
} from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';

export const catalogQuery = queryOptions({
  queryKey: ['catalog'],
  queryFn: ({ signal }) => api.get<CatalogSettings>('/catalog', {}, { signal }),
  staleTime: 30_000,
});

export const useCatalog = (enabled = true) => useQuery({ ...catalogQuery, enabled });

/**
 * Settings that affect data of the session, such as the catalogue's URL and logo. When one of them is saved, the
 * session reloads.
 */
const shownElsewhere: readonly (keyof CatalogPatch)[] = [
  'slug',
  'isPublished',
  'customDomain',
  'theme',
  'allowOrders',
  'logoUrl',
];

export function useUpdateCatalog() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: ({ seen, ...changes }: CatalogPatch & Pick<RequestOptions, 'seen'>) =>
      api.patch<CatalogSettings>('/catalog', changes, seen && { seen }),
    onSettled(_answer, failure, changes) {
      const isShownElsewhere = shownElsewhere.some((name) => name in changes);
      if (isShownElsewhere) refreshAfterWrite(client, changedBy.company, { failure });
    },
    meta: { changes: changedBy.catalog, record: catalogRecord },
  });
}

const catalogRecord = (catalog: CatalogSettings) => [catalogQuery.queryKey, catalog] as const;

export const checkSlug = (slug: string, signal: AbortSignal) =>
  api.get<SlugAvailability>('/catalog/slug-available', { slug }, { signal });

/** Returns a function that updates some catalogue settings in the cache, with values from a response. */
function useKeptPart() {
  const client = useQueryClient();
  return async function keep(part: Partial<CatalogSettings>) {
    // A request that is already on its way may return older settings.
    await client.cancelQueries({ queryKey: catalogQuery.queryKey, exact: true });
    client.setQueryData(catalogQuery.queryKey, (catalog) => catalog && { ...catalog, ...part });
  };
}

/** Uploads the logo. The server stores it at once, even if the user doesn't save the form. */
export function useUploadLogo() {
  const keep = useKeptPart();
  return useMutation({
    async mutationFn(image: File) {
      const { logoUrl } = await api.upload<{ logoUrl: string }>('/catalog/logo', image);
      await keep({ logoUrl });
      return logoUrl;
    },
    meta: { changes: changedBy.company },
  });
}

/** Uploads a banner image. The server stores it at once; the banner's texts and position are saved with the form. */
export function useUploadBanner() {
  const keep = useKeptPart();
  return useMutation({
    async mutationFn(image: File) {
      const answer = await api.upload<BannerUpload>('/catalog/banners', image);
      await keep({ banners: answer.banners });
      return answer;
    },
    meta: { changes: changedBy.catalog },
  });
}

/**
 * Checks whether the saved custom domain leads to the catalogue. The argument isn't sent: it only records in
 * `variables` which domain the result belongs to.
 */
export function useVerifyCustomDomain() {
  return useMutation({
    mutationFn: (_domain: string) => api.post<CustomDomainCheck>('/catalog/custom-domain/verify'),
    // The check may change the catalogue URL in the session.
    meta: { changes: changedBy.company },
  });
}
