import { usePrefersReducedMotion } from '@torvi/ui';
import { createPortal } from 'react-dom';
import { FlightItem } from './FlightItem.tsx';
import { useFlightStore } from './useFlightStore.ts';

/** Where products fly to the cart, above the page and its sheets. */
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
