import { hasModifier } from '@torvi/ui';
import type { KeyboardEvent } from 'react';

/**
 * Moves the focus up and down a column with Enter and the arrow keys, as in a spreadsheet. A barcode reader ends each
 * code with Enter, so scanning fills the column from top to bottom.
 */
export function moveInColumn(event: KeyboardEvent<HTMLTableElement>) {
  const { key, target, currentTarget: table } = event;
  const isEnter = key === 'Enter';
  if (!isEnter && key !== 'ArrowDown' && key !== 'ArrowUp') return;
  if (hasModifier(event) || event.nativeEvent.isComposing) return;

  const cell = target instanceof Element ? target.closest('td') : null;
  const row = cell?.closest('tr');
  // On a button, Enter has its usual effect. In a field, it would submit the surrounding form.
  if (!cell || !row || (isEnter && !(target instanceof HTMLInputElement))) return;
  event.preventDefault();

  const step = key === 'ArrowUp' || (isEnter && event.shiftKey) ? -1 : 1;
  for (let at = row.rowIndex + step; at > 0 && at < table.rows.length; at += step) {
    const next = table.rows[at]?.cells[cell.cellIndex];
    const control = next?.querySelector<HTMLElement>(':is(input, button):not(:disabled)');
    if (!control) continue;
    control.focus();
    // Selected, so that the next typed or scanned text replaces the old one.
    if (control instanceof HTMLInputElement) control.select();
    return;
  }
}
