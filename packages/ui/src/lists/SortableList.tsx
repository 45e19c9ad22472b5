import {
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  useRef,
  useState,
} from 'react';
import { cx } from '../lib/cx.ts';
import { shiftOf } from './dragPosition.ts';
import { useDrag } from './useDrag.ts';
import { useGlide } from './useGlide.ts';

/** Props for the button by which an item is dragged. */
export interface SortableHandleProps {
  onPointerDown: (event: PointerEvent<HTMLElement>) => void;
  onKeyDown: (event: KeyboardEvent) => void;
  style: CSSProperties;
  'aria-roledescription': string;
}

interface SortableListProps<Item> {
  items: readonly Item[];
  getKey: (item: Item) => string;
  /** Called when the user has moved an item. The caller has to pass `items` in the new order at once. */
  onReorder: (from: number, to: number) => void;
  renderItem: (
    item: Item,
    place: { index: number; dragging: boolean; handleProps: SortableHandleProps },
  ) => ReactNode;
  className?: string | undefined;
  itemClassName?: string | undefined;
}

const keySteps: Partial<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };

/**
 * Shows a list that the user can reorder: by dragging an item's handle, or with the arrow keys while the handle has the
 * focus.
 */
export function SortableList<Item>({
  items,
  getKey,
  onReorder,
  renderItem,
  className,
  itemClassName,
}: SortableListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [spoken, setSpoken] = useState('');
  const glide = useGlide(list);
  const { position, start } = useDrag(list, items.map(getKey).join('\n'), move);

  function move(from: number, to: number) {
    glide();
    if (to === from || to < 0 || to >= items.length) return;
    setSpoken(`Posição ${to + 1} de ${items.length}`);
    onReorder(from, to);
  }

  const handlePropsOf = (index: number, dragging: boolean): SortableHandleProps => ({
    onPointerDown: (event) => start(index, event),
    onKeyDown: (event) => {
      const step = keySteps[event.key];
      if (step === undefined) return;
      event.preventDefault();
      move(index, index + step);
    },
    style: { touchAction: 'none', cursor: dragging ? 'grabbing' : 'grab' },
    'aria-roledescription': 'alça de arrastar',
  });

  return (
    <>
      {/* Buttons in the items may move them too. Positions are recorded before the click takes effect, so that the
          move is animated. */}
      <ul ref={list} onClickCapture={glide} className={cx(position && 'k:select-none', className)}>
        {items.map((item, index) => {
          const dragging = index === position?.from;
          const shift = position ? shiftOf(index, position) : 0;
          return (
            <li
              key={getKey(item)}
              style={{ transform: shift ? `translateY(${shift}px)` : undefined }}
              className={cx(
                'k:relative k:scroll-my-24',
                dragging
                  ? 'k:z-1 k:rounded-xl k:bg-elevated k:shadow-float'
                  : position &&
                      'k:transition-transform k:duration-fast motion-reduce:k:transition-none',
                itemClassName,
              )}
            >
              {renderItem(item, { index, dragging, handleProps: handlePropsOf(index, dragging) })}
            </li>
          );
        })}
      </ul>
      <span role="status" className="sr-only">
        {spoken}
      </span>
    </>
  );
}
