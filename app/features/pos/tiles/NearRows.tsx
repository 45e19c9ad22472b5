import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';

/** Distance in pixels from the visible area within which rows are rendered. */
const reach = 500;
/** Number of items to render first, for measuring the columns and the row height. */
const firstItems = 12;

interface NearRowsProps {
  /** Classes that lay out the grid. All rows must have the same height, without gaps between them. */
  className: string;
  count: number;
  /** Position of the item to keep in view. -1: none. */
  activeIndex: number;
  /** Renders the items from position `from` up to, but not including, `to`. */
  children: (from: number, to: number) => ReactNode;
}

/** Shows a grid of thousands of items, but renders only the rows near the visible area. */
export function NearRows({ className, count, activeIndex, children }: NearRowsProps) {
  const grid = useRef<HTMLDivElement>(null);
  const activeRow = useRef<HTMLSpanElement>(null);
  const [layout, setLayout] = useState<Layout>();

  // Measures the grid when it first appears, and whenever it scrolls or changes its size.
  useLayoutEffect(() => {
    const element = grid.current;
    if (!element) return;
    const follow = () => setLayout((before) => measure(element, before));
    const resizing = new ResizeObserver(follow);
    resizing.observe(element);
    addEventListener('resize', follow);
    // On phones, the page scrolls. On PCs, an element around the grid scrolls. Only a capturing listener receives both
    // scroll events.
    const scroll = ({ target }: Event) => {
      if (!(target instanceof Node && target.contains(element))) return;
      leaveFarItem(element);
      follow();
    };
    addEventListener('scroll', scroll, { capture: true, passive: true });
    return () => {
      resizing.disconnect();
      removeEventListener('resize', follow);
      removeEventListener('scroll', scroll, { capture: true });
    };
  }, []);

  const lastDrawn = useRef({ activeIndex, count });
  useEffect(() => {
    const before = lastDrawn.current;
    lastDrawn.current = { activeIndex, count };
    if (activeIndex < 0 || activeIndex === before.activeIndex) return;
    // A new search highlights its first result, which is already in view. Calling `scrollIntoView` would only cost
    // time, because the browser would have to calculate the layout again.
    const isNewSearch = before.activeIndex < 0 && count !== before.count;
    if (!isNewSearch) activeRow.current?.scrollIntoView({ block: 'nearest' });
  }, [activeIndex, count]);

  if (!layout) {
    return (
      <div ref={grid} className={className}>
        {children(0, Math.min(firstItems, count))}
      </div>
    );
  }

  const { columns, rowHeight, firstRow, rowCount } = layout;
  const totalRows = Math.ceil(count / columns);
  // If the list has become shorter, the scroll position may be beyond its end. Until the browser corrects that, the
  // last rows are rendered.
  const first = Math.max(0, Math.min(firstRow, totalRows - rowCount));
  const last = Math.min(first + rowCount, totalRows);
  const room = { paddingTop: first * rowHeight, paddingBottom: (totalRows - last) * rowHeight };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would be laid out in its own way.
    <div
      ref={grid}
      role="group"
      aria-label="Produtos"
      tabIndex={-1}
      className={`relative outline-none ${className}`}
      style={room}
    >
      {children(first * columns, Math.min(last * columns, count))}
      <span
        ref={activeRow}
        aria-hidden="true"
        className="pointer-events-none absolute inset-x-0"
        style={{ top: Math.floor(activeIndex / columns) * rowHeight, height: rowHeight }}
      />
    </div>
  );
}

/**
 * Moves the focus from an item outside the visible area to the grid, because the item will soon be removed from the
 * page. Another item must not get the focus, since Enter would add it to the sale.
 */
function leaveFarItem(grid: HTMLElement) {
  const { activeElement: item } = document;
  if (!item || item === grid || !grid.contains(item)) return;
  const { top, bottom } = item.getBoundingClientRect();
  if (bottom < 0 || top > innerHeight) grid.focus({ preventScroll: true });
}

interface Layout {
  columns: number;
  /** Height of a row in pixels. */
  rowHeight: number;
  firstRow: number;
  rowCount: number;
}

function measure(grid: HTMLElement, before: Layout | undefined): Layout | undefined {
  const columns = getComputedStyle(grid).gridTemplateColumns.split(' ').length;
  const rowHeight = grid.firstElementChild?.getBoundingClientRect().height;
  if (!rowHeight) return before;

  const { top } = grid.getBoundingClientRect();
  const firstRow = Math.max(0, Math.floor((-top - reach) / rowHeight));
  // Until the user scrolls, only visible rows are rendered, because most users look at the first results only.
  const lastRow = Math.ceil((innerHeight - top + (top > 0 ? 0 : reach)) / rowHeight);
  const rowCount = Math.max(lastRow - firstRow, 1);
  const isSame =
    before?.columns === columns &&
    before.rowHeight === rowHeight &&
    before.firstRow === firstRow &&
    before.rowCount === rowCount;
  return isSame ? before : { columns, rowHeight, firstRow, rowCount };
}
