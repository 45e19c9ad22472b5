import { withTimeout } from '#core/browser/withTimeout.ts';
import { pageStoreId } from '#core/platform/pageOwner.ts';
import { changeOutbox, type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

const isSale = (id: string) => (sale: OfflineSale) => sale.clientRequestId === id;

/**
 * Sets the state of a sale. A sale that is already `sent` keeps this state: the server may have booked the sale before
 * the cashier has seen the confirmation.
 */
const concluded = (sales: OfflineSale[], id: string, state: 'waiting' | 'sent') =>
  sales.map((sale) => (isSale(id)(sale) && sale.state !== 'sent' ? { ...sale, state } : sale));

/**
 * Saves a sale on the device before it is sent to the server. If another tab has already charged the same cart, returns
 * that tab's sale, which can no longer be withdrawn.
 */
export async function saveChargingSale(sale: OfflineSale): Promise<OfflineSale> {
  const id = sale.clientRequestId;
  // Asks the browser not to delete the saved sales when it runs out of space.
  void navigator.storage?.persist?.().catch(() => {});
  const sales = await changeOutbox((saved) =>
    saved.some(isSale(id)) ? concluded(saved, id, 'waiting') : [...saved, sale],
  );
  return sales.find(isSale(id)) ?? sale;
}

/**
 * Marks a sale as done once the cashier has seen the confirmation. With the state `waiting`, the sale is then sent in
 * the background.
 */
export const concludeSavedSale = (id: string, state: 'waiting' | 'sent') =>
  changeOutbox((sales) => concluded(sales, id, state));

/**
 * Deletes a refused sale from the device. Returns false if another page has already shown the sale as completed: then
 * it isn't deleted.
 *
 * If the database doesn't answer within 3 seconds, returns true, and the sale is deleted later.
 */
export async function withdrawSale(id: string): Promise<boolean> {
  const change = changeOutbox((sales) =>
    sales.filter((sale) => !(sale.state === 'charging' && isSale(id)(sale))),
  );
  const sales = await withTimeout(change).catch(() => undefined);
  return !sales?.some(isSale(id));
}

/** Ids of the sales that this page is charging. */
const charging = new Set<string>();

/**
 * Runs the checkout of a sale while holding a lock. The lock tells other tabs that this page will still show the
 * confirmation. If the page is closed, the browser releases the lock.
 */
export function runWithChargeLock(id: string, charge: () => Promise<void>): Promise<void> {
  charging.add(id);
  const charged = charge().finally(() => charging.delete(id));
  // The browser grants the lock before the sale is saved, so there is no need to wait for the lock. Pages opened over
  // plain HTTP have no locks.
  void navigator.locks?.request(id, { mode: 'shared' }, () => charged.catch(() => {}));
  return charged;
}

/**
 * Returns a sale that was never confirmed to the cashier, because the page that charged it was closed. Undefined: there
 * is none.
 */
export async function findUnseenSale(): Promise<OfflineSale | undefined> {
  const sales = (await withTimeout(useOutboxStore.getState().load())) ?? [];
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const isCharging = (id: string) => charging.has(id) || held.some(({ name }) => name === id);
  return sales.find(
    ({ state, companyId, clientRequestId }) =>
      state === 'charging' && companyId === pageStoreId() && !isCharging(clientRequestId),
  );
}
