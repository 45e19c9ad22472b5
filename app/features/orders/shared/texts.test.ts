import { formatAddress, type Order, sumOf } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { dayLabel, shortDateTime } from './dayLabels.ts';
import { formatDuration } from './formatDuration.ts';
import { amountDue, orderKindLabel } from './orderFacts.ts';
import {
  freightMessage,
  itemAndTotalLines,
  orderStatusMessage,
  orderSummaryText,
} from './orderMessages.ts';
import { paymentChipState } from './paymentChip.ts';
import { anItem, anOrder, aQuote, aStore } from './testing.ts';

const zone = 'America/Sao_Paulo';
const now = Date.parse('2024-03-05T12:00:00Z');
const inMinutes = (minutes: number) => new Date(now + minutes * 60_000).toISOString();
const online = { status: 'open', paymentStatus: 'unpaid', payOnline: true } as const;

afterEach(() => void vi.useRealTimers());

test.each<{ order: Partial<Order>; chip: string | undefined; tone?: string }>([
  { order: { isConditional: true, status: 'open' }, chip: undefined },
  { order: { status: 'canceled' }, chip: undefined },
  { order: { status: 'canceled', paymentStatus: 'refunded' }, chip: 'Estornado', tone: 'neutral' },
  {
    order: { status: 'confirmed', paymentStatus: 'refunded', dueCents: 60_00 },
    chip: 'Estornado · a receber',
    tone: 'warning',
  },
  { order: {}, chip: 'Pago', tone: 'success' },
  { order: { owedOnAccountCents: 80_00 }, chip: 'Pago no fiado', tone: 'info' },
  { order: { paidOnline: true }, chip: 'Pago online', tone: 'success' },
  { order: { paymentStatus: 'partial' }, chip: 'Pago parcialmente', tone: 'info' },
  { order: { paymentStatus: 'unpaid' }, chip: 'A receber', tone: 'warning' },
  {
    order: { ...online, pendingCharge: { method: 'pix', expiresAt: null } },
    chip: 'Aguardando Pix',
    tone: 'warning',
  },
  {
    order: { ...online, pendingCharge: { method: 'boleto', expiresAt: inMinutes(3 * 24 * 60) } },
    chip: 'Aguardando boleto · vence em 3 dias',
  },
  {
    order: { ...online, pendingCharge: { method: 'boleto', expiresAt: inMinutes(-60) } },
    chip: 'Aguardando boleto · já venceu',
  },
  {
    order: {
      ...online,
      pendingCharge: { method: 'pix', expiresAt: inMinutes(-1) },
      paymentExpiresAt: inMinutes(45),
    },
    chip: 'Aguardando pagamento · prazo em 45 min',
  },
  {
    order: { ...online, paymentExpiresAt: inMinutes(-1) },
    chip: 'Prazo de pagamento vencido',
    tone: 'danger',
  },
])('an order with $order reads "$chip"', ({ order, chip, tone }) => {
  const state = paymentChipState(anOrder(order), now);
  expect(state?.label).toBe(chip);
  if (tone) expect(state?.tone).toBe(tone);
});

test.each([
  [0, '1 min'],
  [59.49, '59 min'],
  [59.5, '1 h'],
  [89, '1 h'],
  [90, '2 h'],
  [35 * 60 + 29, '35 h'],
  [35 * 60 + 30, '2 dias'],
])('%d minutes read "%s"', (minutes, text) => {
  expect(formatDuration(minutes * 60_000)).toBe(text);
});

test('a canceled sale stays a sale, and owes nothing', () => {
  const canceled = anOrder({ status: 'canceled', paidCents: 0 });
  expect(orderKindLabel(canceled)).toBe('Venda');
  expect(amountDue(canceled)).toBe(0);
  expect(amountDue(anOrder({ paidCents: 250_00 }))).toBe(0);
  const lent = anOrder({ isConditional: true, status: 'open', completedAt: null });
  expect(orderKindLabel(lent)).toBe('Condicional');
});

test('customers are told where their order is, and what is still to be paid', () => {
  const ready = anOrder({ status: 'ready', paidCents: 150_00, source: 'catalog' });
  const store = { ...aStore, street: 'Rua A', number: '1' };
  expect(orderStatusMessage(ready, store)).toBe(
    [
      'Olá, Ana! Seu pedido #0012 está pronto para retirada! \u{1F6CD}\uFE0F',
      'Endereço: Rua A, 1',
      'Valor a pagar: R$ 50,00.',
      '',
      'Acompanhe: https://torvi.example/p/12',
    ].join('\n'),
  );
  const { delivery } = aStore.settings;
  const pickup = { ...delivery.pickup, address: 'Rua B, 2' };
  const settings = { ...aStore.settings, delivery: { ...delivery, pickup } };
  expect(orderStatusMessage(ready, { ...store, settings })).toContain('Endereço: Rua B, 2\n');
  const back = anOrder({ status: 'confirmed', paidCents: 0, paymentStatus: 'refunded' });
  expect(orderStatusMessage(back, aStore)).toBe(
    'Olá, Ana! O pagamento do seu pedido #0012 na loja Maré foi devolvido para você. Vamos combinar como fica?',
  );
  for (const cancelReason of ['Sem estoque', 'Sem estoque.']) {
    const canceled = anOrder({ status: 'canceled', customerName: ' ', cancelReason });
    expect(orderStatusMessage(canceled, aStore)).toBe(
      'Olá! O seu pedido #0012 na loja Maré foi cancelado. Motivo: Sem estoque.',
    );
  }
  const lent = {
    isConditional: true,
    status: 'open',
    conditionalDueAt: '2024-03-08T23:00Z',
  } as const;
  expect(orderStatusMessage(anOrder({ ...lent, paidCents: 0 }), aStore)).toBe(
    'Olá, Ana! Aqui é da loja Maré. 😊\nPassando para lembrar da sua condicional #0012: combinamos a devolução até 08/03/2024.',
  );
  const allBack = { isConditional: true, status: 'canceled', isUndone: true } as const;
  expect(orderStatusMessage(anOrder(allBack), aStore)).toBe(
    'Olá, Ana! Sua condicional #0012 na loja Maré está encerrada, e você não deve nada por ela. Obrigado! 💚',
  );
});

test.each<{ order: string; change: Partial<Order>; lines: string[] }>([
  {
    order: 'that waits for its online payment',
    change: {},
    lines: [
      'Olá, Ana! Recebemos o seu pedido #0012 na loja Maré 😊 Para confirmar, falta só o pagamento pelo link, até 05/03/2024, 15:05.',
      'Valor a pagar: R$ 200,00.',
    ],
  },
  {
    order: 'with a boleto, whose money may come days later',
    change: { pendingCharge: { method: 'boleto', expiresAt: null } },
    lines: [
      'Olá, Ana! Recebemos o seu pedido #0012 na loja Maré. Já já confirmamos, tá? 😊',
      'Valor a pagar: R$ 200,00.',
    ],
  },
  {
    order: 'whose deadline is over, while the bank may still tell of a payment',
    change: { paymentExpiresAt: inMinutes(-1) },
    lines: [
      'Olá, Ana! Recebemos o seu pedido #0012 na loja Maré. Já já confirmamos, tá? 😊',
      'Valor a pagar: R$ 200,00.',
    ],
  },
  {
    order: 'whose freight nobody knows yet',
    change: { shippingQuote: aQuote({ toAgree: true }) },
    lines: [
      'Olá, Ana! Recebemos o seu pedido #0012 na loja Maré. Já já confirmamos, tá? 😊',
      'O frete ainda vamos combinar.',
    ],
  },
])('a new order $order is answered with what comes next', ({ change, lines }) => {
  vi.useFakeTimers({ toFake: ['Date'], now });
  const order = anOrder({
    ...online,
    paidCents: 0,
    paymentExpiresAt: '2024-03-05T19:05Z',
    ...change,
  });
  expect(orderStatusMessage(order, aStore)).toBe(lines.join('\n'));
});

test('a customer is asked for the order with its freight only while she has to pay it on the site', () => {
  vi.useFakeTimers({ toFake: ['Date'], now });
  const order = anOrder({
    ...{ ...online, paidCents: 0, paymentExpiresAt: inMinutes(24 * 60) },
    ...{ deliveryFeeCents: 15_00, totalCents: 215_00 },
  });
  expect(freightMessage(order, aStore)).toBe(
    [
      'Olá, Ana! O frete do seu pedido #0012 na loja Maré ficou em R$ 15,00. 😊',
      'Para confirmar, falta só o pagamento de R$ 215,00 pelo link, até 06/03/2024, 08:00: https://torvi.example/p/12',
    ].join('\n'),
  );
  const paid = { status: 'confirmed', paymentStatus: 'paid', paidCents: 215_00 } as const;
  expect(freightMessage({ ...order, ...paid }, aStore)).toBe(
    'Olá, Ana! Seu pedido #0012 na loja Maré foi confirmado! ✅ Assim que estiver pronto eu te aviso.',
  );
});

test('a summary lists what the customer keeps, and a canceled one says so', () => {
  const order = anOrder({
    status: 'canceled',
    items: [
      anItem({ returnedQty: 1 }),
      anItem({ name: 'Top', returnedQty: 2 }),
      anItem({ name: 'Granola', variantName: null, unit: 'kg', quantity: 1.5, totalCents: 30_00 }),
    ],
    payments: [],
    couponDiscountCents: 10_00,
    deliveryFeeCents: 5_00,
    deliveryType: 'delivery',
    totalCents: 425_00,
    returnedCents: 300_00,
  });
  expect(orderSummaryText(order, aStore)).toBe(
    [
      '*Venda #0012 · Maré*',
      '*** CANCELADO ***',
      'Cliente: Ana Souza',
      '',
      '• 1x Legging (M / Preta): R$ 100,00',
      '• 1,5 kg Granola: R$ 30,00',
      '',
      'Descontos: -R$ 10,00',
      'Entrega: R$ 5,00',
      '*Total: R$ 125,00*',
      'Entrega: Entrega local',
      '',
      'Ver recibo: https://torvi.example/p/12',
    ].join('\n'),
  );
});

const swapped = [anItem({ returnedQty: 1 }), anItem({ quantity: 1, totalCents: 100_00 })];

test.each<{ sale: string; order: Partial<Order>; lines: string[] }>([
  {
    sale: 'a promotion, which the prices have in them',
    order: { itemsDiscountCents: 20_00 },
    lines: ['*Total: R$ 200,00*', 'Pagamento: Dinheiro R$ 200,00'],
  },
  {
    sale: 'discounts, a service charge and a delivery',
    order: {
      ...{ discountCents: 10_00, couponDiscountCents: 5_00, surchargeCents: 18_50 },
      ...{ deliveryFeeCents: 8_00, totalCents: 211_50, payments: [], paidCents: 0 },
      paymentStatus: 'unpaid',
    },
    lines: [
      'Descontos: -R$ 15,00',
      'Taxa de serviço: R$ 18,50',
      'Entrega: R$ 8,00',
      '*Total: R$ 211,50*',
      'Falta pagar: R$ 211,50',
    ],
  },
  {
    sale: 'a piece that was swapped for another',
    order: { items: swapped },
    lines: ['*Total: R$ 200,00*', 'Pagamento: Dinheiro R$ 200,00'],
  },
  {
    sale: 'a piece that came back with its share of the discount',
    order: {
      ...{ items: [anItem({ returnedQty: 1 })], discountCents: 20_00, totalCents: 180_00 },
      ...{ paidCents: 180_00, returnedCents: 90_00, refundedCents: 90_00, dueCents: 0 },
    },
    lines: [
      'Descontos: -R$ 10,00',
      '*Total: R$ 90,00*',
      'Pagamento: Dinheiro R$ 200,00',
      'Devolvido: R$ 90,00',
    ],
  },
  {
    sale: 'a lent bag, of which nothing is due yet',
    order: { isConditional: true, status: 'open', paidCents: 0, payments: [] },
    lines: ['*Total: R$ 200,00*'],
  },
  {
    sale: 'a parcel whose freight is still to be agreed on',
    order: { status: 'open', paidCents: 0, payments: [], shippingQuote: aQuote({ toAgree: true }) },
    lines: ['*Total: R$ 200,00*', 'O frete ainda vamos combinar.'],
  },
])('the lines of a message add up to its total: $sale', ({ order, lines }) => {
  const told = itemAndTotalLines(anOrder(order), aStore);
  expect(told.slice(told.indexOf('') + 1)).toEqual(lines);
  const total = told.findIndex((line) => line.startsWith('*Total'));
  const centsOf = (line = '') =>
    Number(/-?R\$ [\d,]+/.exec(line)?.[0].replace('R$ ', '').replace(',', '') ?? 0);
  expect(sumOf(told.slice(0, total), centsOf)).toBe(centsOf(told[total]));
});

test('days are named as the store sees them', () => {
  const newYear = '2024-01-01T12:00:00Z';
  expect(
    ['2024-01-01', '2023-12-31', '2023-12-30'].map((day) => dayLabel(day, zone, newYear)),
  ).toEqual(['Hoje', 'Ontem', 'Sábado, 30 de dezembro de 2023']);
  expect(dayLabel('2024-03-01', zone, now)).toBe('Sexta-feira, 1 de março');
  expect(shortDateTime('2024-03-01T02:05:00Z', zone, now)).toBe('29/02, 23:05');
  expect(shortDateTime('2024-01-01T02:05:00Z', zone, now)).toBe('31/12/2023, 23:05');
});

test.each([
  [{ zipCode: '01310100' }, 'CEP 01310-100'],
  [{ zipCode: '1310100' }, 'CEP 1310100'],
  [
    {
      street: 'Rua A',
      number: '12',
      complement: ' ',
      city: 'Santos',
      state: 'SP',
      reference: 'Bar',
    },
    'Rua A, 12 - Santos/SP (ref.: Bar)',
  ],
  [null, ''],
])('the address %j is written "%s"', (address, text) => {
  expect(formatAddress(address)).toBe(text);
});
