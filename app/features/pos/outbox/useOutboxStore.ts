import { createStore, get, type UseStore, update } from 'idb-keyval';
import { create } from 'zustand';
import type { Sale, SaleRequest } from '../cart/sale.ts';
import type { Difference } from '../followUp/followUp.ts';

/** A sale made without a connection, as it waits on the device. */
export interface OfflineSale {
  clientRequestId: string;
  /** The store it was made in. */
  companyId: string;
  input: SaleRequest;
  totalCents: number;
  itemsCount: number;
  createdAt: string;
  /** Why the server refused it last. */
  lastError?: string | undefined;
  /** It did because the same cart was booked with other contents. `lastError` asks whether this is another sale. */
  isChanged?: boolean | undefined;
  /** How what was booked of its cart differs. */
  difference?: Difference | undefined;
  /** As it was rung up, for what of it is to be sold anew. Sales from before it was kept have none. */
  cart?: (Pick<Sale, 'lines'> & Partial<Sale>) | undefined;
}

interface OutboxStore {
  /** The waiting sales of every store, oldest first. */
  items: OfflineSale[];
  /** Until then nobody knows what waits. */
  isLoaded: boolean;
  syncing: boolean;
  /** Reads what waits on the device. */
  load: () => Promise<OfflineSale[]>;
}

const outboxStorageKey = 'tv.outbox';

/** What this tab knows of the sales that wait on the device. */
export const useOutboxStore = create<OutboxStore>()((set) => ({
  items: [],
  isLoaded: false,
  syncing: false,
  async load() {
    const items = (await get<OfflineSale[]>(outboxStorageKey)) ?? [];
    set({ items, isLoaded: true });
    return items;
  },
}));

const keyvalStore = createStore('keyval-store', 'keyval');

/** Done only when the data is on the disk: a power cut must not take a sale that was confirmed. */
const onDisk: UseStore = (mode, use) =>
  keyvalStore('readonly', ({ name, transaction: { db } }) =>
    use(db.transaction(name, mode, { durability: 'strict' }).objectStore(name)),
  );

/**
 * Changes the queue. Reading, changing and writing are one transaction: another tab, or an answer of the
 * server that arrives meanwhile, can't take out a sale that it never saw.
 */
export async function saveOutbox(change: (sales: OfflineSale[]) => OfflineSale[]): Promise<void> {
  let items: OfflineSale[] = [];
  await update<OfflineSale[]>(
    outboxStorageKey,
    (saved = []) => {
      items = change(saved);
      return items;
    },
    onDisk,
  );
  useOutboxStore.setState({ items, isLoaded: true });
}
