import { useMutation, useQuery } from '@tanstack/react-query';
import type { ExportFormat, ExportQuery, ExportType } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';

/** Loads the list of reports that can be downloaded. */
export function useExportTypes() {
  return useQuery({
    queryKey: ['exports'],
    queryFn: ({ signal }) => api.get<{ types: ExportType[] }>('/exports', {}, { signal }),
    select: ({ types }) => types,
  });
}

export function useReportDownload(type: string) {
  return useMutation({
    mutationFn: (query: ExportQuery & { format: ExportFormat }) =>
      api.download(apiPath`/exports/${type}`, query, `${type}.${query.format}`),
  });
}
