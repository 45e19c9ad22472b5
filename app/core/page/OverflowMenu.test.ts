/*
 * Checks which separators `shownItems` keeps once hidden entries are gone.
 */
import { expect, test } from 'vitest';
import { shownItems } from './OverflowMenu.tsx';

test('separators only stand between entries that are shown', () => {
  const entry = (label: string, hidden = false) => ({ label, hidden, onSelect: () => {} });
  const line = 'separator' as const;
  // Of the two separators between A and B the second survives, since the first has another
  // separator after it.
  const items = [line, entry('X', true), line, entry('A'), line, line, entry('B'), line];
  const labels = shownItems(items).map((item) => (item === line ? '–' : item.label));
  expect(labels).toEqual(['A', '–', 'B']);
  expect(shownItems([entry('X', true), line])).toEqual([]);
});
