// @vitest-environment happy-dom
import { formatMoney, type LiveEvents } from '@torvi/contracts';
import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { playChime } from '#core/browser/playChime.ts';
import { onOrderActivity } from '#core/live/orderActivity.ts';
import { navigateFullPage } from '#core/navigation/navigateFullPage.ts';
import { announceCatalogOrder, announcePayment } from './announcements.ts';

vi.mock('#core/browser/playChime.ts');
vi.mock('#core/navigation/navigateFullPage.ts');

const toasts: ToastRequest[] = [];
const activity = vi.fn();
const money = (cents: number) => formatMoney(cents);
const aloud = { userId: 'bia', hasSound: true, money };
const silent = { ...aloud, hasSound: false };
let stopListening: () => void;

beforeEach(() => {
  toasts.length = 0;
  vi.clearAllMocks();
  connectToastOutlet({ show: (toast) => toasts.push(toast), dismiss: () => {} });
  stopListening = onOrderActivity(activity);
});
afterEach(() => stopListening());

test('an order of the catalogue is announced, a sale at the counter is not', () => {
  const order = { orderId: 'o1', number: 418 };
  announceCatalogOrder({ ...order, source: 'pos' }, aloud);
  expect(toasts).toHaveLength(0);
  announceCatalogOrder({ ...order, source: 'catalog' }, aloud);
  announceCatalogOrder({ orderId: '', number: 0, source: 'catalog' }, silent);

  expect(toasts.map(({ title }) => title)).toEqual([
    'Novo pedido #0418 no catálogo!',
    'Novo pedido no catálogo!',
  ]);
  for (const { action } of toasts) action?.onClick();
  expect(vi.mocked(navigateFullPage).mock.calls).toEqual([['/pedidos/o1'], ['/pedidos']]);
  expect(playChime).toHaveBeenCalledOnce();
  expect(activity.mock.calls).toEqual([[{ orderId: 'o1', kind: 'created' }]]);
});

type Payment = LiveEvents['payment.received'];

/** Payment with null for unknown values, as servers send it. */
const unknown = { method: null, amountCents: null, number: null } as unknown as Payment;

test.each<{ payment: Payment; says: [string, string?] }>([
  { payment: {}, says: ['Pagamento recebido'] },
  { payment: unknown, says: ['Pagamento recebido'] },
  {
    payment: { orderId: 'o1', number: 7, method: 'pix', amountCents: 89_90 },
    says: ['Pedido #0007: pagamento recebido', 'Pix · R$ 89,90'],
  },
  { payment: { method: 'boleto' }, says: ['Pagamento recebido', 'Boleto'] },
  { payment: { amountCents: 0 }, says: ['Pagamento recebido', 'R$ 0,00'] },
])('a payment of $payment', ({ payment, says }) => {
  announcePayment(payment, aloud);
  const [toast] = toasts;
  expect([toast?.title, toast?.description]).toEqual([says[0], says[1]]);
  expect(activity).toHaveBeenCalledTimes(payment.orderId ? 1 : 0);
});

test('a payment is heard unless the shop or the payment itself is silent', () => {
  announcePayment({ sound: false }, aloud);
  announcePayment({ sound: true }, silent);
  expect(playChime).not.toHaveBeenCalled();
  announcePayment({}, aloud);
  expect(playChime).toHaveBeenCalledOnce();
});

test('whoever took a payment is not told of it, their screens are', () => {
  announcePayment({ orderId: 'o1', takenBy: 'bia' }, aloud);
  expect(toasts).toHaveLength(0);
  expect(activity).toHaveBeenCalledOnce();
  announcePayment({ orderId: 'o1', takenBy: 'rui' }, aloud);
  expect(toasts).toHaveLength(1);
});
