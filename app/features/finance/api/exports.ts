import { useMutation, useQuery } from '@tanstack/react-query';
import type { ExportFormat, ExportQuery, ExportType } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';

/** The reports that the store offers as files. */
export function useExportTypes() {
  return useQuery({
    queryKey: ['exports'],
    queryFn: ({ signal }) => api.get<{ types: ExportType[] }>('/exports', {}, { signal }),
    select: ({ types }) => types,
  });
}

/** Has the server make the file, and saves it on this device. */
export function useReportDownload(type: string) {
  return useMutation({
    mutationFn: (query: ExportQuery & { format: ExportFormat }) =>
      api.download(apiPath`/exports/${type}`, query, `${type}.${query.format}`),
  });
}
