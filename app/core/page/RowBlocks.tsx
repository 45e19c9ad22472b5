import { type ReactNode, startTransition, useCallback, useState } from 'react';

/** About as many rows as a screen has room for. */
const blockSize = 10;
/** How far beyond the screen rows are drawn, in pixels. */
const reach = 1500;
/** What a screen's header and filters take at least, in pixels. */
const usualHead = 120;

interface RowBlocksProps<Row> {
  rows: readonly Row[];
  /** What holds a block: a part of a table, or a list of its own. */
  as: 'tbody' | 'ul';
  /** The usual height of a row, in pixels. */
  rowHeight: number;
  children: (row: Row) => ReactNode;
}

/**
 * The rows of a list that may grow to hundreds. Only those near the screen are drawn, the others keep
 * their room, so that a long list answers as quickly as a short one.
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
 * Whether the element that takes `watch` as its ref is near the screen, and how high it was last. The
 * first frame draws only what a list at the top of its page shows; the rest follows when that stands.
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
          // Who scrolls away to look something up types on where they were.
          setNear(change.isIntersecting || element.contains(document.activeElement));
          setHeight(height);
        };
        const isInSight = top < innerHeight && bottom > 0;
        if (isInSight) follow();
        else startTransition(follow);
      },
      // The second one is for lists in a sheet, which scrolls by itself.
      { rootMargin: `${reach}px 0px`, scrollMargin: `${reach}px 0px` },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  return { isNear, height, watch };
}
