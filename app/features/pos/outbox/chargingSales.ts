import { withTimeout } from '#core/browser/withTimeout.ts';
import { pageStoreId } from '#core/session/pageOwner.ts';
import { changeOutbox, type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

/** A sale from the press that charges it until its cashier knows that it is done. */

const isSale = (id: string) => (sale: OfflineSale) => sale.clientRequestId === id;

/** The sale is done, and the server may have had it before its cashier knew. */
const concluded = (sales: OfflineSale[], id: string, state: 'waiting' | 'sent') =>
  sales.map((sale) => (isSale(id)(sale) && sale.state !== 'sent' ? { ...sale, state } : sale));

/**
 * Resolves once the sale is safe on the device. Where another tab has charged the same cart, that sale counts and is
 * the answer: it can't be withdrawn any more.
 */
export async function saveChargingSale(sale: OfflineSale): Promise<OfflineSale> {
  const id = sale.clientRequestId;
  // A browser that is short of room throws away what no page has asked it to keep.
  void navigator.storage?.persist?.().catch(() => {});
  const sales = await changeOutbox((saved) =>
    saved.some(isSale(id)) ? concluded(saved, id, 'waiting') : [...saved, sale],
  );
  return sales.find(isSale(id)) ?? sale;
}

/** Its cashier knows. What the server doesn't have yet is sent from now on. */
export const concludeSavedSale = (id: string, state: 'waiting' | 'sent') =>
  changeOutbox((sales) => concluded(sales, id, state));

/**
 * Takes back a sale that is not to be, and tells whether it could: it stands once another page has told a cashier that
 * it is done. A database that is slow does it after it has written the sale.
 */
export async function withdrawSale(id: string): Promise<boolean> {
  const change = changeOutbox((sales) =>
    sales.filter((sale) => !(sale.state === 'charging' && isSale(id)(sale))),
  );
  const sales = await withTimeout(change).catch(() => undefined);
  return !sales?.some(isSale(id));
}

/** What this page is charging. */
const charging = new Set<string>();

/** Lets every page know that this one is there to tell the outcome. The lock ends with the page. */
export function runWithChargeLock(id: string, charge: () => Promise<void>): Promise<void> {
  charging.add(id);
  const charged = charge().finally(() => charging.delete(id));
  // Nobody waits for it: it is there before the sale is written down. Pages that were not opened over a secure
  // connection have none.
  void navigator.locks?.request(id, { mode: 'shared' }, () => charged.catch(() => {}));
  return charged;
}

/** A sale that its cashier was never told of, since the page that charged it has gone. */
export async function findUnseenSale(): Promise<OfflineSale | undefined> {
  const sales = (await withTimeout(useOutboxStore.getState().load())) ?? [];
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const isCharging = (id: string) => charging.has(id) || held.some(({ name }) => name === id);
  return sales.find(
    ({ state, companyId, clientRequestId }) =>
      state === 'charging' && companyId === pageStoreId() && !isCharging(clientRequestId),
  );
}
