import { unlessSilent } from '#core/browser/unlessSilent.ts';
import { type OfflineSale, saveOutbox, useOutboxStore } from './useOutboxStore.ts';

/**
 * Resolves once the sale is safe on the device. Queued twice, it waits once, as it was paid first, unless it takes the
 * place of what waited. A database that is silent fails it; should the sale be there after all, the server knows it
 * when it is concluded again.
 */
export async function enqueueOfflineSale(sale: OfflineSale, replaced?: OfflineSale): Promise<void> {
  // A browser that is short of room throws away what no page has asked it to keep.
  void navigator.storage?.persist?.().catch(() => {});
  const saving = saveOutbox((sales) => {
    const others = sales.filter((each) => each.clientRequestId !== replaced?.clientRequestId);
    return others.some(({ clientRequestId }) => clientRequestId === sale.clientRequestId)
      ? others
      : [...others, sale];
  });
  const isSafe = await unlessSilent(saving.then(() => true));
  if (!isSafe) throw new Error('The database does not answer');
}

/** What waits on the device of a cart: just this request, if there is one, or the cart with other contents. */
export async function waitingSaleOf(
  saleId: string,
  requestId: string,
): Promise<OfflineSale | undefined> {
  // A browser without a database keeps no sales.
  const load = useOutboxStore
    .getState()
    .load()
    .catch(() => []);
  const sales = (await unlessSilent(load)) ?? [];
  return (
    sales.find(({ clientRequestId }) => clientRequestId === requestId) ??
    sales.find(({ clientRequestId }) => clientRequestId.startsWith(`${saleId}-`))
  );
}
