/**
 * Joins class names. On the element that takes a caller's `className`, kit components mark their own
 * classes with `k:`, so that the caller's always win.
 */
export function cx(...classes: (string | false | null | undefined)[]): string {
  return classes.filter(Boolean).join(' ');
}
