/**
 * Joins class names. Components that accept a `className` mark their own classes with `k:`, so that those of the caller
 * always win.
 */
export function cx(...classes: (string | false | null | undefined)[]): string {
  return classes.filter(Boolean).join(' ');
}
