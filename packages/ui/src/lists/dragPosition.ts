/** Position of a list item on the page, in pixels. */
export interface ItemPlace {
  top: number;
  height: number;
}

export interface DragPosition {
  /** Original index of the dragged item. `over` is the index at which it would land now. */
  from: number;
  over: number;
  /** Distance in pixels between the dragged item and its original position. */
  offset: number;
  height: number;
}

/**
 * Distances in pixels from the top and the bottom of the window within which dragging scrolls the page. The top one is
 * larger because of the page header.
 */
const topZone = 140;
const bottomZone = 90;

/**
 * Returns how many pixels to scroll in one frame, negative for upwards. The nearer the pointer is to the edge, the
 * more.
 */
export function scrollStep(pointerY: number, windowHeight: number): number {
  const intoTop = topZone - pointerY;
  if (intoTop > 0) return -Math.ceil(intoTop / 8);
  const intoBottom = pointerY - (windowHeight - bottomZone);
  return intoBottom > 0 ? Math.ceil(intoBottom / 8) : 0;
}

/**
 * Returns the position of the dragged item, given how far the pointer has moved. The item lands behind all items whose
 * middle it has passed.
 */
export function dragPosition(
  places: readonly ItemPlace[],
  from: number,
  pointerWay: number,
): DragPosition {
  const dragged = places[from] ?? { top: 0, height: 0 };
  const first = places[0] ?? dragged;
  const last = places.at(-1) ?? dragged;

  // The item may leave the list by half its height at most. Further down, it would make the page longer, and the page
  // would scroll without end.
  const { top, height } = dragged;
  const highest = first.top - top - height / 2;
  const lowest = last.top + last.height - top - height / 2;
  const offset = Math.min(Math.max(pointerWay, highest), lowest);

  const middle = top + height / 2 + offset;
  const passed = places.filter((place, at) => at !== from && place.top + place.height / 2 < middle);
  return { from, over: passed.length, offset, height };
}

/** Returns how many pixels an item moves to show where the dragged one would land. */
export function shiftOf(index: number, { from, over, offset, height }: DragPosition): number {
  if (index === from) return offset;
  if (index > from && index <= over) return -height;
  if (index < from && index >= over) return height;
  return 0;
}

export function moveItem<Item>(list: readonly Item[], from: number, to: number): Item[] {
  const moved = list.slice();
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}
