import { paths } from '../navigation/paths.ts';

/**
 * Where to go after entering: the wanted address when it is one of this app, else the home screen.
 * Browsers read "/\other.example" and "/<tab>/other.example" as another host.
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
