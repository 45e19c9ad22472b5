import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { type DragPosition, dragPosition, type ItemPlace, scrollStep } from './dragPosition.ts';

interface Grip {
  pointerId: number;
  from: number;
  /** Vertical position on the page where the drag began, in pixels. */
  startY: number;
  /** Positions of all items when the drag began. Measured only once, since the layout doesn't change during a drag. */
  places: ItemPlace[];
  order: string;
}

/**
 * Lets the user drag the items of a list by a handle. `order`: text that identifies the current order of the items. If
 * it changes during a drag, for example because new items arrive, the drag is cancelled. `onDrop` is also called when
 * an item lands where it was.
 */
export function useDrag(
  list: RefObject<HTMLElement | null>,
  order: string,
  onDrop: (from: number, to: number) => void,
) {
  const [grip, setGrip] = useState<Grip | null>(null);
  const [offset, setOffset] = useState(0);
  if (grip && grip.order !== order) setGrip(null);

  function start(from: number, event: PointerEvent<HTMLElement>) {
    if (event.button !== 0 || grip) return;
    event.preventDefault();
    const boxes = Array.from(list.current?.children ?? [], (item) => item.getBoundingClientRect());
    if (boxes.some(({ height }) => height === 0)) return;

    const { pointerId, clientY, currentTarget } = event;
    currentTarget.setPointerCapture(pointerId);
    const places = boxes.map(({ top, height }) => ({ top: top + scrollY, height }));
    setGrip({ pointerId, from, startY: clientY + scrollY, places, order });
    setOffset(0);
  }

  const drop = useEffectEvent((from: number, to: number) => {
    setGrip(null);
    onDrop(from, to);
  });

  useEffect(() => {
    if (!grip) return;
    const { pointerId, from, startY, places } = grip;
    const pressedAt = startY - scrollY;
    let pointerY = pressedAt;
    // Becomes true once the pointer has moved 4 pixels. Just pressing a handle near the edge must not scroll the page.
    let isMoving = false;
    const offsetNow = () => pointerY + scrollY - startY;

    function move(event: globalThis.PointerEvent) {
      if (event.pointerId !== pointerId) return;
      pointerY = event.clientY;
      isMoving ||= Math.abs(pointerY - pressedAt) > 4;
      setOffset(offsetNow());
    }
    function end(event: globalThis.PointerEvent) {
      if (event.pointerId === pointerId) drop(from, dragPosition(places, from, offsetNow()).over);
    }
    let frame = requestAnimationFrame(function scroll() {
      const before = scrollY;
      if (isMoving) scrollBy({ top: scrollStep(pointerY, innerHeight), behavior: 'instant' });
      if (scrollY !== before) setOffset(offsetNow());
      frame = requestAnimationFrame(scroll);
    });

    // Listens on the window, because the handle may disappear from the page during the drag.
    addEventListener('pointermove', move);
    addEventListener('pointerup', end);
    addEventListener('pointercancel', end);
    return () => {
      cancelAnimationFrame(frame);
      removeEventListener('pointermove', move);
      removeEventListener('pointerup', end);
      removeEventListener('pointercancel', end);
    };
  }, [grip]);

  const position: DragPosition | null = grip && dragPosition(grip.places, grip.from, offset);
  return { position, start };
}
