import { middleOf } from './launchFlight.ts';
import { type Flight, useFlightStore } from './useFlightStore.ts';

/** Width and height of the flying picture, in pixels. */
export const flightSize = 44;

export const flightMs = 500;

const half = flightSize / 2;
const ease = 'cubic-bezier(0.32, 0.72, 0, 1)';

/** Builds the animation: the picture rises from the product, then drops into the cart. */
export function flightPath(from: Flight['from']): Keyframe[] {
  const { target } = useFlightStore.getState();
  const to = target
    ? middleOf(target.getBoundingClientRect())
    : { x: 24 + half, y: innerHeight - 64 + half };
  const start = { x: from.x - half, y: from.y - half };
  const end = { x: to.x - half, y: to.y - half };
  const peak = { x: start.x + 0.35 * (end.x - start.x), y: Math.min(start.y, end.y) - 36 };

  return [
    { offset: 0, easing: ease, opacity: 0.95, transform: placed(start, 1) },
    { offset: 0.3, easing: ease, opacity: 1, transform: placed(peak, 0.9) },
    { offset: 1, opacity: 0.55, transform: placed(end, 0.3) },
  ];
}

const placed = ({ x, y }: Flight['from'], scale: number) =>
  `translate(${x}px, ${y}px) scale(${scale})`;
