import type { MouseEvent } from 'react';

/**
 * Opens a table row's first link when the user clicks anywhere in the row. Keyboard users, and those who open a new
 * tab, use the link itself. A link stretched over the row with CSS would need no script, but doesn't work in Safari.
 */
export function followRowLink({ target, currentTarget }: MouseEvent<HTMLTableRowElement>) {
  // React also passes on clicks in a menu that the row has opened, although the menu isn't inside the row.
  const isInRow = target instanceof Element && currentTarget.contains(target);
  if (isInRow && !target.closest('a, button')) currentTarget.querySelector('a')?.click();
}
