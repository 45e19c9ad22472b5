import { unlessSilent } from '#core/browser/unlessSilent.ts';
import { pageStoreId } from '#core/session/pageOwner.ts';
import { changeOutbox, type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

/** A sale from the press that charges it until its cashier knows that it is done. */

const isSale = (id: string) => (sale: OfflineSale) => sale.clientRequestId === id;

const changed = (sales: OfflineSale[], id: string, change: Partial<OfflineSale>) =>
  sales.map((sale) => (isSale(id)(sale) ? { ...sale, ...change } : sale));

/**
 * Resolves once the sale is safe on the device. Where another tab has charged the same cart, that sale counts and is
 * the answer: it can't be withdrawn any more.
 */
export async function openSale(sale: OfflineSale): Promise<OfflineSale | undefined> {
  const id = sale.clientRequestId;
  // A browser that is short of room throws away what no page has asked it to keep.
  void navigator.storage?.persist?.().catch(() => {});
  const sales = await changeOutbox((saved) =>
    saved.some(isSale(id))
      ? changed(saved, id, { isOpen: false })
      : [...saved, { ...sale, isOpen: true }],
  );
  return sales.find(isSale(id));
}

/** Its cashier knows. What the server doesn't have yet is sent from now on. */
export const closeSale = (id: string, isSent: boolean) =>
  changeOutbox((sales) => changed(sales, id, { isOpen: false, ...(isSent && { isSent }) }));

/**
 * Takes back a sale that is not to be, and tells whether it could: it stands once another page has told a cashier that
 * it is done. A database that is slow does it after it has written the sale.
 */
export async function withdrawSale(id: string): Promise<boolean> {
  const change = changeOutbox((sales) =>
    sales.filter((sale) => !(sale.isOpen && isSale(id)(sale))),
  );
  const sales = await unlessSilent(change).catch(() => undefined);
  return !sales?.some(isSale(id));
}

/** Lets other pages know that this one is there to tell the outcome. The lock ends with the page. */
export function whileCharging<Outcome>(id: string, charge: () => Promise<Outcome>) {
  // Pages that were not opened over a secure connection have none.
  return navigator.locks?.request(id, { mode: 'shared' }, charge) ?? charge();
}

/** A sale that its cashier was never told of, since the page that charged it has gone. */
export async function untoldSale(): Promise<OfflineSale | undefined> {
  const sales = (await unlessSilent(useOutboxStore.getState().load())) ?? [];
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  const isCharging = (id: string) => held.some(({ name }) => name === id);
  return sales.find(
    (sale) => sale.isOpen && sale.companyId === pageStoreId() && !isCharging(sale.clientRequestId),
  );
}
