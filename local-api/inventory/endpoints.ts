import {
  codeKey,
  type InventoryCountDetail,
  type InventoryItemsFilter,
  type InventoryItemsResult,
  type InventoryScanResult,
  inventoryCountChangeSchema,
  inventoryCountSchema,
  inventoryItemsChangeSchema,
  inventoryItemsQuerySchema,
  inventoryListQuerySchema,
  inventoryScanSchema,
  piecesLabel,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { ConditionOf } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { applyCount } from './applyCount.ts';
import { addCountedQty, addScannedQty, type Shelf, setCountedQty, shelfNow } from './countLine.ts';
import { countRecord, hasFirstCountShortage, lineRecord, summaryOf } from './countRecord.ts';
import { countLines, inventoryCounts, type StoredCount, type StoredLine } from './counts.ts';
import { requireScannedLine } from './requireScannedLine.ts';
import { type ShelfQtyReader, shelfQtyReader } from './shelfQtyReader.ts';
import { startCount } from './startCount.ts';

const access = 'inventory.manage';
const missing = 'Contagem não encontrada.';

export const inventoryEndpoints = [
  endpoint('GET /inventory', { access, query: inventoryListQuerySchema }, (call) => {
    const asked = { companyId: call.storeId, status: call.query.status };
    return inventoryCounts.page(call.db, asked, { ...call.query, order: '-number' }, (count) =>
      countRecord(call, count),
    );
  }),

  endpoint('POST /inventory', { access, body: inventoryCountSchema }, (call) =>
    countRecord(call, startCount(call)),
  ),

  endpoint(
    'GET /inventory/:id',
    { access, query: inventoryItemsQuerySchema, maxSeen: 1 },
    (call) => {
      const count = call.named(inventoryCounts, missing);
      const { q = '', filter, itemId } = call.query;
      const ofCount = { countId: count.id, ...(itemId && { id: itemId }) };
      const exact = { anyOf: [{ text: { has: q } }, { codeKeys: { lists: codeKey(q) } }] };
      const search = { typed: q, exact, among: [ofCount] };
      const { items: lines, ...page } = countLines.search(call.db, search, (found) =>
        countLines.page(call.db, [ofCount, filters[filter], found], call.query, (line) => line),
      );
      const shelfQtyOf = shelfQtyReader(call.db, call.storeId, lines);
      const items = lines.map((line) => lineRecord(call, line, shelfQtyOf));
      return {
        ...countRecord(call, count),
        missesFirstCounted: hasFirstCountShortage(call, count),
        items: { ...page, items },
      } satisfies InventoryCountDetail;
    },
  ),

  endpoint('PATCH /inventory/:id', { access, body: inventoryCountChangeSchema }, (call) => {
    inventoryCounts.change(call.db, openCount(call).id, call.body);
  }),

  endpoint('PATCH /inventory/:id/items', { access, body: inventoryItemsChangeSchema }, (call) => {
    const count = openCount(call);
    const typed = call.body.items.map(({ itemId, countedQty }) => ({
      line: lineOf(call, count, itemId),
      countedQty,
    }));
    const chosen = typed.map(({ line }) => line);
    const shelfQtyOf = shelfQtyReader(call.db, call.storeId, chosen);
    const shelf = shelfWhenCounted(call, count, chosen, shelfQtyOf);
    const lines = typed.map(({ line, countedQty }) =>
      setCountedQty(call.db, line, countedQty, shelf),
    );
    logCounter(call, count);
    return {
      summary: summaryOf(call, count.id),
      items: lines.map((line) => lineRecord(call, line, shelfQtyOf)),
    } satisfies InventoryItemsResult;
  }),

  endpoint('POST /inventory/:id/scan', { access, body: inventoryScanSchema }, (call) => {
    const count = openCount(call);
    const { barcode = '', itemId, qty } = call.body;
    const line = itemId ? lineOf(call, count, itemId) : requireScannedLine(call, count, barcode);
    const shelfQtyOf = shelfQtyReader(call.db, call.storeId, [line]);
    const shelf = shelfWhenCounted(call, count, [line], shelfQtyOf);
    const counted = (itemId ? addCountedQty : addScannedQty)(call.db, line, qty, shelf);
    logCounter(call, count);
    return {
      item: lineRecord(call, counted, shelfQtyOf),
      summary: summaryOf(call, count.id),
    } satisfies InventoryScanResult;
  }),

  endpoint('POST /inventory/:id/apply', { access }, (call) => {
    const by = { userId: call.member.userId, at: new Date().toISOString() };
    const result = applyCount(call, openCount(call), by);
    const quantities = result.adjusted.map(({ quantity }) => quantity);
    call.auditFacts = {
      missing: piecesIn(quantities.map((quantity) => -quantity)),
      surplus: piecesIn(quantities),
    };
    return result;
  }),

  endpoint('POST /inventory/:id/cancel', { access }, (call) => {
    inventoryCounts.change(call.db, openCount(call).id, { status: 'canceled' });
  }),
];

const filters: Record<InventoryItemsFilter, ConditionOf<typeof countLines>> = {
  all: {},
  pending: { standing: 'pending' },
  counted: { standing: ['right', 'missing', 'surplus'] },
  diff: { standing: ['missing', 'surplus'] },
};

/** Returns the count whose id is in the URL. Fails if the count was already applied or canceled. */
function openCount(call: Call): StoredCount {
  const count = call.named(inventoryCounts, missing);
  if (count.status === 'applied') throw refuse.conflict('Esta contagem já foi aplicada.');
  if (count.status === 'canceled') throw refuse.conflict('Esta contagem foi cancelada.');
  return count;
}

function lineOf({ db }: Call, count: StoredCount, itemId: string): StoredLine {
  const line = countLines.get(db, itemId);
  if (line?.countId === count.id) return line;
  throw refuse.notFound('Este item não é desta contagem.');
}

/** Returns what should have been on the shelf when the pieces were counted. `shelfQtyOf`: what should be there now. */
function shelfWhenCounted(
  { db, storeId, madeAt }: Call,
  { createdAt }: StoredCount,
  lines: readonly StoredLine[],
  shelfQtyOf: ShelfQtyReader,
): Shelf {
  if (madeAt === undefined) return shelfNow(shelfQtyOf);
  // If the device's clock was set forward meanwhile, `madeAt` is too early.
  const at = madeAt > createdAt ? madeAt : createdAt;
  return { at, qtyOf: shelfQtyReader(db, storeId, lines, at) };
}

/** Returns the sum of the positive quantities as text: "27 peças". Null: there are none. */
function piecesIn(quantities: readonly number[]): string | null {
  const sum = roundQty(sumOf(quantities, (quantity) => Math.max(quantity, 0)));
  return sum > 0 ? piecesLabel(sum) : null;
}

/** Logs that a user takes part in a count, only once for each user: an entry for every scan would fill the log. */
function logCounter(call: Call, count: StoredCount) {
  const { userId } = call.member;
  if (count.counterIds.includes(userId)) return;
  inventoryCounts.change(call.db, count.id, { counterIds: [...count.counterIds, userId] });
  log(call, 'inventory.counted', { of: count });
}
