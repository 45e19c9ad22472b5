// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { PosProduct } from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { legging } from '../testing/counter.ts';
import { CustomItemSheet } from './CustomItemSheet.tsx';
import { LineEditSheet } from './LineEditSheet.tsx';
import { QuickProductSheet } from './QuickProductSheet.tsx';
import { QuickQuantitySheet } from './QuickQuantitySheet.tsx';

const signedIn = vi.hoisted(() => ({
  membership: { role: 'seller', maxDiscountPercent: null },
  company: { settings: { sales: { maxDiscountPercent: 20 } } },
}));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useMe: () => signedIn }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

const closed = vi.fn();
const sheet = { open: true, onOpenChange: closed };
const cart = () => useCartStore.getState();

beforeEach(() => {
  cart().clear();
  limitTo(20);
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

const limitTo = (percent: number) => {
  signedIn.company.settings.sales.maxDiscountPercent = percent;
};
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const quickPercents = () =>
  screen.queryAllByRole('button', { name: /^\d+%$/ }).map(({ textContent }) => textContent);

async function retype(name: string, text: string) {
  await userEvent.clear(field(name));
  await userEvent.type(field(name), text);
}

function editLine(product: Partial<PosProduct>, quantity = 1) {
  const line = cart().addProduct({ ...legging, ...product }, null, quantity);
  render(<LineEditSheet line={line} onClose={closed} />);
}

test.each([
  { what: 'the limit itself', cents: 100_00, price: '80,00', fits: true },
  { what: 'a cent more', cents: 100_00, price: '79,99', fits: false },
  { what: 'the limit, rounded to a whole cent', cents: 39_99, price: '31,99', fits: true },
  {
    what: 'a promotion, which is no discount',
    cents: 100_00,
    promo: 80_00,
    price: '64,00',
    fits: true,
  },
  { what: 'a higher price', cents: 100_00, price: '120,00', fits: true },
])('a line takes $what', async ({ cents, promo = null, price, fits }) => {
  editLine({ priceCents: cents, promoPriceCents: promo });
  await retype('Preço unitário nesta venda', price);
  expect(button('Salvar').matches('[aria-disabled=true]')).toBe(!fits);
  const refusal = 'Acima do seu limite de 20% de desconto. Peça para um gerente.';
  expect(screen.queryByText(refusal) === null).toBe(fits);
});

test('quick discounts are those within the limit, and can be taken back', async () => {
  limitTo(12);
  editLine({ priceCents: 39_99 }, 2);
  expect(quickPercents()).toEqual(['5%', '10%']);

  await userEvent.click(button('10%'));
  expect(field('Preço unitário nesta venda').value).toBe('35,99');
  expect(screen.getByText('Desconto de R$ 8,00 no item (10%).')).toBeTruthy();
  await userEvent.click(button('10%'));
  expect(field('Preço unitário nesta venda').value).toBe('39,99');
  expect(screen.queryByRole('button', { name: 'Sem desconto' })).toBeNull();

  cleanup();
  limitTo(3);
  editLine({});
  expect(quickPercents()).toEqual([]);
  expect(screen.queryByText('Desconto neste item')).toBeNull();
});

test('a weight is typed with its comma, and never rounds to nothing', async () => {
  editLine({ unit: 'kg' });
  for (const nothing of ['0,0004', 'x', '{Backspace}']) {
    await retype('Quantidade', nothing);
    expect(button('Salvar').matches('[aria-disabled=true]')).toBe(true);
  }
  await retype('Quantidade', '0,35');
  expect(field('Quantidade').value).toBe('0,35');
  await retype('Quantidade', '1.250');
  await userEvent.type(field('Observação do item'), ' moer ');
  expect(field('Quantidade').value).toBe('1,25');
  await userEvent.click(button('Salvar'));
  expect(cart().lines).toMatchObject([{ quantity: 1.25, notes: 'moer' }]);
  expect(closed).toHaveBeenCalledOnce();
});

test('grams are not read as scales write kilos', async () => {
  editLine({ unit: 'g' });
  await retype('Quantidade', '1.250');
  await userEvent.click(button('Salvar'));
  expect(cart().lines).toMatchObject([{ quantity: 1250 }]);
});

test('each line starts afresh', async () => {
  const line = cart().addProduct(legging);
  const other = { ...line, key: 'other', unitPriceCents: 10_00 };
  const price = () => field('Preço unitário nesta venda');
  const { rerender } = render(<LineEditSheet line={line} onClose={closed} />);
  await retype('Preço unitário nesta venda', '90,00');
  rerender(<LineEditSheet line={other} onClose={closed} />);
  expect(price().value).toBe('10,00');
  rerender(<LineEditSheet line={line} onClose={closed} />);
  expect(price().value).toBe('100,00');
});

test.each([
  { text: '0,350', unit: 'un', quantity: 0.35 },
  { text: '12', unit: 'un', quantity: 12 },
  { text: '1.250', unit: 'un', quantity: 1250 },
  { text: '1.250', unit: 'g', quantity: 1250 },
  { text: '1.250', unit: 'kg', quantity: 1.25 },
  { text: '0,0004', unit: 'kg', quantity: null },
  { text: '0', unit: 'un', quantity: null },
  { text: 'dois', unit: 'un', quantity: null },
  { text: '7891234567895', unit: 'un', quantity: null },
])('a quick quantity of "$text" becomes $quantity $unit', async ({ text, unit, quantity }) => {
  render(<QuickQuantitySheet {...sheet} />);
  await userEvent.type(screen.getByRole('textbox'), text);
  await userEvent.click(button('Usar'));
  expect(closed).toHaveBeenCalledTimes(quantity === null ? 0 : 1);
  expect(cart().addProduct({ ...legging, unit })).toMatchObject({ quantity: quantity ?? 1 });
});

test('something without a registration takes its price and quantity, not a scanned code', async () => {
  cart().setQuickQuantity('2');
  render(<CustomItemSheet {...sheet} />);
  const price = screen.getByRole('textbox', { name: 'Valor' });
  vi.useFakeTimers({ toFake: ['performance'] });
  await userEvent.type(price, '78912345{Enter}');
  vi.useRealTimers();
  expect(cart().lines).toEqual([]);

  await userEvent.clear(price);
  await userEvent.type(price, '1990');
  await userEvent.click(button('Aumentar'));
  await userEvent.click(button('Adicionar R$ 59,70'));
  expect(cart().lines).toMatchObject([
    { name: 'Item avulso', unitPriceCents: 19_90, quantity: 3, productId: null },
  ]);
});

test('a new product joins the sale it was registered for, and no later one', async () => {
  let answer = (_reply: Response) => {};
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)));
  const created = vi.fn();
  const known = { name: '', categoryId: null };
  const product = { ...sheet, product: known, onCreated: created };
  const client = createQueryClient();
  const { rerender } = render(<QuickProductSheet {...product} />, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  });

  async function register() {
    const field = screen.getByRole('textbox', { name: /Nome/ });
    await userEvent.type(field, 'L');
    const button = screen.getByRole<HTMLButtonElement>('button', { name: /^Cadastrar/ });
    expect(button.matches('[aria-disabled=true]')).toBe(true);
    await userEvent.type(field, 'egging');
    await userEvent.click(button);
    expect(screen.getByText('Informe o preço de venda')).toBeDefined();
    await userEvent.type(screen.getByRole('textbox', { name: /Preço/ }), '1990');
    await userEvent.click(button);
  }
  const reply = () => act(async () => answer(Response.json(legging)));

  await register();
  rerender(<QuickProductSheet {...product} open={false} />);
  rerender(<QuickProductSheet {...product} />);
  await reply();
  expect(created).not.toHaveBeenCalled();

  await register();
  await reply();
  expect(created).toHaveBeenCalledExactlyOnceWith(legging);
  expect(closed).toHaveBeenCalledExactlyOnceWith(false);
});
