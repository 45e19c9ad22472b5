import { paths } from '../navigation/paths.ts';

/**
 * Returns the path to open after signing in: the wanted one if it belongs to this app, otherwise the home page. A "/"
 * at the start isn't enough, because browsers read "/\other.example" and "/<tab>/other.example" as URLs of another
 * host.
 */
export function nextPath(wanted: string | null): string {
  if (!wanted || !isPath(wanted)) return paths.home;
  try {
    const { origin, pathname, search, hash } = new URL(wanted, location.origin);
    return origin === location.origin && isPath(pathname) ? pathname + search + hash : paths.home;
  } catch {
    return paths.home;
  }
}

function isPath(text: string): boolean {
  return text.startsWith('/') && !text.startsWith('//');
}
