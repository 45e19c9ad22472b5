import type { PosProduct } from '@torvi/contracts';
import { useEffect, useState } from 'react';

/** Each one is an object of its own: the same product asked about again starts afresh. */
export interface VariantRequest {
  product: PosProduct;
}

/** Long enough for the sheet to have left: who sees it come again knows that it is another product. */
const pauseMs = 400;

/**
 * The products about which something is to be asked, one after the other. A label that stays before the camera
 * is read again and again, so a product that waits already is not asked about twice.
 */
export function useVariantRequests() {
  'use memo';
  const [waiting, setWaiting] = useState<VariantRequest[]>([]);
  const [isPausing, setPausing] = useState(false);
  useEffect(() => {
    if (!isPausing) return;
    const timer = setTimeout(() => setPausing(false), pauseMs);
    return () => clearTimeout(timer);
  }, [isPausing]);

  return {
    /** What the picker asks about now. */
    request: isPausing ? undefined : waiting[0],
    ask(product: PosProduct) {
      setWaiting((others) =>
        others.some((other) => other.product.id === product.id) ? others : [...others, { product }],
      );
    },
    /** The next product has its turn. */
    closeRequest() {
      setWaiting((others) => others.slice(1));
      setPausing(waiting.length > 1);
    },
  };
}
