import type { Purchase } from '@torvi/contracts';
import { useEffect, useState } from 'react';
import { parseJson } from '#core/api/parseJson.ts';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { tellRestored } from '#core/form/tellRestored.ts';
import { deviceStorage } from '#core/platform/deviceStorage.ts';
import { pageOwnerKey } from '#core/platform/pageOwner.ts';
import type { ReceivedQuantities } from '../api/receiving.ts';
import { type ArrivedQuantities, arrivedOf } from './receipt.ts';

interface TypedQuantity {
  quantity: number;
  /** Quantity that was already booked when the user typed. */
  receivedQty: number;
  /** Whether the quantity was sent to the server, which may have booked it even if no answer came. */
  isSent?: boolean;
}

/** Quantities that the user has typed, by the id of the item. */
type TypedQuantities = Readonly<Record<string, TypedQuantity>>;

/**
 * Manages the quantities that have arrived. All goods count as arrived, except where the user types another quantity.
 * Typed quantities are stored on the device, so that they survive closing the app, until `forget` is called. Each user
 * of the device has quantities of their own.
 */
export function useArrived({ id, items }: Purchase) {
  const key = `tv.receipt.${id}.${pageOwnerKey()}`;
  const [typed, setTyped] = useState<TypedQuantities>(() => {
    const kept = parseJson<TypedQuantities>(deviceStorage.get(key) ?? '{}') ?? {};
    const received = new Map(items.map((item) => [item.id, item.receivedQty]));
    // A stored quantity is ignored if some of the item has been received since, for example on another device.
    const valid = Object.entries(kept).filter(
      ([itemId, { receivedQty }]) => received.get(itemId) === receivedQty,
    );
    return Object.fromEntries(valid);
  });
  // Typed pieces come on top of those that a colleague has received since. Pieces that were sent may be among those.
  const arrived: ArrivedQuantities = Object.fromEntries(
    items.flatMap((item) => {
      const entry = typed[item.id];
      if (!entry) return [];
      const since = entry.isSent ? 0 : item.receivedQty - entry.receivedQty;
      return [[item.id, entry.quantity + since]];
    }),
  );
  /**
   * Received quantities that the user saw when typing that only a part of an item has arrived. Other totals are right in
   * any case.
   */
  const receivedAtInput: ReceivedQuantities = Object.fromEntries(
    items.flatMap(({ id: itemId, quantity }) => {
      const entry = typed[itemId];
      const isPart = entry && entry.quantity > entry.receivedQty && entry.quantity < quantity;
      return isPart ? [[itemId, entry.receivedQty]] : [];
    }),
  );

  const [isRestored] = useState(() =>
    items.some((item) => arrivedOf(item, arrived) !== arrivedOf(item, {})),
  );
  useEffect(() => (isRestored ? tellRestored() : undefined), [isRestored]);

  function change(quantities: ArrivedQuantities, others: TypedQuantities) {
    const changed = items.flatMap(({ id: itemId, receivedQty }) => {
      const quantity = quantities[itemId];
      return quantity === undefined ? [] : [[itemId, { quantity, receivedQty }] as const];
    });
    save({ ...others, ...Object.fromEntries(changed) });
  }
  function save(next: TypedQuantities) {
    setTyped(next);
    deviceStorage.set(key, JSON.stringify(next));
  }
  /** Notes whether the server may have booked the typed quantities. */
  function markSent(isSent: boolean) {
    const entries = Object.entries(typed).map(([itemId, entry]) => [itemId, { ...entry, isSent }]);
    save(Object.fromEntries(entries));
  }
  /** Replaces all typed quantities. */
  const keep = (next: ArrivedQuantities) => change(next, {});
  const setOne = useSteadyCallback((itemId: string, quantity: number) =>
    change({ [itemId]: quantity }, typed),
  );
  const forget = () => deviceStorage.set(key, null);

  return { arrived, receivedAtInput, keep, setOne, markSent, forget };
}
