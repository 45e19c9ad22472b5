import { createStore, get, type UseStore, update } from 'idb-keyval';
import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { pageStoreId } from '#core/session/pageOwner.ts';
import type { SaleRequest } from '../cart/sale.ts';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';

/** A charged sale as the device keeps it: what its cashier sees, and what the server is sent. */
export interface OfflineSale extends OfflineReceipt {
  /** The store it was made in. */
  companyId: string;
  input: SaleRequest;
  /**
   * "charging" until its cashier knows that it is done, "waiting" until the server has it, and then "sent": such a one
   * stays for a while, to be known by.
   */
  state: 'charging' | 'waiting' | 'sent';
  /** Why the server refused it last. */
  lastError?: string | undefined;
}

/** A sale of this store: its cashier knows of it, the server doesn't. */
export const isWaiting = ({ companyId, state }: Pick<OfflineSale, 'companyId' | 'state'>) =>
  companyId === pageStoreId() && state === 'waiting';

export interface OutboxStore {
  /** The sales of every store, oldest first. */
  items: OfflineSale[];
  syncing: boolean;
  /** Reads what the device keeps. */
  load: () => Promise<OfflineSale[]>;
}

const outboxStorageKey = 'tv.outbox';

/** On the device the state is two marks: another tab may still run a version that knows only these. */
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

/** What this tab knows of the sales that the device keeps. */
export const useOutboxStore = create<OutboxStore>()((set) => ({
  items: [],
  syncing: false,
  async load() {
    const items = fromDevice(await get(outboxStorageKey));
    set({ items });
    return items;
  },
}));

/** Redraws nothing while a sale is being charged. */
export const useWaitingSales = () =>
  useOutboxStore(useShallow(({ items }) => items.filter(isWaiting)));

const keyvalStore = createStore('keyval-store', 'keyval');

/** Done only when the data is on the disk: a power cut must not take a sale that was charged. */
const onDisk: UseStore = (mode, use) =>
  keyvalStore('readonly', ({ name, transaction: { db } }) =>
    use(db.transaction(name, mode, { durability: 'strict' }).objectStore(name)),
  );

/**
 * Changes the list. Reading, changing and writing are one transaction: another tab, or an answer of the
 * server that arrives meanwhile, can't take out a sale that it never saw.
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

/** Browsers write a cart down late: a power cut may bring back that of some sales ago, which is known by these. */
const sentToKeep = 30;

function withoutOldest(sales: OfflineSale[]): OfflineSale[] {
  const oldest = sales.filter(({ state }) => state === 'sent').slice(0, -sentToKeep);
  return sales.filter((sale) => !oldest.includes(sale));
}
