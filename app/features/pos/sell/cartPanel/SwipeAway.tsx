import { motionSprings } from '@torvi/ui';
import { type PointerEvent, type ReactNode, useRef } from 'react';
import Trash from '~icons/ph/trash';

const furthest = 220;
/** How much a row gives beyond its bounds. */
const elastic = 0.08;
const farEnough = 96;
/** In pixels per second. */
const fastEnough = 650;
/** A press right after a drag belongs to the drag. */
const settleMs = 60;

interface Drag {
  start: { x: number; y: number };
  last: { x: number; at: number };
  speed: number;
  isSideways: boolean;
}

interface SwipeAwayProps {
  onRemove: () => void;
  children: ReactNode;
}

/** A row that is dragged to the left to take it out. */
export function SwipeAway({ onRemove, children }: SwipeAwayProps) {
  const content = useRef<HTMLDivElement>(null);
  const drag = useRef<Drag>(undefined);
  const endedAt = useRef(Number.NEGATIVE_INFINITY);

  function start({ clientX: x, clientY: y, timeStamp: at }: PointerEvent) {
    drag.current = { start: { x, y }, last: { x, at }, speed: 0, isSideways: false };
  }

  function move({ clientX: x, clientY: y, timeStamp: at, pointerId }: PointerEvent) {
    const current = drag.current;
    if (!current || !content.current) return;
    const way = { x: x - current.start.x, y: y - current.start.y };
    if (!current.isSideways) {
      if (Math.hypot(way.x, way.y) < 6) return;
      // The list scrolls instead.
      if (Math.abs(way.y) > Math.abs(way.x)) {
        drag.current = undefined;
        return;
      }
      current.isSideways = true;
      content.current.setPointerCapture(pointerId);
    }
    if (at > current.last.at)
      current.speed = ((x - current.last.x) / (at - current.last.at)) * 1000;
    current.last = { x, at };
    content.current.style.transform = `translateX(${heldBack(way.x)}px)`;
  }

  function end({ timeStamp }: PointerEvent) {
    const current = drag.current;
    const row = content.current;
    drag.current = undefined;
    if (!current?.isSideways || !row) return;

    endedAt.current = timeStamp;
    const from = heldBack(current.last.x - current.start.x);
    row.style.transform = '';
    if (from < -farEnough || current.speed < -fastEnough) {
      const away = `translateX(${-(row.offsetWidth || 400)}px)`;
      const leaving = row.animate(
        { transform: [`translateX(${from}px)`, away] },
        { duration: 160, easing: 'ease-in', fill: 'forwards' },
      );
      leaving.onfinish = onRemove;
    } else {
      row.animate({ transform: [`translateX(${from}px)`, 'none'] }, motionSprings.snappy);
    }
  }

  return (
    <div data-base-ui-swipe-ignore="" className="relative overflow-hidden">
      <div
        aria-hidden="true"
        // Its edge would show between rows that begin within a pixel.
        className="absolute inset-x-0 inset-y-px flex items-center justify-end gap-2 bg-danger-solid px-5 font-semibold text-on-danger"
      >
        <Trash className="size-5" /> Remover
      </div>
      <div
        ref={content}
        onPointerDown={start}
        onPointerMove={move}
        onPointerUp={end}
        onPointerCancel={end}
        onClickCapture={(event) => {
          if (event.timeStamp - endedAt.current < settleMs) event.stopPropagation();
        }}
        className="relative touch-pan-y bg-elevated"
      >
        {children}
      </div>
    </div>
  );
}

function heldBack(way: number): number {
  if (way > 0) return way * elastic;
  return way < -furthest ? -furthest + (way + furthest) * elastic : way;
}
