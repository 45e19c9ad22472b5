// @vitest-environment happy-dom

import { cleanup, render } from '@testing-library/react';
import type { CashTotals } from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { formatSessionDuration } from '../session/formatSessionDuration.ts';
import { ExpectedCashBreakdown } from './ExpectedCashBreakdown.tsx';
import { SalesByMethodList } from './SalesByMethodList.tsx';

afterEach(cleanup);

const quietDay: CashTotals = {
  openingAmountCents: 100_00,
  cashSalesCents: 0,
  fiadoReceivedCashCents: 0,
  depositsCents: 0,
  withdrawalsCents: 0,
  expectedCashCents: 100_00,
  salesCount: 0,
  byMethod: [],
  inProgressCents: 0,
  changeGivenCents: 0,
  fiadoReceivedCents: 0,
  feesCents: 0,
};
const busyDay: CashTotals = {
  ...quietDay,
  cashSalesCents: 50_00,
  fiadoReceivedCashCents: 20_00,
  withdrawalsCents: 70_00,
  // Differs from the sum of the rows on purpose: the server's total must be shown.
  expectedCashCents: 99_00,
  salesCount: 1234,
  byMethod: [
    { method: 'store_credit', label: 'Fiado', amountCents: 30_00 },
    { method: 'store_credit', label: 'Crédito na loja', isByCredit: true, amountCents: 10_00 },
    { method: 'cash', label: 'Dinheiro', amountCents: 50_00 },
  ],
  changeGivenCents: 5_00,
  fiadoReceivedCents: 25_00,
};

const rowsOf = (list: React.ReactNode) =>
  [...render(list).container.querySelectorAll('li, p')].map(({ textContent }) =>
    textContent?.replaceAll('\u00a0', ' '),
  );

test.each([
  {
    day: 'a quiet day',
    totals: quietDay,
    expected: [
      'Troco inicialR$ 100,00',
      'Vendas em dinheiro+ R$ 0,00',
      'Suprimentos+ R$ 0,00',
      'Sangrias− R$ 0,00',
      'Dinheiro esperado na gavetaR$ 100,00',
    ],
    sales: ['Nenhuma venda neste caixa ainda.'],
  },
  {
    day: 'a day on which more was given back than sold',
    totals: { ...quietDay, cashSalesCents: -30_00, expectedCashCents: 70_00 },
    expected: [
      'Troco inicialR$ 100,00',
      'Vendas em dinheiro− R$ 30,00',
      'Suprimentos+ R$ 0,00',
      'Sangrias− R$ 0,00',
      'Dinheiro esperado na gavetaR$ 70,00',
    ],
    sales: ['Nenhuma venda neste caixa ainda.'],
  },
  {
    day: 'a busy day',
    totals: busyDay,
    expected: [
      'Troco inicialR$ 100,00',
      'Vendas em dinheiro+ R$ 50,00',
      'Fiado recebido em dinheiro+ R$ 20,00',
      'Suprimentos+ R$ 0,00',
      'Sangrias− R$ 70,00',
      'Dinheiro esperado na gavetaR$ 99,00',
    ],
    sales: [
      'Fiado (a receber)R$ 30,00',
      'Crédito na lojaR$ 10,00',
      'DinheiroR$ 50,00',
      'Total vendido · 1.234 vendasR$ 90,00',
      'Troco entregue (já descontado)R$ 5,00',
      'Fiado recebido (todas as formas)R$ 25,00',
    ],
  },
])('the drawer of $day', ({ totals, expected, sales }) => {
  expect(rowsOf(<ExpectedCashBreakdown totals={totals} />)).toEqual(expected);
  cleanup();
  expect(rowsOf(<SalesByMethodList totals={totals} />)).toEqual(sales);
});

test.each([
  ['2025-03-10T09:59:24Z', '59 min'],
  ['2025-03-10T10:00:00Z', '1 h 00 min'],
  ['2025-03-10T11:05:00Z', '2 h 05 min'],
  // Closed before it was opened, because the clocks of two devices differ.
  ['2025-03-10T08:58:00Z', '0 min'],
])('a drawer that was open from 9:00 until %s took %s', (closedAt, text) => {
  expect(formatSessionDuration('2025-03-10T09:00:00Z', closedAt)).toBe(text);
});
