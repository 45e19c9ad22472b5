import type { Purchase } from '@torvi/contracts';
import { useState } from 'react';
import { parseJson } from '#core/api/parseJson.ts';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { deviceStorage } from '#core/platform/deviceStorage.ts';
import { type ArrivedQuantities, fullArrivalQuantities } from './receipt.ts';

/** Typed quantities by item, each with the quantity that had been received when it was typed. */
type TypedQuantities = Readonly<Record<string, { quantity: number; receivedQty: number }>>;

/**
 * Quantities of a purchase that have arrived: everything, save for what is typed. The device keeps the typed ones, also
 * while the app is closed, until `forget` is called for a booked receipt.
 */
export function useArrived({ id, items }: Purchase) {
  const key = `tv.receipt.${id}`;
  const [typed, setTyped] = useState<TypedQuantities>(() => {
    const kept = parseJson<TypedQuantities>(deviceStorage.get(key) ?? '{}') ?? {};
    const received = new Map(items.map((item) => [item.id, item.receivedQty]));
    // Dropped if some of the item was received since, maybe on another device.
    const valid = Object.entries(kept).filter(
      ([itemId, { receivedQty }]) => received.get(itemId) === receivedQty,
    );
    return Object.fromEntries(valid);
  });
  const arrived: ArrivedQuantities = {
    ...fullArrivalQuantities(items),
    ...Object.fromEntries(
      Object.entries(typed).map(([itemId, { quantity }]) => [itemId, quantity]),
    ),
  };

  function change(quantities: ArrivedQuantities, others: TypedQuantities) {
    const changed = items.flatMap(({ id: itemId, receivedQty }) => {
      const quantity = quantities[itemId];
      return quantity === undefined ? [] : [[itemId, { quantity, receivedQty }] as const];
    });
    const next = { ...others, ...Object.fromEntries(changed) };
    setTyped(next);
    deviceStorage.set(key, JSON.stringify(next));
  }
  /** Replaces all typed quantities. */
  const keep = (next: ArrivedQuantities) => change(next, {});
  const setOne = useSteadyCallback((itemId: string, quantity: number) =>
    change({ [itemId]: quantity }, typed),
  );
  const forget = () => deviceStorage.set(key, null);

  return { arrived, keep, setOne, forget };
}
