// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type PricePreviewRow, parsePricingSettings } from '@torvi/contracts';
import { connectToastOutlet } from '@torvi/ui';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { PurchasePricesCard } from './PurchasePricesCard.tsx';
import { costChange, coversTargetMargin, formatCostRange, priceAdviceCents } from './priceFacts.ts';
import { buildPriceRows, type PriceRow } from './priceRows.ts';

vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => false }));
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const previewRow = (changes: Partial<PricePreviewRow>): PricePreviewRow => ({
  productId: 'shirt',
  variantId: null,
  productName: 'Camiseta',
  variantName: null,
  code: 'C1',
  thumbUrl: null,
  priceSource: 'product',
  previousCostCents: 10_00,
  averageCostCents: 10_00,
  lastCostCents: 10_00,
  currentPriceCents: 25_00,
  promoPriceCents: null,
  currentMarginPercent: 50,
  suggestedPriceCents: 20_90,
  suggestedMarginPercent: 41,
  suggestionMessage: null,
  belowCost: false,
  status: 'received',
  ...changes,
});
const small = previewRow({ variantId: 'p', variantName: 'P' });
const large = previewRow({
  variantId: 'g',
  variantName: 'G',
  averageCostCents: 12_50,
  currentMarginPercent: 38,
  suggestedPriceCents: 25_90,
  suggestedMarginPercent: 42,
  status: 'expected',
});

test('variants that sell at the price of their product are one row, which pays for the dearest', () => {
  const unsuggested = previewRow({
    variantId: 'm',
    variantName: 'M',
    averageCostCents: null,
    currentMarginPercent: null,
    suggestedPriceCents: null,
    suggestionMessage: 'Informe o custo para calcular o preço sugerido.',
  });
  const [row, ...others] = buildPriceRows([unsuggested, small, large]);
  expect(others).toEqual([]);
  expect(row).toMatchObject({
    key: 'p:shirt',
    variantId: null,
    subtitle: 'Todas as variações (M, P, G)',
    average: { lowest: 10_00, highest: 12_50 },
    currentMargin: 38,
    suggested: 25_90,
    suggestedMargin: 42,
    message: null,
    forecast: true,
  });
});

test('one variant with a price of its own gives every variant its row, in the order of the products', () => {
  const own = { ...large, priceSource: 'variant' } as const;
  const cap = previewRow({ productId: 'cap', code: 'B7' });
  const rows = buildPriceRows([small, cap, own]);
  expect(rows.map(({ key, subtitle }) => [key, subtitle])).toEqual([
    ['v:shirt:p', 'P'],
    ['v:shirt:g', 'G · preço próprio'],
    ['p:cap', 'B7'],
  ]);
});

const priced = (changes: Partial<PriceRow>): PriceRow => ({
  ...(buildPriceRows([small])[0] as PriceRow),
  ...changes,
});

test.each([
  { row: { currentMargin: 39.96 }, covers: true },
  { row: { currentMargin: 39.9 }, covers: false },
  { row: { currentMargin: 80, belowCost: true }, covers: false },
  { row: { currentMargin: null }, covers: false },
])('whether $row covers a target of 40%', ({ row, covers }) => {
  expect(coversTargetMargin(priced(row), 40)).toBe(covers);
  expect(priceAdviceCents(priced(row), 40)).toBe(covers ? null : 20_90);
});

test('costs are told as a range, and as changed when either end moved', () => {
  const range = { lowest: 10_00, highest: 12_50 };
  expect(formatCostRange(range).replace(/\s/g, ' ')).toBe('R$ 10,00 a 12,50');
  expect(costChange(priced({ average: range }))).toBe('up');
  expect(costChange(priced({ previous: range, average: { lowest: 9_00, highest: 12_50 } }))).toBe(
    'down',
  );
  expect(costChange(priced({ previous: null, average: range }))).toBeNull();
});

const uncosted = {
  previousCostCents: null,
  averageCostCents: null,
  lastCostCents: null,
  currentMarginPercent: null,
  suggestedPriceCents: null,
  suggestionMessage: 'Informe o custo para calcular o preço sugerido.',
};

test.each([
  { goods: [{}], state: 'Os preços atuais já cobrem a margem alvo com o custo novo.' },
  { goods: [{}, uncosted], state: 'Informe o custo que falta para conferir a margem.' },
  {
    goods: [{ suggestedPriceCents: null, suggestionMessage: 'Diminua a margem.' }],
    state: 'Diminua a margem.',
  },
  {
    goods: [{}, { suggestionMessage: 'A promoção está abaixo do custo.' }],
    state: 'A promoção está abaixo do custo.',
  },
])('of $goods it says "$state"', async ({ goods, state }) => {
  const rows = goods.map((changes, at) => previewRow({ productId: `p${at}`, ...changes }));
  vi.stubGlobal('fetch', async () => Response.json({ settings: parsePricingSettings({}), rows }));
  render(
    <QueryClientProvider client={createQueryClient()}>
      <PurchasePricesCard purchaseId="purchase" highlight={false} />
    </QueryClientProvider>,
  );
  expect(await screen.findByText(state, { selector: '[role=status]' })).toBeDefined();
});

test('only prices that are new and above zero are sent, and a refusal leaves them in their fields', async () => {
  const dear = { currentMarginPercent: 10, suggestedPriceCents: 35_90 };
  const rows = [
    previewRow({ productId: 'shirt', productName: 'Camiseta', ...dear }),
    previewRow({ productId: 'cap', productName: 'Boné', ...dear }),
    previewRow({ productId: 'belt', productName: 'Cinto' }),
  ];
  const sent: unknown[] = [];
  const refusal = { error: { code: 'CONFLICT', message: 'Um dos produtos não existe mais.' } };
  vi.stubGlobal('fetch', async (_url: string, init: RequestInit) => {
    if (init.method !== 'POST') return Response.json({ settings: parsePricingSettings({}), rows });
    sent.push(JSON.parse(String(init.body)));
    return sent.length === 1
      ? Response.json(refusal, { status: 409 })
      : Response.json({ updated: 1 });
  });
  const toasts: string[] = [];
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  render(
    <QueryClientProvider client={createQueryClient()}>
      <PurchasePricesCard purchaseId="purchase" highlight={false} />
    </QueryClientProvider>,
  );

  const field = (name: string) =>
    screen.findByRole<HTMLInputElement>('textbox', { name: `Novo preço de ${name}` });
  const apply = () => screen.getByRole('button', { name: 'Aplicar preços' });
  await field('Camiseta');
  expect(apply().matches('[aria-disabled=true]')).toBe(true);
  await userEvent.click(screen.getByRole('button', { name: 'Usar as sugestões' }));
  expect(screen.getByText('2 preços novos para aplicar.')).toBeDefined();
  await userEvent.clear(await field('Boné'));

  await userEvent.click(apply());
  await waitFor(() => expect(toasts).toEqual([refusal.error.message]));
  expect((await field('Camiseta')).value).toBe('35,90');

  await waitFor(() => expect(apply().matches('[aria-disabled=true]')).toBe(false));
  await userEvent.click(apply());
  await waitFor(() => expect(toasts.at(-1)).toBe('1 preço atualizado'));
  const shirt = { productId: 'shirt', variantId: null, priceCents: 35_90 };
  expect(sent).toEqual([{ items: [shirt] }, { items: [shirt] }]);
  expect((await field('Boné')).value).toBe('25,00');
});
