import { randomUUID } from 'node:crypto';
import type { Db } from '../database/database.ts';
import { keepOrder } from '../orders/keepOrder.ts';
import type { StoredOrder } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { gateways } from '../payments/gateways.ts';
import { provider } from '../payments/provider.ts';

const minuteMs = 60_000;
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * minuteMs).toISOString();

/** Customers of the demo shop pay through the simulator. */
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

/** The latest order of the catalogue waits for its Pix, which the customer pays a few minutes from now. */
export function addOnlinePayment(db: Db, orders: readonly StoredOrder[]) {
  const order = orders.findLast(({ source, status }) => source === 'catalog' && status === 'open');
  if (order) awaitPix(db, order, { expiresAt: inMinutes(40), paysAt: inMinutes(4) });
}

export function awaitPix(
  db: Db,
  order: StoredOrder,
  { expiresAt, paysAt }: { expiresAt: string; paysAt: string | null },
) {
  const { totalCents: amountCents, companyId, id: orderId } = order;
  const method = 'pix';
  const asked = provider.create(db, { method, amountCents, expiresAt, paysAt });
  keepOrder(db, {
    ...order,
    payOnline: true,
    paymentExpiresAt: expiresAt,
    pendingCharge: { method, expiresAt },
  });
  return charges.put(db, {
    id: randomUUID(),
    companyId,
    orderId,
    words: `${order.number} ${order.customerName ?? ''}`,
    method,
    paidWith: null,
    installments: 1,
    provider: 'mercadopago',
    providerLabel: 'Mercado Pago',
    providerChargeId: asked.id,
    environment: 'sandbox',
    simulated: true,
    status: 'pending',
    amountCents,
    feeCents: null,
    netCents: null,
    createdAt: new Date().toISOString(),
    paidAt: null,
    expiresAt,
    refundedAt: null,
    canceledAt: null,
    lastSyncedAt: null,
    failureReason: null,
    alert: null,
    pixCopyPaste: null,
    checkoutUrl: null,
  });
}
