import { randomUUID } from 'node:crypto';
import { addDays, groupedBy, type PurchaseInstallment, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { entries } from '../finance/entries.ts';
import type { NewOrder } from '../orders/keepOrder.ts';
import { itemKey, nameOf, shelfKey, stockedItem } from '../products/stockedItems.ts';
import { cancelPayables, paidFields, payablesOf, syncPayables } from '../purchases/payables.ts';
import { purchases, type StoredPurchase, totalsOf } from '../purchases/purchases.ts';
import { receivePurchase } from '../purchases/receivePurchase.ts';
import { emptyPurchase } from '../purchases/savePurchase.ts';
import { stores } from '../stores/stores.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import type { ShelfItem } from './addProduct.ts';
import { momentOf, today } from './moments.ts';
import type { DemoTrade } from './orderOf.ts';
import { categoryNamesById } from './suppliers.ts';

/** An action in the demo store's history, with the time at which it happens. */
export interface TimedAction {
  at: string;
  act: () => void;
}

type Supplier = keyof typeof terms;

/** Payment terms of each supplier. `days`: due dates, in days after the order. Empty: the order is paid at once. */
const terms = {
  'Malharia Serra Azul': { days: [30, 60], method: 'boleto', freightCents: 68_00 },
  'Passo Certo Calçados': { days: [30, 60, 90], method: 'boleto', freightCents: 45_00 },
  'Nutri do Vale': { days: [], method: 'pix', freightCents: 0 },
  'Ponto Fit Acessórios': { days: [28], method: 'boleto', freightCents: 22_50 },
} as const;

interface Plan {
  supplier: Supplier;
  categories: readonly string[];
  /** Number of days since the order. `arrived` is the number of days since the delivery. Absent: not delivered yet. */
  ordered: number;
  arrived?: number;
  /** Number of days until the expected delivery. Negative: it is late. */
  expected?: number;
  end?: 'draft' | 'canceled' | 'partial' | 'short';
}

const plan = (
  supplier: Supplier,
  categories: readonly string[],
  ordered: number,
  more: Omit<Plan, 'supplier' | 'categories' | 'ordered'>,
): Plan => ({ supplier, categories, ordered, ...more });

const [mill, shoes, food, gear] = Object.keys(terms) as [Supplier, Supplier, Supplier, Supplier];

/** The store's purchases since it opened, the oldest first. */
const plans: readonly Plan[] = [
  plan(food, ['Suplementos'], 62, { arrived: 60 }),
  plan(mill, ['Leggings', 'Tops'], 60, { arrived: 52 }),
  plan(gear, ['Acessórios'], 57, { arrived: 54 }),
  plan(shoes, ['Calçados'], 55, { arrived: 47 }),
  plan(mill, ['Camisetas e regatas', 'Shorts'], 52, { arrived: 44 }),
  plan(food, ['Suplementos'], 48, { arrived: 46 }),
  plan(mill, ['Jaquetas'], 45, { end: 'canceled' }),
  plan(mill, ['Leggings'], 43, { arrived: 35 }),
  plan(gear, ['Acessórios'], 41, { arrived: 38 }),
  plan(mill, ['Tops', 'Vestidos e macacões'], 38, { arrived: 31 }),
  plan(food, ['Suplementos'], 34, { arrived: 32 }),
  plan(shoes, ['Calçados'], 33, { arrived: 25 }),
  plan(mill, ['Shorts', 'Jaquetas'], 29, { arrived: 21 }),
  plan(gear, ['Acessórios'], 26, { arrived: 23 }),
  plan(mill, ['Leggings', 'Camisetas e regatas'], 24, { arrived: 16 }),
  plan(food, ['Suplementos'], 20, { arrived: 18 }),
  plan(gear, ['Acessórios'], 18, { arrived: 14, end: 'short' }),
  plan(mill, ['Tops', 'Shorts'], 17, { arrived: 9 }),
  plan(food, ['Suplementos'], 13, { arrived: 11 }),
  plan(mill, ['Camisetas e regatas', 'Vestidos e macacões'], 12, {
    arrived: 2,
    expected: 4,
    end: 'partial',
  }),
  plan(mill, ['Jaquetas'], 11, { expected: -3 }),
  plan(shoes, ['Calçados'], 10, { arrived: 5 }),
  plan(gear, ['Acessórios'], 4, { expected: 3 }),
  plan(food, ['Suplementos'], 1, { end: 'draft' }),
  plan(mill, ['Leggings'], 0, { end: 'draft' }),
];

interface PlannedLine {
  item: ShelfItem;
  quantity: number;
  receivedQty: number;
}

/** Plans the demo store's purchases. Also returns the quantity of each item that they deliver, by `shelfKey`. */
export function planPurchases(db: Db, shop: DemoTrade, taking: readonly NewOrder[]) {
  const categories = categoryNamesById(db, shop.companyId);
  const items = shop.wanted.flat().filter(({ product }) => product.manageStock);
  const sales = groupedBy(
    taking.flatMap(({ createdAt, items }) => items.map((item) => ({ ...item, createdAt }))),
    ({ productId, variantId }) => shelfKey(productId ?? '', variantId),
  );
  const arriving = new Map<string, number>();
  // Purchases are planned from the latest to the earliest, because the plan begins with today's stock. What a later
  // purchase delivers needn't be delivered by an earlier one.
  const happenings = plans.toReversed().flatMap((each) => {
    const since = arrivalOf(each.arrived ?? 0);
    const lines = items
      .filter(({ product }) =>
        each.categories.includes(categories.get(product.categoryId ?? '') ?? ''),
      )
      .map((item, place) => {
        const key = itemKey(item);
        const later = arriving.get(key) ?? 0;
        const laterSales = (sales.get(key) ?? []).filter(({ createdAt }) => createdAt > since);
        const sold = sumOf(laterSales, ({ quantity }) => quantity);
        const line = lineOf(each, item, sold + spareOf(item) - later, place);
        arriving.set(key, later + line.receivedQty);
        return line;
      })
      .filter(({ quantity }) => quantity > 0);
    return happeningsOf(db, shop, each, lines);
  });
  return { happenings, arriving };
}

/** Returns today's stock minus one piece, because the stock count may have added a piece that was never bought. */
const spareOf = ({ left }: ShelfItem) => Math.max(0, left - 1);

/**
 * Plans one item of a purchase. `most` is the highest possible quantity: the pieces sold since the delivery, plus those
 * still in stock, minus those from later purchases.
 */
function lineOf({ arrived, end }: Plan, item: ShelfItem, most: number, place: number): PlannedLine {
  if (arrived === undefined) return { item, quantity: place % 3 === 0 ? 4 : 0, receivedQty: 0 };
  const isCheap = (item.product.costCents ?? 0) < 10_00;
  const quantity = Math.min(Math.floor(most), isCheap ? 24 : 2 + (place % 4));
  const isMissing = (end === 'partial' && place % 3 === 1) || (end === 'short' && place % 5 === 2);
  return { item, quantity, receivedQty: isMissing ? 0 : quantity };
}

const arrivalOf = (daysAgo: number) => momentOf(daysAgo, 0.15);

function happeningsOf(
  db: Db,
  { companyId, sellers }: DemoTrade,
  planned: Plan,
  lines: readonly PlannedLine[],
): TimedAction[] {
  const { ordered, arrived, end } = planned;
  const userId = sellers.at(-1)?.id ?? null;
  const at = momentOf(ordered, 0.3);
  const id = randomUUID();
  const current = () => purchases.get(db, id) as StoredPurchase;

  const happenings: TimedAction[] = [
    {
      at,
      act: () => {
        const saved = addPurchase(db, companyId, id, planned, lines);
        if (end === 'draft') return;
        syncPayables(db, purchases.put(db, { ...saved, status: 'ordered' }), at);
      },
    },
  ];
  if (end === 'canceled') {
    const canceledAt = momentOf(ordered - 6, 0.5);
    const cancel = () => {
      cancelPayables(db, current());
      purchases.change(db, id, { status: 'canceled', canceledAt });
    };
    happenings.push({ at: canceledAt, act: cancel });
  }
  if (arrived !== undefined) {
    const by = { userId, at: arrivalOf(arrived) };
    const receive = () => {
      const items = current().items.map((item, index) => ({
        itemId: item.id,
        receivedQty: lines[index]?.receivedQty ?? 0,
      }));
      receivePurchase({ db }, current(), { items, finish: end === 'short' }, by);
    };
    happenings.push({ at: by.at, act: receive });
  }
  return happenings;
}

function addPurchase(
  db: Db,
  companyId: string,
  id: string,
  { supplier: name, ordered, arrived, expected, end }: Plan,
  lines: readonly PlannedLine[],
): StoredPurchase {
  const store = stores.get(db, companyId);
  const supplier = suppliers.find(db, { companyId }).find((each) => each.name === name);
  if (!store || !supplier) throw new Error(`The demo shop has no supplier ${name}`);

  const { days, method, freightCents } = terms[name];
  const day = addDays(today(), -ordered);
  const empty = emptyPurchase(db, store, momentOf(ordered, 0.3));
  const purchase: StoredPurchase = {
    ...empty,
    id,
    supplierId: supplier.id,
    supplierName: supplier.name,
    invoiceNumber: arrived === undefined ? null : String(4_100 + empty.number * 37),
    issueDate: arrived === undefined ? null : day,
    expectedDate: expected === undefined ? null : addDays(day, ordered + expected),
    freightCents,
    paymentMethod: method,
    items: lines.map(({ item, quantity }) => {
      const { product, variant } = item;
      const goodsName = nameOf(stockedItem(product, variant));
      return {
        id: randomUUID(),
        productId: product.id,
        variantId: variant?.id ?? null,
        goodsName,
        description: goodsName,
        supplierCode: null,
        barcode: variant?.barcode ?? product.barcode,
        unit: product.unit,
        quantity,
        // Purchase prices rose a month ago.
        unitCostCents: Math.round((product.costCents ?? 0) * (ordered > 30 ? 0.96 : 1.03)),
        discountCents: 0,
        grossCents: null,
        receivedQty: 0,
      };
    }),
  };
  const due = end === 'draft' ? [] : days.map((after) => addDays(day, after));
  return purchases.put(db, {
    ...purchase,
    installments: split(totalsOf(purchase).totalCents, due),
  });
}

/** Splits a total into equal instalments. The last one includes the cents that remain. */
function split(totalCents: number, due: readonly string[]): PurchaseInstallment[] {
  const part = Math.floor(totalCents / due.length);
  return due.map((dueDate, index) => ({
    dueDate,
    amountCents: index < due.length - 1 ? part : totalCents - part * (due.length - 1),
    paid: false,
  }));
}

/** Pays all overdue bills of purchases, except the latest. */
export function payBills(db: Db, companyId: string) {
  const bank = financeAccounts.find(db, { companyId }).find(({ type }) => type === 'bank');
  const due = purchases
    .find(db, { companyId, status: ['ordered', 'received'] })
    .flatMap((purchase) => payablesOf(db, purchase))
    .filter(({ status, dueDate }) => status === 'pending' && dueDate < today())
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate));
  for (const entry of due.slice(0, -1)) {
    const paid = { ...entry, accountId: bank?.id ?? null };
    entries.put(db, { ...paid, ...paidFields(db, paid, entry.dueDate, '') });
  }
}
