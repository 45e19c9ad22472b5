import type { OfflineOrder } from '@torvi/contracts';
import { createStore, get, type UseStore, update } from 'idb-keyval';
import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { pageStoreId } from '#core/platform/pageOwner.ts';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';

/** A charged sale as saved on the device, with the details to display and the request for the server. */
export interface OfflineSale extends OfflineReceipt {
  companyId: string;
  input: OfflineOrder;
  /**
   * Progress of the sale:
   * - `charging`: the cashier hasn't seen the confirmation yet.
   * - `waiting`: the cashier has seen the confirmation, but the server doesn't have the sale yet.
   * - `sent`: the server has booked the sale. It is kept for a while, to recognise its cart if a power cut restores it.
   */
  state: 'charging' | 'waiting' | 'sent';
  /** Reason why the server refused the sale last time. Undefined: it hasn't been refused. */
  lastError?: string | undefined;
}

/** Tells whether the sale belongs to the current store and still has to be sent to the server. */
export const isWaiting = ({ companyId, state }: Pick<OfflineSale, 'companyId' | 'state'>) =>
  companyId === pageStoreId() && state === 'waiting';

export interface OutboxStore {
  /** Sales of all stores, oldest first. */
  items: OfflineSale[];
  syncing: boolean;
  /** Reads the sales saved on the device into `items`, and returns them. */
  load: () => Promise<OfflineSale[]>;
}

const outboxStorageKey = 'tv.outbox';

/**
 * Sale in the format saved on the device. It has two booleans instead of `state`, because another tab may still run an
 * older version of the app that doesn't know `state`.
 */
interface KeptSale extends Omit<OfflineSale, 'state'> {
  isOpen?: boolean;
  isSent?: boolean;
}

const fromDevice = (kept: readonly KeptSale[] = []) =>
  kept.map(({ isOpen, isSent, ...sale }): OfflineSale => {
    const untilSent = isOpen ? 'charging' : 'waiting';
    return { ...sale, state: isSent ? 'sent' : untilSent };
  });

const toDevice = (sales: readonly OfflineSale[]) =>
  sales.map(
    ({ state, ...sale }): KeptSale => ({
      ...sale,
      isOpen: state === 'charging',
      isSent: state === 'sent',
    }),
  );

/** Copy of the sales saved on the device, for use by components. */
export const useOutboxStore = create<OutboxStore>()((set) => ({
  items: [],
  syncing: false,
  async load() {
    const items = fromDevice(await get(outboxStorageKey));
    set({ items });
    return items;
  },
}));

/** Returns the sales that are waiting to be sent. Changes to other sales cause no re-render. */
export const useWaitingSales = () =>
  useOutboxStore(useShallow(({ items }) => items.filter(isWaiting)));

const keyvalStore = createStore('keyval-store', 'keyval');

/** Runs a transaction that completes only once the data is on disk, so that a power cut can't lose a charged sale. */
const onDisk: UseStore = (mode, use) =>
  keyvalStore('readonly', ({ name, transaction: { db } }) =>
    use(db.transaction(name, mode, { durability: 'strict' }).objectStore(name)),
  );

/**
 * Changes the saved sales and returns all of them. Reading and writing are one transaction, so that another tab or a
 * late server answer can't overwrite a sale.
 */
export async function changeOutbox(
  change: (sales: OfflineSale[]) => OfflineSale[],
): Promise<OfflineSale[]> {
  let items: OfflineSale[] = [];
  await update<KeptSale[]>(
    outboxStorageKey,
    (kept) => {
      items = withoutOldest(change(fromDevice(kept)));
      return toDevice(items);
    },
    onDisk,
  );
  useOutboxStore.setState({ items });
  return items;
}

/**
 * Number of sent sales to keep. After a power cut, browsers may restore an old cart that is already sold. These sales
 * make it possible to recognise such a cart.
 */
const sentToKeep = 30;

function withoutOldest(sales: OfflineSale[]): OfflineSale[] {
  const oldest = sales.filter(({ state }) => state === 'sent').slice(0, -sentToKeep);
  return sales.filter((sale) => !oldest.includes(sale));
}
