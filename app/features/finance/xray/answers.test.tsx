// @vitest-environment happy-dom
// @vitest-environment-options { "settings": { "device": { "prefersReducedMotion": "reduce" } } }

import { cleanup, render } from '@testing-library/react';
import type { CashAnswer, ResultAnswer, SoldAnswer } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { usePrivacyStore } from '#core/money/usePrivacyStore.ts';
import { CashCard } from './CashCard.tsx';
import { ResultCard } from './ResultCard.tsx';
import { SalesCard } from './SalesCard.tsx';

// The privacy store outlives a single test. Without the reset, the test that hides amounts would
// leave them masked for the ones after it, which expect real figures.
afterEach(() => {
  cleanup();
  usePrivacyStore.setState({ hidden: false });
});

/**
 * The router is needed because `ResultCard` contains a link. Non-breaking spaces become plain
 * ones, so the expected texts can be typed normally. Text is read from the container of this very
 * render, so one test can render two cards without mixing them.
 */
const textOf = (card: ReactNode) =>
  render(<MemoryRouter>{card}</MemoryRouter>).container.textContent?.replaceAll('\u00a0', ' ');
/**
 * The two text fields that the three answer types share.
 */
const question = { title: 'Quanto?', explanation: 'Conta tudo.' };

/**
 * Revenue follows from the margin: null stands for a month without revenue, and any other value
 * means R$ 1.000,00. The profit and margin passed in must fit that base, as 85_00 and 8.5 do.
 */
const result = (netProfitCents: number, netMarginPercent: number | null): ResultAnswer => ({
  ...question,
  netProfitCents,
  grossRevenueCents: netMarginPercent === null ? 0 : 1_000_00,
  operatingResultCents: netProfitCents,
  netMarginPercent,
});

// Covers a profit, a loss and a month without revenue. The loss of 162_10 on 1_000_00 is 16.21%:
// the sentence rounds it to 16%, while the finding keeps the cents. Both drop the minus, since
// "Faltou" and "faltaram" already express it.
test.each([
  [85_00, 8.5, 'Sobrou 8,5% da receita', 'vendidos, sobraram R$ 8,50 depois de pagar tudo.'],
  [-162_10, -16.21, 'Faltou 16% da receita', 'vendidos, faltaram R$ 16,21 para pagar tudo.'],
  [-50_00, null, 'Sem receita no mês ainda.', 'Ver o DRE completo'],
])('a result of %i cents is told in words', (cents, margin, sentence, finding) => {
  const text = textOf(<ResultCard month="2025-03" result={result(cents, margin)} />);
  expect(text).toContain(sentence);
  expect(text).toContain(finding);
});

// The pattern looks for the amount per R$ 100 and for the operating result, which equals the
// profit in this fixture. It thus covers the mask written in the card and the one applied by
// `useMoney`.
test('hidden amounts cannot be worked out from the finding', () => {
  usePrivacyStore.setState({ hidden: true });
  const text = textOf(<ResultCard month="2025-03" result={result(85_00, 8.5)} />);
  expect(text).toContain('sobraram R$ •• depois');
  expect(text).not.toMatch(/8,50|85,00/);
});

// With sales at zero the bar and its legend must vanish, hence the check on "Já entrou", while the
// singular form of the order note remains.
test('a month without sales still tells what is under way', () => {
  const sold: SoldAnswer = {
    ...question,
    salesCents: 0,
    ordersCount: 0,
    avgTicketCents: 0,
    receivedCents: 0,
    toReceiveCents: 0,
    reasons: [],
    forgivenCents: 0,
    returnsCents: 0,
    inProgress: { count: 1, totalCents: 90_00 },
  };
  const text = textOf(<SalesCard sold={sold} />);
  expect(text).toContain('Nenhuma venda concluída neste mês.');
  expect(text).toContain('1 pedido em andamento (R$ 90,00) ainda não conta como venda.');
  expect(text).not.toContain('Já entrou');
});

// The same data is rendered twice and differs just in `isCurrentMonth`, so the scheduled 5_00
// can't be what hides the line. A net of -1 is the smallest loss, which tests the limit of the
// wording right below zero.
test('what cards still bring is told only while the month runs', () => {
  const none = { count: 0, amountCents: 0 };
  const cash: CashAnswer = {
    ...question,
    inCents: 99,
    outCents: 1_00,
    netCents: -1,
    salesInCents: 99,
    fiadoInCents: 0,
    otherInCents: 0,
    expensesOutCents: 1_00,
    cardFeesOutCents: 0,
    lateBills: { count: 1, amountCents: 1_00 },
    earlyBills: none,
    scheduledRestOfMonthCents: 5_00,
  };
  const past = textOf(<CashCard cash={cash} isCurrentMonth={false} />);
  expect(past).toContain('Saiu mais do que entrou');
  expect(past).toContain('R$ 1,00 são contas de meses anteriores pagas agora.');
  expect(past).not.toContain('Ainda vão cair');
  expect(textOf(<CashCard cash={cash} isCurrentMonth />)).toContain('Ainda vão cair R$ 5,00');
});
