import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

/** Resolves once the sale is safe on the device, and tells whether it was before. Queued twice, it waits once. */
export async function enqueueOfflineSale(sale: OfflineSale): Promise<boolean> {
  // A browser that is short of room throws away what no page has asked it to keep.
  void navigator.storage?.persist?.().catch(() => {});
  let wasQueued = false;
  await saveOutbox((sales) => {
    const others = sales.filter(({ clientRequestId }) => clientRequestId !== sale.clientRequestId);
    wasQueued = others.length < sales.length;
    return [...others, sale];
  });
  return wasQueued;
}
