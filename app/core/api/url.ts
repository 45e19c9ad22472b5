import { withQuery } from '../navigation/paths.ts';
import { apiOrigin } from '../platform/settings.ts';

export function apiUrl(path: string, query: object = {}): string {
  return withQuery(`${apiOrigin}/api${path.startsWith('/') ? '' : '/'}${path}`, query);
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
