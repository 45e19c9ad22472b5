import { Thumbnail, usePrefersReducedMotion } from '@torvi/ui';
import { useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { flightMs, flightPath, flightSize } from './flightPath.ts';
import { type Flight, useFlightStore } from './useFlightStore.ts';

/** Shows the pictures of added products flying to the cart, above the page and its sheets. */
export function FlightLayer() {
  const flights = useFlightStore((store) => store.flights);
  if (usePrefersReducedMotion()) return null;

  return createPortal(
    <div aria-hidden="true" className="pointer-events-none fixed inset-0 z-flight overflow-hidden">
      {flights.map((flight) => (
        <FlightItem key={flight.id} flight={flight} />
      ))}
    </div>,
    document.body,
  );
}

function FlightItem({ flight }: { flight: Flight }) {
  const { id, src, name, from } = flight;
  const item = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const land = () => useFlightStore.getState().done(id);
    let animation: Animation | undefined;
    // Waits for the next frame, when the browser has updated the layout for the new product.
    const frame = requestAnimationFrame(() => {
      animation = item.current?.animate(flightPath(from), { duration: flightMs, fill: 'both' });
      animation?.addEventListener('finish', land);
    });
    // Removes the flight even if its animation was interrupted because the user left the screen. Otherwise, the
    // animation would start again when the user returns.
    setTimeout(land, 1_200);
    return () => {
      cancelAnimationFrame(frame);
      animation?.cancel();
    };
  }, [id, from]);

  return (
    <div ref={item} className="absolute top-0 left-0 will-change-transform">
      <Thumbnail src={src} name={name} size={flightSize} className="shadow-float" />
    </div>
  );
}
