import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  BannerUpload,
  CatalogPatch,
  CatalogSettings,
  CustomDomainCheck,
  SlugAvailability,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';

export const catalogQuery = queryOptions({
  queryKey: ['catalog'],
  queryFn: ({ signal }) => api.get<CatalogSettings>('/catalog', {}, { signal }),
  staleTime: 30_000,
});

/** The store's catalogue, as its customers find it. */
export const useCatalog = (enabled = true) => useQuery({ ...catalogQuery, enabled });

/** The session carries the catalogue's address, whether it is on the air and takes coupons, and the logo. */
const shownElsewhere: readonly (keyof CatalogPatch)[] = [
  'slug',
  'isPublished',
  'customDomain',
  'theme',
  'allowOrders',
  'logoUrl',
];

/** Changes what it is given, and nothing else. */
export function useUpdateCatalog() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: (changes: CatalogPatch) => api.patch<CatalogSettings>('/catalog', changes),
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

/** Puts a part of the catalogue in place that an upload or a check has answered. */
function useKeptPart() {
  const client = useQueryClient();
  return async function keep(part: Partial<CatalogSettings>) {
    // What is being read may be older than this answer.
    await client.cancelQueries({ queryKey: catalogQuery.queryKey, exact: true });
    client.setQueryData(catalogQuery.queryKey, (catalog) => catalog && { ...catalog, ...part });
  };
}

/** The logo is stored as soon as it is chosen. */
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

/** Each banner is stored as soon as it is chosen; its texts and its place are saved with the form. */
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

/** Looks whether the saved domain leads to the catalogue by now. It is named to tell the answers apart. */
export function useVerifyCustomDomain() {
  return useMutation({
    mutationFn: (_domain: string) => api.post<CustomDomainCheck>('/catalog/custom-domain/verify'),
    // The catalogue's address in the session may be another one now.
    meta: { changes: changedBy.company },
  });
}
