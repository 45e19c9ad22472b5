import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

/** Resolves once the sale is safe on the device. Queued twice, it waits once. */
export function enqueueOfflineSale(sale: OfflineSale): Promise<void> {
  return saveOutbox((sales) => [
    ...sales.filter(({ clientRequestId }) => clientRequestId !== sale.clientRequestId),
    sale,
  ]);
}
