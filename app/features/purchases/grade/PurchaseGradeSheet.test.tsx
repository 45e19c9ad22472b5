// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { Product } from '@torvi/contracts';
import { ConfirmProvider } from '@torvi/ui';
import type { ComponentProps } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { sampleLine } from '../shared/testing.ts';
import { PurchaseGradeSheet } from './PurchaseGradeSheet.tsx';
import { sampleProduct } from './testing.ts';

// Vitest hoists this mock above the imports, so the sheet already sees it when its module loads.
// With each permission granted, the cost field may show the last and the average cost in its hint.
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
// Unmounting keeps one test's fields out of the next test's queries, which would otherwise find
// duplicates. The stubbed `fetch` is put back as well.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const shirt = sampleProduct('Camisa', { Cor: ['Azul', 'Preto'], Tamanho: ['P', 'M'] });

/**
 * Renders the sheet with a `fetch` that answers each request with `product`, and a new
 * `QueryClient`, so nothing cached by an earlier test is reused. `props` come last and can
 * override the defaults. The returned function reads the latest confirmed lines as pairs of
 * variant name and quantity, or undefined as long as nothing has been confirmed.
 */
async function open(product: Product, props: Partial<ComponentProps<typeof PurchaseGradeSheet>>) {
  vi.stubGlobal('fetch', async () => Response.json(product));
  const onConfirm = vi.fn<(lines: PurchaseDraftLine[]) => void>();
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ConfirmProvider>
        <PurchaseGradeSheet
          productId={product.id}
          open
          onOpenChange={() => {}}
          lines={[]}
          onConfirm={onConfirm}
          {...props}
        />
      </ConfirmProvider>
    </QueryClientProvider>,
  );
  // The product header shows one of these two texts as soon as the product has loaded. The fields
  // don't exist before that, so a test that typed earlier would fail.
  await screen.findByText(/Estoque atual|Sem controle/);
  return () =>
    onConfirm.mock.lastCall?.[0].map(({ variantName, quantity }) => [variantName, quantity]);
}

const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const press = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }));

test('pieces are typed by colour and size, and the button says what they cost', async () => {
  const bought = await open({ ...shirt, lastCostCents: 30_50 }, {});
  expect(
    screen.getByRole('button', { name: 'Digite as quantidades' }).matches('[aria-disabled=true]'),
  ).toBe(true);
  // The user types slowly: fast keystrokes followed by Enter would be treated as a barcode scan.
  const fingers = userEvent.setup({ delay: 60 });
  // The field stops at five digits, so the sixth is dropped. Enter then moves on to the next size,
  // which is why the 3 lands in "Azul / M". The total is 5 × 30,50 = 152,50.
  await fingers.type(field('Camisa Azul / P'), '123456');
  expect(field('Camisa Azul / P').value).toBe('12345');
  await fingers.clear(field('Camisa Azul / P'));
  await fingers.type(field('Camisa Azul / P'), '2{Enter}3');
  expect(field('Camisa Azul / M').value).toBe('3');
  await press(/^Adicionar 5 peças · R\$\s152,50$/);
  expect(bought()).toEqual([
    ['Azul / P', 2],
    ['Azul / M', 3],
  ]);
});

test('variants that cost differently keep their own costs until one is typed for all', async () => {
  const coffee = sampleProduct('Café', { Peso: ['250 g', '1 kg'] }, { lastCostCents: 10_00 });
  const [bag, sack] = coffee.variants.map((each, at) => ({
    ...each,
    costCents: [10_00, 40_00][at] ?? 0,
  }));
  if (!bag || !sack) throw new Error('A variant is missing');
  await open(
    { ...coffee, variants: [bag, sack] },
    { lines: [sampleLine({ variantId: '250 g', quantity: 1, unitCostCents: 11_00 })] },
  );
  // The line in the purchase keeps its 11,00 although the variant now costs 10,00, and the other
  // variant uses its own cost: 1 × 11,00 + 2 × 40,00 = 91,00. A typed 20,00 then replaces both: 3
  // × 20,00 = 60,00.
  await userEvent.type(field('Café 1 kg'), '2');
  expect(screen.getByRole('button', { name: /^Atualizar 3 peças · R\$\s91,00$/ })).toBeTruthy();
  await userEvent.type(field('Custo por peça'), '2000');
  await press(/^Atualizar 3 peças · R\$\s60,00$/);
});

test('one quantity fills what is on sale; what was bought before can still be typed', async () => {
  // Only the two "Preto" variants stay active. "Azul / M" still gets a field because the purchase
  // has 4 of it, whereas "Azul / P" gets none: `getByText` below would fail on a second inactive
  // mark.
  const variants = shirt.variants.map((variant, at) => ({ ...variant, isActive: at > 1 }));
  const bought = await open(
    { ...shirt, variants },
    { lines: [sampleLine({ variantId: 'Azul / M', quantity: 4, unitCostCents: 0 })] },
  );
  expect(screen.getByText('Variação inativa')).toBeTruthy();
  expect(field('Camisa Azul / M').value).toBe('4');
  // Filling puts 1 into both active variants and drops the 4 typed for the inactive one. The
  // button name is matched in full, so it also proves that a value of zero isn't shown.
  await press('Preencher');
  await press('Atualizar 2 peças');
  expect(bought()).toEqual([
    ['Preto / P', 1],
    ['Preto / M', 1],
  ]);
});

test('pieces without a size are spread as the invoice says, and do not leave unasked', async () => {
  const invoiced = { quantity: 12, unitCostCents: 30_00, note: 'GRADE: P/6 M/6' };
  const bought = await open(shirt, { lines: [sampleLine(invoiced)] });
  expect(screen.getByText('Na nota: 12 peças · GRADE: P/6 M/6')).toBeTruthy();
  expect(
    screen.getByRole('button', { name: 'Distribua as 12 peças' }).matches('[aria-disabled=true]'),
  ).toBe(true);

  // 6 of 12 pieces are placed, so confirming opens a question first, and cancelling it must leave
  // `onConfirm` uncalled. Once the other 6 are typed nothing is missing, and the sheet confirms
  // directly with 12 × 30,00 = 360,00.
  await userEvent.type(field('Camisa Azul / P'), '6');
  expect(screen.getByText('Faltam 6 de 12')).toBeTruthy();
  await press(/^Atualizar 6 peças/);
  expect(await screen.findByText('Ficar com 6 das 12 peças da nota?')).toBeTruthy();
  expect(bought()).toBeUndefined();
  await press('Cancelar');

  await userEvent.type(field('Camisa Azul / M'), '6');
  await press(/^Atualizar 12 peças · R\$\s360,00$/);
  expect(bought()).toEqual([
    ['Azul / P', 6],
    ['Azul / M', 6],
  ]);
});

test('boxes are spread as however many pieces they hold', async () => {
  // Nobody knows how many pieces a box holds, so no number is demanded and no question is asked.
  // The line's whole value, 2 × 120,00 = 240,00, goes to the single piece typed.
  const boxes = sampleLine({ quantity: 2, unit: 'cx', unitCostCents: 120_00 });
  const bought = await open(shirt, { lines: [boxes] });
  expect(screen.getByText(/^Na nota: 2 cx/)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Digite as quantidades' })).toBeTruthy();
  await userEvent.type(field('Camisa Azul / P'), '1');
  await press(/^Atualizar 1 peça · R\$\s240,00$/);
  expect(bought()).toEqual([['Azul / P', 1]]);
});

test('what has arrived stays, and only the rest is foretold and typed', async () => {
  const stocked = { ...shirt, manageStock: true, stock: 12 };
  const arrived = { quantity: 10, receivedQty: 6, unitCostCents: 30_00 };
  const bought = await open(stocked, { lines: [sampleLine(arrived)] });
  // 6 of the 10 pieces are in stock already, so only 4 are still to come: 12 + 4 = 16. The
  // received 6 stay on a line without a variant.
  await userEvent.type(field('Camisa Azul / P'), '4');
  expect(screen.getByText('Ao receber, o estoque vai de 12 para 16 peças.')).toBeTruthy();
  await press(/^Atualizar 4 peças/);
  expect(bought()).toEqual([
    [null, 6],
    ['Azul / P', 4],
  ]);
  // Removes the first sheet, because `getByText` would fail if both showed the same sentence.
  cleanup();

  await open(stocked, { lines: [sampleLine({ ...arrived, variantId: 'Azul / P' })] });
  expect(screen.getByText('Ao receber, o estoque vai de 12 para 16 peças.')).toBeTruthy();
});

test('a product without variants has one quantity, by weight if need be', async () => {
  // Without options the quantity is stored without a variant, hence the null name. The unit "kg"
  // allows decimals.
  const cloth = sampleProduct('Tecido', {}, { unit: 'kg', manageStock: false });
  const bought = await open(cloth, {});
  await userEvent.type(field('Quantidade comprada'), '1,5');
  await press('Adicionar 1,5 kg');
  expect(bought()).toEqual([[null, 1.5]]);
});

test('goods that are bought by length take decimals in each colour', async () => {
  const frame = sampleProduct('Moldura', { Cor: ['Azul', 'Preto'] }, { unit: 'm' });
  const bought = await open(frame, {});
  await userEvent.type(field('Moldura Azul'), '37,5');
  await press(/^Adicionar 37,5/);
  expect(bought()).toEqual([['Azul', 37.5]]);
});
