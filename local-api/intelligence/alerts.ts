/*
 * Turns a store's bills, stock, missing photos and open first steps into one sorted list of
 * alerts. alertsFor calls a builder for each subject, and the builders return their alerts even
 * when there is nothing to report, with a count of 0. alertsFor then drops those, so texts built
 * from empty lists don't reach the user. The stock alert also weighs stock against purchases on
 * their way, to advise what to reorder first. Days are reckoned in the store's time zone.
 */
import {
  addDays,
  countLabel,
  formatMoney,
  type IntelligenceAlert,
  laterDay,
  sumOf,
  todayInZone,
  verbOf,
} from '@torvi/contracts';
import { entries, type StoredEntry } from '../finance/entries.ts';
import { products, type StoredProduct, shortProducts } from '../products/products.ts';
import { countableItemsOf, itemKey, type StockedItem } from '../products/stockedItems.ts';
import { onOrder } from '../purchases/onOrder.ts';
import type { StoredPurchase } from '../purchases/purchases.ts';
import { soldOrders } from '../reports/soldOrders.ts';
import type { Call, StoreCall } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';

/** Returns the store's alerts, the most urgent first, without those about pages that the user can't open. */
export function alertsFor(call: Call): IntelligenceAlert[] {
  // The order here matters: sorting keeps alerts of equal severity in this order, so bills due
  // come before low stock.
  const alerts = [
    ...(call.can('finance.view') ? billAlerts(call) : []),
    ...shelfAlerts(call),
    ...(call.can('products.manage') ? photoAlerts(call) : []),
    setupAlert(call),
  ];
  const urgency = { danger: 0, warning: 1, info: 2 };
  return alerts
    .filter(({ count }) => count > 0)
    .sort((a, b) => urgency[a.severity] - urgency[b.severity]);
}

/** Returns the first steps for a new store. Without this alert, an empty list would look as if all were well. */
function setupAlert(call: Call): IntelligenceAlert {
  const { db, storeId: companyId } = call;
  // A step is open only if the user may do it and it hasn't been done. Somebody with neither
  // permission gets a count of 0 and thus no alert.
  const steps = [
    {
      id: 'product',
      title: 'Cadastre o primeiro produto',
      link: '/produtos/novo',
      isOpen:
        call.can('products.manage') && products.count(db, { companyId, isListed: true }) === 0,
    },
    {
      id: 'sale',
      title: 'Faça a primeira venda',
      link: '/vender',
      isOpen: call.can('sales.create') && !soldOrders.first(db, { companyId }),
    },
  ];
  // Removes isOpen, which only serves to choose the steps, from what is returned.
  const items = steps.filter(({ isOpen }) => isOpen).map(({ isOpen, ...step }) => step);
  return {
    id: 'setup_pending',
    severity: 'info',
    title: 'Sua loja está começando',
    body: 'Os avisos aparecem quando houver produtos e vendas.',
    count: items.length,
    link: items[0]?.link ?? '/inicio',
    items,
  };
}

/** Returns unpaid bills: in `late` those that are overdue, in `soon` those that are due today or tomorrow. */
export function pressingBills(call: StoreCall) {
  const { id: companyId, timezone } = currentStore(call);
  const today = todayInZone(timezone);
  // `before` is exclusive. A bill due today is therefore in `soon` and not in `late`, and today
  // plus 2 days still includes tomorrow.
  const bills = (dueDate: { from?: string; before: string }) =>
    entries.find(call.db, { companyId, status: 'pending', type: 'expense', dueDate });
  // `today` is returned too, so that a caller's links use the same day as these queries, even if
  // midnight passes in between.
  return {
    late: bills({ before: today }),
    soon: bills({ from: today, before: addDays(today, 2) }),
    today,
  };
}

export const totalText = (bills: readonly StoredEntry[]) =>
  formatMoney(sumOf(bills, ({ amountCents }) => amountCents));

const sumText = (bills: readonly StoredEntry[]) =>
  `${verbOf(bills.length, 'Soma', 'Somam')} ${totalText(bills)}.`;

/**
 * The second link ends at tomorrow, the last day included, whereas the query behind its count
 * names the day after as its exclusive end.
 */
function billAlerts(call: Call): IntelligenceAlert[] {
  const { late, soon, today } = pressingBills(call);
  return [
    {
      id: 'bills_overdue',
      severity: 'danger',
      title: countLabel(late.length, 'conta vencida', 'contas vencidas'),
      body: `${sumText(late)} Pague e evite juros.`,
      count: late.length,
      link: '/financas/lancamentos?tipo=despesa&situacao=vencidas',
    },
    {
      id: 'bills_due',
      severity: 'warning',
      title: countLabel(soon.length, 'conta vence até amanhã', 'contas vencem até amanhã'),
      body: sumText(soon),
      count: soon.length,
      link: `/financas/lancamentos?tipo=despesa&situacao=abertas&de=${today}&ate=${addDays(today, 1)}`,
    },
  ];
}

/** Number of days after which the missing goods of a purchase are no longer expected. */
const maxDaysToWait = 60;

/**
 * Returns the best-selling product that will still be sold out, or have a sold-out variant, after all expected pieces
 * have arrived. Undefined: there is none.
 */
function firstToRestock(call: Call): StoredProduct | undefined {
  const { db, storeId: companyId } = call;
  // A purchase expected exactly 60 days ago still counts, one expected 61 days ago doesn't.
  const firstDay = addDays(todayInZone(currentStore(call).timezone), -maxDaysToWait);
  const ordered = onOrder(db, companyId, (purchase) => expectedDayOf(purchase) >= firstDay);
  // Stock can be negative after sales without stock, so pieces on order must first make up for
  // those: -3 with 2 on order gives -1, still missing. Exactly 0 is missing too.
  const isMissing = (item: StockedItem) => item.stock + (ordered.get(itemKey(item)) ?? 0) <= 0;
  const soldOut = { companyId, ...shortProducts.out };
  // Goes from best to least sold and stops at the first product with a missing item, so the order
  // decides the advice. One missing variant is enough, even if the others are well stocked.
  for (const product of products.each(db, soldOut, { order: '-soldQty' })) {
    if (countableItemsOf([product]).some(isMissing)) return product;
  }
  return undefined;
}

/** Returns the expected date of delivery. If it is missing or before the date of the purchase, returns the latter. */
const expectedDayOf = ({ issueDate, createdOn, expectedDate }: StoredPurchase) =>
  laterDay(issueDate ?? createdOn, expectedDate ?? '');

function shelfAlerts(call: Call): IntelligenceAlert[] {
  const { db, storeId: companyId } = call;
  const isOut = { companyId, ...shortProducts.out };
  const out = products.count(db, isOut);
  const first = products.first(db, isOut, { order: '-soldQty' });
  // The product's name, if it is the only one and has nothing left at all. If just one of its
  // sizes is sold out, this is false and the title gives the count instead.
  const onlyOne = out === 1 && first && first.stock <= 0 && first.name;
  // Looks through products and purchases only if something is sold out. If something is, undefined
  // means that orders on their way cover all of it, which the body below reports.
  const toRestock = first && firstToRestock(call);
  const low = products.count(db, { companyId, ...shortProducts.low });
  return [
    {
      id: 'out_of_stock',
      severity: 'danger',
      title: onlyOne
        ? `${onlyOne} acabou`
        : countLabel(out, 'produto com peças esgotadas', 'produtos com peças esgotadas'),
      body:
        (!toRestock && 'A reposição já está a caminho.') ||
        (onlyOne ? 'Reponha para não perder vendas.' : `Reponha primeiro ${toRestock?.name}.`),
      count: out,
      link: '/produtos?aba=estoque&situacao=out',
    },
    {
      id: 'low_stock',
      severity: 'warning',
      title: countLabel(low, 'produto com estoque baixo', 'produtos com estoque baixo'),
      body: 'Reponha antes de acabar para não perder vendas.',
      count: low,
      link: '/produtos?aba=estoque&situacao=low',
    },
  ];
}

function photoAlerts({ db, storeId: companyId }: Call): IntelligenceAlert[] {
  // Counts listed products only, since the alert is about photos in the catalogue.
  const withoutPhoto = products.count(db, { companyId, isListed: true, lacksPhoto: true });
  return [
    {
      id: 'without_photo',
      severity: 'info',
      title: countLabel(
        withoutPhoto,
        'produto sem foto no catálogo',
        'produtos sem foto no catálogo',
      ),
      body: 'Peça com foto vende mais.',
      count: withoutPhoto,
      link: '/produtos?filtro=sem-foto',
    },
  ];
}
