import { createStore, get, type UseStore, update } from 'idb-keyval';
import { create } from 'zustand';
import { pageStoreId } from '#core/session/pageOwner.ts';
import type { SaleRequest } from '../cart/sale.ts';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';

/** A charged sale as the device keeps it: what its cashier sees, and what the server is sent. */
export interface OfflineSale extends OfflineReceipt {
  /** The store it was made in. */
  companyId: string;
  input: SaleRequest;
  /** Nobody has told the cashier yet that it is done. */
  isOpen?: boolean;
  /** The server has it. */
  isSent?: boolean;
  /** Why the server refused it last. */
  lastError?: string | undefined;
}

/** A sale of this store: its cashier knows of it, the server doesn't. */
export const isWaiting = ({
  companyId,
  isOpen,
  isSent,
}: Pick<OfflineSale, 'companyId' | 'isOpen' | 'isSent'>) =>
  companyId === pageStoreId() && !isOpen && !isSent;

interface OutboxStore {
  /** The sales of every store, oldest first. */
  items: OfflineSale[];
  syncing: boolean;
  /** Reads what the device keeps. */
  load: () => Promise<OfflineSale[]>;
}

const outboxStorageKey = 'tv.outbox';

/** What this tab knows of the sales that the device keeps. */
export const useOutboxStore = create<OutboxStore>()((set) => ({
  items: [],
  syncing: false,
  async load() {
    const items = (await get<OfflineSale[]>(outboxStorageKey)) ?? [];
    set({ items });
    return items;
  },
}));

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
  await update<OfflineSale[]>(
    outboxStorageKey,
    (saved = []) => {
      items = withoutOldest(change(saved));
      return items;
    },
    onDisk,
  );
  useOutboxStore.setState({ items });
  return items;
}

/** Browsers write a cart down late: a power cut may bring back that of some sales ago, which is known by these. */
const sentToKeep = 30;

function withoutOldest(sales: OfflineSale[]): OfflineSale[] {
  const oldest = sales.filter(({ isSent }) => isSent).slice(0, -sentToKeep);
  return sales.filter((sale) => !oldest.includes(sale));
}
