import type { PosProduct } from '@torvi/contracts';
import { useEffect, useState } from 'react';

/**
 * Request to ask the user about a product. Each request is a new object, so that a repeated request for the same
 * product starts with new choices.
 */
export interface VariantRequest {
  product: PosProduct;
}

/** Pause in milliseconds between two products. The sheet closes completely, so that the user notices the change. */
const pauseMs = 400;

/**
 * Queues the products that the variant picker has to ask about. A product that is already in the queue isn't added
 * again, because a camera reads the same label repeatedly.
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
    /** Product that the picker asks about now. Undefined: the picker is closed. */
    request: isPausing ? undefined : waiting[0],
    ask(product: PosProduct) {
      setWaiting((others) =>
        others.some((other) => other.product.id === product.id) ? others : [...others, { product }],
      );
    },
    /** Ends the current request. If another product is waiting, the picker opens again after a pause. */
    closeRequest() {
      setWaiting((others) => others.slice(1));
      setPausing(waiting.length > 1);
    },
  };
}
