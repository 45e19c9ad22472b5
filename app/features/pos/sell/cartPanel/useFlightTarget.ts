import { motionSprings, usePrefersReducedMotion } from '@torvi/ui';
import { type RefObject, useEffect, useRef } from 'react';
import { useFlightStore } from '../../feedback/useFlightStore.ts';

/** Registers this element as the target of the animation in which pictures of added products fly to the cart. */
export function useFlightTarget(element: RefObject<Element | null>, isShown = true) {
  const setTarget = useFlightStore((flights) => flights.setTarget);
  useEffect(() => {
    if (!isShown) return;
    setTarget(element.current);
    return () => setTarget(null);
  }, [element, isShown, setTarget]);
}

/** Makes the element bounce whenever a product is added. `from` is the scale at which the animation starts. */
export function useBounceOnAdd(element: RefObject<Element | null>, from: number) {
  const pulse = useFlightStore((flights) => flights.pulse);
  const lastPulse = useRef(pulse);
  const isStill = usePrefersReducedMotion();
  useEffect(() => {
    if (lastPulse.current === pulse) return;
    lastPulse.current = pulse;
    if (!isStill) element.current?.animate({ scale: [from, 1] }, motionSprings.bouncy);
  }, [element, from, pulse, isStill]);
}
