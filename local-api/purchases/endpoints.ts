import {
  applyPricesSchema,
  joined,
  type PurchaseListTotals,
  type PurchaseReceiveResult,
  type PurchaseStatus,
  purchaseCancelSchema,
  purchaseChangeSchema,
  purchaseListQuerySchema,
  purchaseReceiveSchema,
  purchaseSchema,
  purchaseStatuses,
  quantityPrefix,
  sumOf,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import { pricesNotification } from '../notifications/newNotifications.ts';
import { notifyMember, notifyUnlessPermitted } from '../notifications/notify.ts';
import type { Call } from '../server/call.ts';
import { endpoint, uploadEndpoint } from '../server/endpoint.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { applyPrices, pricePreview } from './newPrices.ts';
import { importInvoice, readUpload } from './nfe/importInvoice.ts';
import { cancelPayables, syncPayables } from './payables.ts';
import { actionsOf, purchaseRecord, purchaseSummary } from './purchaseRecord.ts';
import {
  piecesToCome,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
} from './purchases.ts';
import { receivePurchase } from './receivePurchase.ts';
import { demandUniqueInvoice, newPurchase, savePurchase } from './savePurchase.ts';

const access = 'purchases.manage';
const priceAccess = [access, 'products.manage', 'products.view_cost'] as const;

export const purchaseEndpoints = [
  endpoint('GET /purchases', { access, query: purchaseListQuerySchema }, (call) => {
    const { q = '', status, supplierId, from, to } = call.query;
    const among = [{ companyId: call.storeId, supplierId, day: withExclusiveEnd({ from, to }) }];
    const exact = { shownTexts: { has: q } };
    const search = { typed: q, exact, among };
    return purchases.search(call.db, search, (found) => {
      const asked = [...among, found];
      const byStatus = purchases.groups(call.db, asked, { by: ['status'], sum: ['totalCents'] });
      const shown = { ...call.query, order: '-number' } as const;
      return {
        ...purchases.page(call.db, [...asked, { status }], shown, purchaseSummary),
        totals: totalsOf(byStatus, status),
      };
    });
  }),

  endpoint('POST /purchases', { access, body: purchaseSchema }, (call) =>
    purchaseRecord(call, savePurchase(call, newPurchase(call), call.body)),
  ),

  uploadEndpoint('POST /purchases/import-nfe', { access, read: readUpload }, importInvoice),

  endpoint('GET /purchases/:id', { access, maxSeen: 1 }, (call) =>
    purchaseRecord(call, openPurchase(call)),
  ),

  endpoint('PATCH /purchases/:id', { access, body: purchaseChangeSchema }, (call) => {
    const purchase = openPurchase(call);
    demandAction(
      call,
      purchase,
      'edit',
      'Esta compra já foi concluída ou cancelada e não pode mais ser alterada.',
    );
    return purchaseRecord(call, savePurchase(call, purchase, call.body));
  }),

  endpoint('DELETE /purchases/:id', { access }, (call) => {
    const purchase = openPurchase(call);
    demandAction(call, purchase, 'delete', 'Só um rascunho pode ser excluído.');
    const { totalCents } = purchaseSummary(purchase);
    call.auditFacts = { totalCents };
    purchases.remove(call.db, purchase.id);
  }),

  endpoint('POST /purchases/:id/confirm', { access }, (call) => {
    const purchase = openPurchase(call);
    demandAction(
      call,
      purchase,
      'confirm',
      'Para confirmar, a compra precisa ser um rascunho e ter pelo menos um item.',
    );
    demandUniqueInvoice(call, purchase);
    const ordered = purchases.change(call.db, purchase.id, { status: 'ordered' });
    syncPayables(call.db, ordered, new Date().toISOString());
    return purchaseRecord(call, ordered);
  }),

  endpoint(
    'POST /purchases/:id/receive',
    { access, body: purchaseReceiveSchema },
    (call): PurchaseReceiveResult => {
      const before = openPurchase(call);
      if (before.status === 'draft') demandUniqueInvoice(call, before);
      const by = { userId: call.member.userId, at: new Date().toISOString() };
      const { purchase, ...receipt } = receivePurchase(call, before, call.body, by);
      if (purchase !== before) {
        tellOfReceipt(call, purchase, receipt.received);
        askForNewPrices(call, purchase, receipt.received);
      }
      return { ...receipt, purchase: purchaseRecord(call, purchase) };
    },
  ),

  endpoint('POST /purchases/:id/cancel', { access, body: purchaseCancelSchema }, (call) => {
    const purchase = openPurchase(call);
    const late = 'Já chegou mercadoria desta compra. Encerre o recebimento em vez de cancelar.';
    demandAction(
      call,
      purchase,
      'cancel',
      purchase.status === 'ordered' ? late : 'Esta compra já foi concluída ou cancelada.',
    );
    cancelPayables(call.db, purchase);
    const canceledAt = new Date().toISOString();
    const change = { status: 'canceled', canceledAt } as const;
    return purchaseRecord(call, purchases.change(call.db, purchase.id, change));
  }),

  endpoint('GET /purchases/:id/price-preview', { access: priceAccess }, (call) =>
    pricePreview(call, openPurchase(call)),
  ),

  endpoint(
    'POST /purchases/:id/apply-prices',
    { access: priceAccess, body: applyPricesSchema },
    (call) => {
      openPurchase(call);
      return { updated: applyPrices(call, call.body.items) };
    },
  ),
];

const openPurchase = (call: Call) => call.named(purchases, 'Compra não encontrada.');

function demandAction(
  call: Call,
  purchase: StoredPurchase,
  action: keyof ReturnType<typeof actionsOf>,
  refusal: string,
) {
  if (!actionsOf(call, purchase)[action]) throw refuse.conflict(refusal);
}

type Received = PurchaseReceiveResult['received'];

function tellOfReceipt(call: Call, purchase: StoredPurchase, received: Received) {
  const quantities = new Map(received.map(({ itemId, quantity }) => [itemId, quantity]));
  const isOver = purchase.status === 'received';
  const end = received.length > 0 ? 'purchase.received' : 'purchase.receipt_finished';
  const action = isOver ? end : 'purchase.partially_received';
  const facts = {
    arrived: goodsPreview(purchase, ({ id }) => quantities.get(id) ?? 0),
    missing: isOver ? goodsPreview(purchase, piecesToCome) : null,
  };
  log(call, action, { of: purchase, facts });
}

/** Returns the goods of a purchase as text, without those whose quantity is 0: "3x Boné azul, 2,5 m Renda". */
function goodsPreview({ items }: StoredPurchase, quantityOf: (item: StoredPurchaseItem) => number) {
  const texts = items.map((item) => {
    const quantity = quantityOf(item);
    const name = item.goodsName ?? item.description;
    return quantity > 0 && `${quantityPrefix(quantity, item.unit)} ${name}`;
  });
  return joined(', ', texts);
}

/**
 * If received goods cost more than before, notifies the members who may set sale prices. A user who may set prices
 * herself sees the new costs right after the receipt, so she is notified only if a price is below cost.
 */
function askForNewPrices(call: Call, purchase: StoredPurchase, received: Received) {
  const came = purchase.items.filter(({ id }) => received.some(({ itemId }) => itemId === id));
  const rows = pricePreview(call, purchase).rows.filter(({ productId, variantId }) =>
    came.some((item) => item.productId === productId && item.variantId === variantId),
  );
  const isBelowCost = rows.some(
    ({ averageCostCents, currentPriceCents, promoPriceCents }) =>
      (promoPriceCents ?? currentPriceCents) < (averageCostCents ?? 0),
  );
  const hasRisen = rows.some(
    ({ previousCostCents, averageCostCents, currentPriceCents }) =>
      // New goods have no earlier cost, so their first cost is compared with the sale price.
      (averageCostCents ?? 0) > (previousCostCents ?? currentPriceCents),
  );
  const news = pricesNotification(purchase, isBelowCost);
  if (hasRisen) notifyUnlessPermitted(call, news, priceAccess);
  if (isBelowCost && call.can(priceAccess)) notifyMember(call, call.member, news);
}

interface OfStatus {
  status: PurchaseStatus;
  count: number;
  totalCents: number;
}

function totalsOf(groups: readonly OfStatus[], asked?: PurchaseStatus): PurchaseListTotals {
  const counted = groups.filter(({ status }) => (asked ? status === asked : status !== 'canceled'));
  const countOf = (status: PurchaseStatus) =>
    groups.find((group) => group.status === status)?.count ?? 0;
  return {
    count: sumOf(counted, ({ count }) => count),
    totalCents: sumOf(counted, ({ totalCents }) => totalCents),
    byStatus: Object.fromEntries(
      purchaseStatuses.map((status) => [status, { count: countOf(status) }]),
    ) as PurchaseListTotals['byStatus'],
  };
}
