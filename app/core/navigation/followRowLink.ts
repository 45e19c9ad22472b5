import type { MouseEvent } from 'react';

/**
 * Lets a click anywhere in a table row follow the row's first link, for mouse users: the link itself
 * serves keyboards and new tabs. (Safari cannot stretch a link over a row.)
 */
export function followRowLink({ target, currentTarget }: MouseEvent<HTMLTableRowElement>) {
  // Clicks in a menu that the row has opened arrive here as well.
  const isInRow = target instanceof Element && currentTarget.contains(target);
  if (isInRow && !target.closest('a, button')) currentTarget.querySelector('a')?.click();
}
