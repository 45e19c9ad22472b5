import { type ReactNode, useCallback, useState } from 'react';

const blockSize = 30;
/** How far beyond the screen rows are drawn, in pixels. */
const reach = 1500;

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
      isFirst={index === 0}
      rows={rows.slice(index * blockSize, (index + 1) * blockSize)}
      {...block}
    />
  ));
}

function Block<Row>({
  isFirst,
  rows,
  as,
  rowHeight,
  children,
}: RowBlocksProps<Row> & { isFirst: boolean }) {
  const { isNear, height, watch } = useNearness(isFirst);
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

/** Whether the element that takes `watch` as its ref is near the screen, and how high it was last. */
function useNearness(initially: boolean) {
  const [isNear, setNear] = useState(initially);
  const [height, setHeight] = useState<number>();

  const watch = useCallback((element: HTMLElement | null) => {
    if (!element) return;
    // Settled before the first frame, also where the page opens in the middle of the list.
    const { top, bottom } = element.getBoundingClientRect();
    setNear(top < innerHeight + reach && bottom > -reach);

    const observer = new IntersectionObserver(
      (changes) => {
        const change = changes.at(-1);
        if (!change) return;
        setNear(change.isIntersecting);
        setHeight(change.boundingClientRect.height);
      },
      { rootMargin: `${reach}px 0px` },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  return { isNear, height, watch };
}
