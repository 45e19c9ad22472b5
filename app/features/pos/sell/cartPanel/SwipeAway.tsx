import { motionSprings } from '@torvi/ui';
import { type PointerEvent, type ReactNode, useRef } from 'react';
import Trash from '~icons/ph/trash';

const furthest = 220;
/** Resistance beyond the row's limit: at 0.08, the row moves by 8 pixels when the finger moves by 100. */
const elastic = 0.08;
const farEnough = 96;
/** Speed in pixels per second at which even a short swipe removes the row. */
const fastEnough = 650;
/** Time in milliseconds after a swipe during which clicks are ignored, because they belong to the swipe. */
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

/** Lets the user remove a row by swiping it to the left. */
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
      // The user is scrolling the list, not swiping the row.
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
        // One pixel smaller at the top and bottom. Otherwise, a red edge could show between the rows.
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
