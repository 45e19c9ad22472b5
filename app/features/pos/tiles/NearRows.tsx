import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';

/** How far beyond the screen rows are drawn, in pixels. */
const reach = 500;
/** Enough to learn from how the grid is laid out. */
const firstItems = 12;

interface NearRowsProps {
  /** Lays out the grid: equally high rows without a gap between them. */
  className: string;
  count: number;
  /** The item that stays in view; -1 for none. */
  activeIndex: number;
  /** Draws the items from one place up to another. */
  children: (from: number, to: number) => ReactNode;
}

/** A grid of thousands, of which only the rows near the screen are drawn. */
export function NearRows({ className, count, activeIndex, children }: NearRowsProps) {
  const grid = useRef<HTMLDivElement>(null);
  const activeRow = useRef<HTMLSpanElement>(null);
  const [layout, setLayout] = useState<Layout>();

  // From the first layout on, for as long as the grid moves or changes its size.
  useLayoutEffect(() => {
    const element = grid.current;
    if (!element) return;
    const follow = () => setLayout((before) => measure(element, before));
    const resizing = new ResizeObserver(follow);
    resizing.observe(element);
    addEventListener('resize', follow);
    // The page scrolls on phones, the grid's surroundings do on a PC. Only capturing hears both.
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
    // A search begins at its first result, which is in view. Finding that out would lay out the page twice.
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
  // A shorter list draws its end until the screen has moved there.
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

/** An item that is scrolled away is soon no longer drawn. None beside it may get the focus: Enter would take that one. */
function leaveFarItem(grid: HTMLElement) {
  const { activeElement: item } = document;
  if (!item || item === grid || !grid.contains(item)) return;
  const { top, bottom } = item.getBoundingClientRect();
  if (bottom < 0 || top > innerHeight) grid.focus({ preventScroll: true });
}

interface Layout {
  columns: number;
  /** In pixels. */
  rowHeight: number;
  /** Of the rows near the screen. */
  firstRow: number;
  rowCount: number;
}

function measure(grid: HTMLElement, before: Layout | undefined): Layout | undefined {
  const columns = getComputedStyle(grid).gridTemplateColumns.split(' ').length;
  const rowHeight = grid.firstElementChild?.getBoundingClientRect().height;
  if (!rowHeight) return before;

  const { top } = grid.getBoundingClientRect();
  const firstRow = Math.max(0, Math.floor((-top - reach) / rowHeight));
  // What is in view will do until somebody scrolls: most look at the first results only.
  const lastRow = Math.ceil((innerHeight - top + (top > 0 ? 0 : reach)) / rowHeight);
  const rowCount = Math.max(lastRow - firstRow, 1);
  const isSame =
    before?.columns === columns &&
    before.rowHeight === rowHeight &&
    before.firstRow === firstRow &&
    before.rowCount === rowCount;
  return isSame ? before : { columns, rowHeight, firstRow, rowCount };
}
