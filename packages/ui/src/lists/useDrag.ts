import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { type DragPosition, dragPosition, type ItemPlace, scrollStep } from './dragPosition.ts';

interface Grip {
  pointerId: number;
  from: number;
  /** Where the pointer went down, in page coordinates. */
  startY: number;
  /** Measured once: nothing else moves while an item is dragged. */
  places: ItemPlace[];
  order: string;
}

/**
 * Lets the items of a list be dragged by a handle. `order` names the items as they stand: when others
 * arrive meanwhile, the drag ends without a move. `onDrop` also learns of an item put back in its place.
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
    // A mere press near an edge must not scroll the list away under its item.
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

    // On the window, so that they also come when the handle has left the page.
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
