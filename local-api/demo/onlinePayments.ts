import { randomUUID } from 'node:crypto';
import { buildPixPayload, type OnlinePaymentMethod } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { keepOrder } from '../orders/keepOrder.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { charges, type StoredCharge, searchedFields } from '../payments/charges.ts';
import { gateways } from '../payments/gateways.ts';
import { provider } from '../payments/provider.ts';

const minuteMs = 60_000;
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * minuteMs).toISOString();

export function connectSimulator(db: Db, companyId: string) {
  gateways.put(db, {
    id: randomUUID(),
    companyId,
    accountId: 'simulador',
    provider: 'mercadopago',
    environment: 'sandbox',
    simulated: true,
    isActive: true,
    accountName: null,
    accountEmail: null,
    credentialHint: 'simulador',
    publicKey: null,
    hasWebhookSecret: false,
    methods: ['pix', 'credit_card', 'boleto'],
    pixExpirationMinutes: 60,
    maxInstallments: 12,
    lastCheckedAt: inMinutes(-90),
    lastError: null,
  });
}

/**
 * Adds two pending payments: a Pix for the latest open catalogue order, which the customer pays in four minutes, and a
 * boleto for the latest confirmed one.
 */
export function awaitOnlinePayments(db: Db, orders: readonly StoredOrder[]) {
  const latest = (status: StoredOrder['status']) =>
    orders.findLast((order) => order.source === 'catalog' && order.status === status);
  const [open, confirmed] = [latest('open'), latest('confirmed')];
  if (open) awaitPix(db, open, { expiresAt: inMinutes(40), paysAt: inMinutes(4) });
  if (confirmed) {
    const { createdAt } = confirmed;
    awaitPayment(db, confirmed, { method: 'boleto', createdAt, expiresAt: inMinutes(68 * 60) });
  }
}

export const awaitPix = (
  db: Db,
  order: StoredOrder,
  asked: { expiresAt: string; paysAt: string | null },
) => awaitPayment(db, order, { method: 'pix', ...asked });

function awaitPayment(db: Db, order: StoredOrder, asked: Asked): StoredCharge {
  const { method, expiresAt } = asked;
  keepOrder(db, {
    ...order,
    payOnline: true,
    paymentExpiresAt: expiresAt,
    pendingCharge: { method, expiresAt },
  });
  return askToPay(db, order, asked);
}

interface Asked {
  method: OnlinePaymentMethod;
  installments?: number;
  createdAt?: string;
  expiresAt: string;
  /** Time at which the simulated customer pays. Null or absent: never. */
  paysAt?: string | null;
}

/** Creates an online charge for an order, both in the payment simulator and in the store. */
export function askToPay(
  db: Db,
  order: StoredOrder,
  { method, installments = 1, createdAt = inMinutes(0), expiresAt, paysAt = null }: Asked,
): StoredCharge {
  const { id: orderId, companyId, totalCents: amountCents } = order;
  const asked = provider.create(db, { method, amountCents, expiresAt, paysAt });
  const isPix = method === 'pix';
  return charges.put(db, {
    id: randomUUID(),
    companyId,
    orderId,
    ...searchedFields(order),
    method,
    paidWith: null,
    installments,
    provider: 'mercadopago',
    providerLabel: 'Mercado Pago',
    providerChargeId: asked.id,
    environment: 'sandbox',
    simulated: true,
    status: 'pending',
    amountCents,
    feeCents: null,
    netCents: null,
    createdAt,
    paidAt: null,
    expiresAt,
    refundedAt: null,
    canceledAt: null,
    lastSyncedAt: null,
    failureReason: null,
    alert: null,
    pixCopyPaste: isPix ? pixCode(asked.id, amountCents) : null,
    checkoutUrl: isPix ? null : `pagamentos/${asked.id}`,
  });
}

const pixCode = (txid: string, amountCents: number) =>
  buildPixPayload({
    key: 'simulador@pagamentos.example',
    merchantName: 'SIMULADOR',
    merchantCity: 'SAO PAULO',
    amountCents,
    txid,
  });
