import {
  type InventoryCount,
  type InventoryCountItem,
  type InventoryCountSummary,
  roundQty,
} from '@torvi/contracts';
import { users } from '../accounts/users.ts';
import { thumbUrlOf } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import {
  countLines,
  describeGoods,
  differenceCostOf,
  differenceOf,
  goodsOf,
  type Standing,
  type StoredCount,
  type StoredLine,
} from './counts.ts';
import { appliedLinesCondition } from './losses.ts';
import type { ShelfQtyReader } from './shelfQtyReader.ts';

export function countRecord(call: Call, count: StoredCount): InventoryCount {
  const { companyId, counterIds, startedById, appliedById, ...record } = count;
  return {
    ...record,
    startedByName: users.get(call.db, startedById)?.name ?? null,
    appliedByName: users.get(call.db, appliedById)?.name ?? null,
    summary: summaryOf(call, count.id),
  };
}

export function summaryOf(call: Call, countId: string): InventoryCountSummary {
  const found = countLines.groups(
    call.db,
    { countId },
    { by: ['standing'], sum: ['difference', 'differenceCostCents'] },
  );
  const seesCosts = call.can('products.view_cost');
  const groupOf = (standing: Standing) => {
    const group = found.find((each) => each.standing === standing);
    return {
      lines: group?.count ?? 0,
      units: roundQty(Math.abs(group?.difference ?? 0)),
      costCents: seesCosts ? Math.abs(group?.differenceCostCents ?? 0) : 0,
    };
  };

  const pendingItems = groupOf('pending').lines;
  const [missing, surplus] = [groupOf('missing'), groupOf('surplus')];
  const itemsWithDifference = missing.lines + surplus.lines;
  const countedItems = groupOf('right').lines + itemsWithDifference;
  return {
    itemsTotal: pendingItems + countedItems,
    countedItems,
    pendingItems,
    itemsWithDifference,
    netUnits: roundQty(surplus.units - missing.units),
    netCostCents: surplus.costCents - missing.costCents,
    unitsMissing: missing.units,
    unitsSurplus: surplus.units,
    costMissingCents: missing.costCents,
    costSurplusCents: surplus.costCents,
  };
}

export function hasFirstCountShortage(
  { db }: Call,
  { id: countId, companyId }: StoredCount,
): boolean {
  const missing = countLines.groups(db, { countId, standing: 'missing' }, { by: ['productId'] });
  const before = appliedLinesCondition(db, { companyId });
  return missing.some(({ productId }) => !countLines.first(db, { ...before, productId }));
}

export function lineRecord(
  call: Call,
  line: StoredLine,
  shelfQtyOf: ShelfQtyReader,
): InventoryCountItem {
  const item = goodsOf(call.db, line);
  const isGone = typeof item === 'string';
  const { productName, variantName, code, sku, barcode, unit } = isGone
    ? line
    : describeGoods(item);
  const seesCosts = call.can('products.view_cost');
  const currentStock = isGone ? 0 : shelfQtyOf(item);
  return {
    id: line.id,
    variantId: line.variantId,
    productName,
    variantName,
    code,
    sku,
    barcode,
    thumbUrl: isGone ? null : thumbUrlOf(call.db, item.product.mediaIds),
    unit,
    currentStock,
    orderedQty: isGone ? 0 : roundQty(currentStock - item.stock),
    systemQty: line.systemQty,
    countedQty: line.countedQty,
    difference: differenceOf(line),
    costCents: seesCosts ? line.costCents : null,
    differenceCostCents: seesCosts ? differenceCostOf(line) : null,
  };
}
