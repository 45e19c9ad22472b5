import { type ReactNode, startTransition, useCallback, useState } from 'react';

/** Number of rows in a block, about as many as a screen has room for. */
const blockSize = 10;
/** Distance from the visible area within which rows are rendered, in pixels. */
const reach = 1500;
/** Minimum height of a page's header and filters, in pixels. */
const usualHead = 120;

interface RowBlocksProps<Row> {
  rows: readonly Row[];
  /** Element for each block of rows: a part of a table, or a list. */
  as: 'tbody' | 'ul';
  /** Usual height of a row, in pixels. */
  rowHeight: number;
  children: (row: Row) => ReactNode;
}

/**
 * Renders the rows of a long list in blocks. Only blocks near the visible area have their rows; the others are empty
 * space of the same height, so that a list of hundreds of rows stays fast.
 */
export function RowBlocks<Row>({ rows, ...block }: RowBlocksProps<Row>) {
  return Array.from({ length: Math.ceil(rows.length / blockSize) }, (_, index) => (
    <Block
      // biome-ignore lint/suspicious/noArrayIndexKey: a block is its place, whatever rows are in it
      key={index}
      offset={index * blockSize * block.rowHeight}
      rows={rows.slice(index * blockSize, (index + 1) * blockSize)}
      {...block}
    />
  ));
}

function Block<Row>({
  offset,
  rows,
  as,
  rowHeight,
  children,
}: RowBlocksProps<Row> & { offset: number }) {
  const { isNear, height, watch } = useNearness(offset);
  const room = { height: height ?? rows.length * rowHeight };

  if (as === 'ul') {
    return <ul ref={watch}>{isNear ? rows.map(children) : <li style={room} />}</ul>;
  }
  return (
    <tbody ref={watch}>
      {isNear ? (
        rows.map(children)
      ) : (
        <tr>
          <td style={room} />
        </tr>
      )}
    </tbody>
  );
}

/**
 * Tells whether an element is near the visible area, and returns the element's latest height. The element needs `watch`
 * as its ref. The first render includes only blocks that are visible when the page opens. The others follow.
 */
function useNearness(offset: number) {
  const [isNear, setNear] = useState(() => offset < innerHeight - usualHead);
  const [height, setHeight] = useState<number>();

  const watch = useCallback((element: HTMLElement | null) => {
    if (!element) return;
    const observer = new IntersectionObserver(
      (changes) => {
        const change = changes.at(-1);
        if (!change) return;
        const { top, bottom, height } = change.boundingClientRect;
        const follow = () => {
          // A block with the focus stays rendered, so that users can scroll away and then go on typing.
          setNear(change.isIntersecting || element.contains(document.activeElement));
          setHeight(height);
        };
        const isInSight = top < innerHeight && bottom > 0;
        if (isInSight) follow();
        else startTransition(follow);
      },
      // `scrollMargin` is for lists in a sheet, which scrolls separately from the page.
      { rootMargin: `${reach}px 0px`, scrollMargin: `${reach}px 0px` },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  return { isNear, height, watch };
}
