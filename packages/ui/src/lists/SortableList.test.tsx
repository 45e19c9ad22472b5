// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { dragPosition, moveItem, scrollStep, shiftOf } from './dragPosition.ts';
import { SortableList } from './SortableList.tsx';

// In a window 800 pixels high, a pointer at 10 is 130 pixels into the top zone of 140; 130 / 8 is
// 16.25, rounded up to 17. A pointer at 760 is 50 pixels past 710, where the bottom zone begins,
// which gives 7.
test.each([
  { where: 'high in the header', pointerY: 10, step: -17 },
  { where: 'just inside the top zone', pointerY: 139, step: -1 },
  { where: 'in the middle', pointerY: 400, step: 0 },
  { where: 'near the foot', pointerY: 760, step: 7 },
])('a pointer $where scrolls by $step', ({ pointerY, step }) => {
  expect(scrollStep(pointerY, 800)).toBe(step);
});

// Rows with heights of 60, 60, 100 and 60 pixels. The first one begins 20 pixels below the top of the page.
const places = [
  { top: 20, height: 60 },
  { top: 80, height: 60 },
  { top: 140, height: 100 },
  { top: 240, height: 60 },
];

// The middle of item 1 is at 110, so 81 pixels bring it to 191, just past the middle of item 2 at
// 190. In the last row, 9,000 is cut to 250, which puts the item's middle at the lower edge of the
// list.
test.each([
  { way: 'back where it was', from: 1, pointerWay: 3, over: 1, shifts: [0, 3, 0, 0] },
  { way: 'past the middle of the next', from: 1, pointerWay: 81, over: 2, shifts: [0, 81, -60, 0] },
  { way: 'to the top', from: 2, pointerWay: -150, over: 0, shifts: [100, 100, -150, 0] },
  { way: 'far below the list', from: 0, pointerWay: 9_000, over: 3, shifts: [250, -60, -60, -60] },
])('an item dragged $way', ({ from, pointerWay, over, shifts }) => {
  const position = dragPosition(places, from, pointerWay);
  expect(position.over).toBe(over);
  expect(places.map((_, index) => shiftOf(index, position))).toEqual(shifts);
});

test('the arrow keys move an item, which keeps the focus', async () => {
  render(<Sizes />);
  const order = () => screen.getAllByRole('button').map((button) => button.textContent);

  await userEvent.tab();
  // P starts at the top, so the first key asks for index -1 and is ignored. Two steps down take it
  // to the end, and the last key is ignored as well.
  await userEvent.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}{ArrowDown}');
  expect(order()).toEqual(['M', 'G', 'P']);
  // The key from `getKey` ties the focused button to P. With keys by position, the focus would
  // stay on the first row.
  expect(document.activeElement?.textContent).toBe('P');
  expect(screen.getByRole('status').textContent).toBe('Posição 3 de 3');
});

function Sizes() {
  const [sizes, setSizes] = useState(['P', 'M', 'G']);
  return (
    <SortableList
      items={sizes}
      getKey={(size) => size}
      onReorder={(from, to) => setSizes(moveItem(sizes, from, to))}
      renderItem={(size, { handleProps }) => (
        <button type="button" {...handleProps}>
          {size}
        </button>
      )}
    />
  );
}
