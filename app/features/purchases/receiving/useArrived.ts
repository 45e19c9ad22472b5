import type { Purchase } from '@torvi/contracts';
import { useState } from 'react';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { deviceStorage } from '#core/platform/deviceStorage.ts';
import { type ArrivedQuantities, fullArrivalQuantities, planReceipt } from './receipt.ts';

/**
 * Quantities of a purchase that have arrived: everything, save for what is typed. The device keeps the typed ones, also
 * while the app is closed, until `forget` is called for a booked receipt.
 */
export function useArrived(purchase: Purchase) {
  const key = `tv.receipt.${purchase.id}`;
  const withRest = (typed: ArrivedQuantities): ArrivedQuantities => ({
    ...fullArrivalQuantities(purchase.items),
    ...typed,
  });
  const [typed, setTyped] = useState<ArrivedQuantities>(() => {
    const kept: ArrivedQuantities = JSON.parse(deviceStorage.get(key) ?? '{}');
    // Quantities that add nothing were booked already, maybe on another device.
    return planReceipt(purchase, withRest(kept)).entering.length > 0 ? kept : {};
  });

  /** Replaces all typed quantities. */
  function keep(next: ArrivedQuantities) {
    setTyped(next);
    deviceStorage.set(key, JSON.stringify(next));
  }
  const setOne = useSteadyCallback((itemId: string, quantity: number) =>
    keep({ ...typed, [itemId]: quantity }),
  );
  const forget = () => deviceStorage.set(key, null);

  return { arrived: withRest(typed), keep, setOne, forget };
}
