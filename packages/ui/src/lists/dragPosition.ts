/** Where an item of a list stands, in page coordinates. */
export interface ItemPlace {
  top: number;
  height: number;
}

export interface DragPosition {
  /** Where the dragged item came from, and where it would land. */
  from: number;
  over: number;
  /** How far it is from its place. */
  offset: number;
  height: number;
}

/** How near the pointer comes to the window's edges before the page scrolls: the header is high. */
const topZone = 140;
const bottomZone = 90;

/** How far to scroll in one frame, faster the further the pointer goes into the zone. */
export function scrollStep(pointerY: number, windowHeight: number): number {
  const intoTop = topZone - pointerY;
  if (intoTop > 0) return -Math.ceil(intoTop / 8);
  const intoBottom = pointerY - (windowHeight - bottomZone);
  return intoBottom > 0 ? Math.ceil(intoBottom / 8) : 0;
}

/** The dragged item lands behind every item whose middle it has passed. */
export function dragPosition(
  places: readonly ItemPlace[],
  from: number,
  pointerWay: number,
): DragPosition {
  const dragged = places[from] ?? { top: 0, height: 0 };
  const first = places[0] ?? dragged;
  const last = places.at(-1) ?? dragged;

  // It may stand out of the list by half its height. Further down it would make the page longer, which
  // would then scroll without an end.
  const { top, height } = dragged;
  const highest = first.top - top - height / 2;
  const lowest = last.top + last.height - top - height / 2;
  const offset = Math.min(Math.max(pointerWay, highest), lowest);

  const middle = top + height / 2 + offset;
  const passed = places.filter((place, at) => at !== from && place.top + place.height / 2 < middle);
  return { from, over: passed.length, offset, height };
}

/** How far an item moves to show where the dragged one would land. */
export function shiftOf(index: number, { from, over, offset, height }: DragPosition): number {
  if (index === from) return offset;
  if (index > from && index <= over) return -height;
  if (index < from && index >= over) return height;
  return 0;
}

/** The list with one item taken to another place. */
export function moveItem<Item>(list: readonly Item[], from: number, to: number): Item[] {
  const moved = list.slice();
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}
