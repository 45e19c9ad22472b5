import { randomUUID } from 'node:crypto';
import { addDays, groupedBy, type PurchaseInstallment, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { entries } from '../finance/entries.ts';
import type { NewOrder } from '../orders/keepOrder.ts';
import { itemKey, nameOf, shelfKey, stockedItem } from '../products/stockedItems.ts';
import { cancelPayables, payablesOf, paymentOf, syncPayables } from '../purchases/payables.ts';
import { purchases, type StoredPurchase, totalsOf } from '../purchases/purchases.ts';
import { receivePurchase } from '../purchases/receivePurchase.ts';
import { emptyPurchase } from '../purchases/savePurchase.ts';
import { stores } from '../stores/stores.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import type { ShelfItem } from './addProduct.ts';
import { momentOf, today } from './moments.ts';
import type { DemoTrade } from './orderOf.ts';
import { categoriesOfGoods } from './suppliers.ts';

/** Something that happens in the shop, in its turn. */
export interface TimedAction {
  at: string;
  act: () => void;
}

type Supplier = keyof typeof terms;

/** How each of them is paid: days after the order, or at once. */
const terms = {
  'Malharia Serra Azul': { days: [30, 60], method: 'boleto', freightCents: 68_00 },
  'Passo Certo Calçados': { days: [30, 60, 90], method: 'boleto', freightCents: 45_00 },
  'Nutri do Vale': { days: [], method: 'pix', freightCents: 0 },
  'Ponto Fit Acessórios': { days: [28], method: 'boleto', freightCents: 22_50 },
} as const;

interface Plan {
  supplier: Supplier;
  categories: readonly string[];
  /** Days ago. What has not arrived has no second day. */
  ordered: number;
  arrived?: number;
  /** Days from now. */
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

/** What the shop bought since it opened, oldest first. */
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

/** What is bought in the weeks of trade, and how much of each thing arrives with it, by `shelfKey`. */
export function planPurchases(db: Db, shop: DemoTrade, taking: readonly NewOrder[]) {
  const categories = categoriesOfGoods(db, shop.companyId);
  const items = shop.wanted.flat().filter(({ product }) => product.manageStock);
  const sales = groupedBy(
    taking.flatMap(({ createdAt, items }) => items.map((item) => ({ ...item, createdAt }))),
    ({ productId, variantId }) => shelfKey(productId ?? '', variantId),
  );
  const arriving = new Map<string, number>();
  // From the latest on, since what comes later limits what can have come before.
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

/** One piece less than today, as the count of the shop found some that its system had lost. */
const spareOf = ({ left }: ShelfItem) => Math.max(0, left - 1);

/** `most` is what was sold since the goods arrived, or is still there: more can't have come. */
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
        // Prices went up a month ago.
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

/** Equal parts, the last of which takes the cents that are left over. */
function split(totalCents: number, due: readonly string[]): PurchaseInstallment[] {
  const part = Math.floor(totalCents / due.length);
  return due.map((dueDate, index) => ({
    dueDate,
    amountCents: index < due.length - 1 ? part : totalCents - part * (due.length - 1),
    paid: false,
  }));
}

/** The shop has paid what was due, but for the last bill. */
export function payBills(db: Db, companyId: string) {
  const bank = financeAccounts.find(db, { companyId }).find(({ type }) => type === 'bank');
  const due = purchases
    .find(db, { companyId, status: ['ordered', 'received'] })
    .flatMap((purchase) => payablesOf(db, purchase))
    .filter(({ status, dueDate }) => status === 'pending' && dueDate < today())
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate));
  for (const entry of due.slice(0, -1)) {
    const paid = { ...entry, accountId: bank?.id ?? null };
    entries.put(db, { ...paid, ...paymentOf(db, paid, entry.dueDate, '') });
  }
}
