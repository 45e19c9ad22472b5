import { apiOrigin } from '../platform/settings.ts';

/** Empty, null and absent members are left out; lists are joined by commas. */
export type QueryParams = Readonly<Record<string, QueryValue | readonly QueryValue[]>>;
type QueryValue = string | number | boolean | null | undefined;

export function apiUrl(path: string, query: object = {}): string {
  const params = new URLSearchParams();
  for (const [name, value] of Object.entries(query as QueryParams)) {
    if (value != null && value !== '') params.set(name, String(value));
  }
  const url = `${apiOrigin}/api${path.startsWith('/') ? '' : '/'}${path}`;
  return params.size > 0 ? `${url}?${params}` : url;
}

/**
 * An API path whose variable parts stay single segments, whatever they hold:
 * apiPath`/products/${id}/stock-movements`.
 */
export function apiPath(texts: TemplateStringsArray, ...segments: (string | number)[]): string {
  return String.raw({ raw: texts }, ...segments.map(encodeSegment));
}

function encodeSegment(segment: string | number): string {
  const encoded = encodeURIComponent(segment);
  // Browsers fold "." and ".." even when they are encoded once.
  return /^\.{1,2}$/.test(encoded) ? encoded.replaceAll('.', '%252E') : encoded;
}
