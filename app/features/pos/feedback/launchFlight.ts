import { painted } from '#core/browser/painted.ts';
import { type Flight, useFlightStore } from './useFlightStore.ts';

/** Maximum number of pictures that fly at the same time. More would hide the products. */
const mostInTheAir = 4;

let launched = 0;

/**
 * Animates the cart when a product is added. If `source` is visible, the product's picture flies from there to the
 * cart. The flight starts at the first image or `data-flight-source` element inside `source`.
 *
 * Waits until the new cart line is on screen, so that the animation doesn't delay it.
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
