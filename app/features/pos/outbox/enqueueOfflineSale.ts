import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

/** Resolves once the sale is safe on the device. Queued twice, it waits once. */
export function enqueueOfflineSale(sale: OfflineSale): Promise<void> {
  // A browser that is short of room throws away what no page has asked it to keep.
  void navigator.storage?.persist?.().catch(() => {});
  return saveOutbox((sales) => [
    ...sales.filter(({ clientRequestId }) => clientRequestId !== sale.clientRequestId),
    sale,
  ]);
}
