import { withQuery } from '../navigation/paths.ts';
import { apiOrigin } from '../platform/settings.ts';

export function apiUrl(path: string, query: object = {}): string {
  return withQuery(`${apiOrigin}/api${path.startsWith('/') ? '' : '/'}${path}`, query);
}

/**
 * Builds an API path: apiPath`/products/${id}/stock-movements`. Each variable part is encoded, so that it stays a
 * single segment.
 */
export function apiPath(texts: TemplateStringsArray, ...segments: (string | number)[]): string {
  return String.raw({ raw: texts }, ...segments.map(encodeSegment));
}

function encodeSegment(segment: string | number): string {
  const encoded = encodeURIComponent(segment);
  // Browsers resolve "." and ".." as relative paths even when they are percent-encoded, so these are encoded twice.
  return /^\.{1,2}$/.test(encoded) ? encoded.replaceAll('.', '%252E') : encoded;
}
