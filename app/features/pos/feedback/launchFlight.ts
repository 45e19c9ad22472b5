import { painted } from '#core/browser/painted.ts';
import { type Flight, useFlightStore } from './useFlightStore.ts';

/** More at once would hide the shelf from who adds quickly. */
const mostInTheAir = 4;

let launched = 0;

/**
 * Answers every product that was added: the cart bumps and, when there is a place to start from, the
 * picture flies there. Within `source` it starts from the first image or `data-flight-source`. The new
 * line in the cart is not kept waiting for that.
 */
export async function launchFlight(source: Element | null, src: string | null, name: string) {
  await painted();
  const from = startIn(source);
  useFlightStore.setState(({ target, flights, pulse }) => ({
    pulse: pulse + 1,
    flights:
      target && from && flights.length < mostInTheAir
        ? [...flights, { id: ++launched, src, name, from }]
        : flights,
  }));
}

function startIn(source: Element | null): Flight['from'] | undefined {
  const start = source?.querySelector('img, [data-flight-source]') ?? source;
  const box = start?.getBoundingClientRect();
  if (!box || box.width <= 0) return undefined;
  return middleOf(box);
}

export const middleOf = (box: DOMRect) => ({
  x: box.left + box.width / 2,
  y: box.top + box.height / 2,
});
