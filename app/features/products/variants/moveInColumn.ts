import { hasModifier } from '@torvi/ui';
import type { KeyboardEvent } from 'react';

/**
 * Enter and the arrows go up and down a column, as in a spreadsheet. A barcode reader ends each code with
 * Enter, so it fills its column by itself.
 */
export function moveInColumn(event: KeyboardEvent<HTMLTableElement>) {
  const { key, target, currentTarget: table } = event;
  const isEnter = key === 'Enter';
  if (!isEnter && key !== 'ArrowDown' && key !== 'ArrowUp') return;
  if (hasModifier(event) || event.nativeEvent.isComposing) return;

  const cell = target instanceof Element ? target.closest('td') : null;
  const row = cell?.closest('tr');
  // Enter presses a button, but in a field it would send the form around the table.
  if (!cell || !row || (isEnter && !(target instanceof HTMLInputElement))) return;
  event.preventDefault();

  const step = key === 'ArrowUp' || (isEnter && event.shiftKey) ? -1 : 1;
  for (let at = row.rowIndex + step; at > 0 && at < table.rows.length; at += step) {
    const next = table.rows[at]?.cells[cell.cellIndex];
    const control = next?.querySelector<HTMLElement>(':is(input, button):not(:disabled)');
    if (!control) continue;
    control.focus();
    // What is typed or read next takes the place of what stands there.
    if (control instanceof HTMLInputElement) control.select();
    return;
  }
}
