// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { ConfirmProvider } from '@torvi/ui';
import { useState } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { newFormVariant, type ProductFormVariant } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import { VariantsSection, type VariantsSectionProps } from './VariantsSection.tsx';

const size = { key: 'size', name: 'Tamanho', values: ['P', 'M'] };
const color = { key: 'color', name: 'Cor', values: ['Azul', 'Preto'] };
/**
 * Defaults for a product that isn't saved yet. Amounts are in cents, so 89_90 is 89.90. A test's
 * own props are spread later and win.
 */
const product = {
  initialStock: 0,
  basePriceCents: 89_90,
  baseCostCents: 40_00,
  productId: undefined,
  productCode: 'LEG',
  productName: 'Legging',
  manageStock: true,
  unit: 'un',
  readOnly: false,
  canViewCost: true,
};
/**
 * The joined values double as the id, so `saved('P', 'Azul')` is found under "P / Azul" in a
 * `serverStock` map.
 */
const saved = (...values: string[]): ProductFormVariant => ({
  ...newFormVariant(values),
  id: joinVariantValues(values),
});

/**
 * The grid as last rendered, kept outside React so that tests can check the data and not just the
 * screen.
 */
let shown: Pick<VariantsSectionProps, 'options' | 'variants'>;
const submit = vi.fn();

/**
 * Plays the part of the product form. It holds options and variants in one state because the
 * section reports both in one call, and it spreads `grid` after `props` so that edits replace the
 * initial values.
 */
function Form(props: Partial<VariantsSectionProps>) {
  const [grid, setGrid] = useState({
    options: props.options ?? [],
    variants: props.variants ?? [],
  });
  shown = grid;
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        // Counts submissions, which lets a test prove that a key press didn't send the form.
        submit();
      }}
    >
      <VariantsSection
        {...product}
        {...props}
        {...grid}
        onChange={(options, variants) => setGrid({ options, variants })}
      />
      <button type="submit">Salvar</button>
    </form>
  );
}

/**
 * The stub gives the same answer to every media query: true leads to the table, false to the list.
 * It has to be in place before `render`, because the layout is chosen while rendering.
 */
function open(props: Partial<VariantsSectionProps> = {}, { isDesktop = true } = {}) {
  vi.stubGlobal('matchMedia', () => ({
    matches: isDesktop,
    addEventListener: () => {},
    removeEventListener: () => {},
  }));
  // Each call gets a new query client, so that no test sees templates cached by an earlier one.
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter>
        <ConfirmProvider>
          <Form {...props} />
        </ConfirmProvider>
      </MemoryRouter>
    </QueryClientProvider>,
  );
  return userEvent.setup();
}

const button = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  // "azul" is in lower case on purpose: `color` has "Azul", so a merge must ignore case to avoid a
  // duplicate.
  const templates = [{ id: '1', name: 'Cores básicas', values: ['azul', 'Rosa'] }];
  vi.stubGlobal('fetch', async () => Response.json(templates));
  submit.mockClear();
});
afterEach(() => {
  // Unmounts while the stubs are still there, so that no component meets the real globals.
  cleanup();
  vi.unstubAllGlobals();
});

test('a size run typed by keyboard becomes the grid, and the first row has the stock there was', async () => {
  const user = open({ initialStock: 12 });
  await user.click(button('Adicionar'));
  await user.click(button('Tamanho'));
  // The keyboard types into whatever has the focus, so the test waits until the new values field
  // has it.
  await waitFor(() =>
    expect(document.activeElement).toBe(screen.getByLabelText('Adicionar valor de Tamanho')),
  );
  // The comma ends the first value and Enter the second, which makes two rows. The 12 pieces go to
  // P alone, so the total stays 12.
  await user.keyboard('P,M{Enter}');
  expect(shown.variants.map(({ values, stock }) => [...values, stock])).toEqual([
    ['P', 12],
    ['M', 0],
  ]);
});

test('a template of an option that is there adds what it lacks', async () => {
  const user = open({ options: [size, color] });
  await user.click(button('Adicionar'));
  // A string has to match the whole name, so the template "Cores básicas" doesn't count as "Cor".
  expect(screen.queryByRole('button', { name: 'Cor' })).toBeNull();
  await user.click(await screen.findByRole('button', { name: /Cores básicas/ }));
  // "azul" is already there as "Azul", so only "Rosa" is added, at the end.
  expect(shown.options.map(({ values }) => values)).toEqual([
    ['P', 'M'],
    ['Azul', 'Preto', 'Rosa'],
  ]);
});

test('a barcode reader fills its column and never sends the form', async () => {
  const user = open({ options: [size], variants: [newFormVariant(['P']), newFormVariant(['M'])] });
  await user.click(screen.getByLabelText('Código de barras de P'));
  // With a stopped clock, there is no time between the keys, so they count as a barcode reader even on a busy machine.
  vi.useFakeTimers({ toFake: ['performance'] });
  // Registered here so that the real clock comes back even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  // Enter moves down one row, so the first code lands in P and the second in M.
  await user.keyboard('7891{Enter}7892{Enter}');
  // A second scan in the same field replaces the first.
  await user.keyboard('{ArrowUp}7893{Enter}');
  expect(shown.variants.map(({ barcode }) => barcode)).toEqual(['7893', '7892']);
  expect(submit).not.toHaveBeenCalled();
});

test('combinations with pieces in stock go only after a yes', async () => {
  const variants = [saved('P', 'Azul'), saved('P', 'Preto'), saved('M', 'Azul')];
  // "M / Azul" has no entry. Removing P affects the two combinations with 4 and 2 pieces, hence
  // the 2 in the question.
  const serverStock = new Map([
    ['P / Azul', 4],
    ['P / Preto', 2],
  ]);
  const user = open({ options: [size, color], variants, serverStock });
  const removeP = () => user.click(button('Remover P'));

  await removeP();
  const question = await screen.findByRole('alertdialog', { name: 'Remover 2 variações?' });
  await user.click(within(question).getByRole('button', { name: 'Cancelar' }));
  // `toBe` compares identity: after "Cancelar", the array is still the very one passed in.
  expect(shown.variants).toBe(variants);

  await removeP();
  await user.click(await screen.findByRole('button', { name: 'Remover' }));
  // The grid is rebuilt from M and both colors. "M / Preto" wasn't among the variants, so it comes
  // in new and has no id.
  await waitFor(() => expect(shown.variants.map(({ id }) => id)).toEqual(['M / Azul', undefined]));
});

test('the balance of a saved combination is moved, not typed', async () => {
  const onAdjustStock = vi.fn();
  const variants = [saved('P'), { ...newFormVariant(['M']), stock: 3 }];
  const user = open({
    options: [size],
    variants,
    serverStock: new Map([['P', 4]]),
    onAdjustStock,
  });
  // The total mixes both kinds of stock: 4 saved pieces of P plus 3 typed for M.
  expect(
    screen.getByRole('heading', { name: 'Grade · 2 combinações (7 un no total)' }),
  ).toBeTruthy();
  await user.click(button('Estoque de P: 4 un'));
  expect(onAdjustStock).toHaveBeenCalledWith('P');
  // M has no id, so its stock is still a field that can be typed in.
  expect(screen.getByLabelText<HTMLInputElement>('Estoque de M').value).toBe('3');
});

test('on a phone a combination opens into a sheet, where an empty price means the usual one', async () => {
  const variants = [{ ...newFormVariant(['P']), priceCents: 99_90 }];
  const user = open({ options: [size], variants }, { isDesktop: false });
  // A pattern, because the name of the row's button also contains its price and stock.
  await user.click(screen.getByRole('button', { name: /^P/ }));
  const sheet = await screen.findByRole('dialog', { name: 'P' });
  await user.clear(within(sheet).getByLabelText('Preço'));
  await user.click(within(sheet).getByRole('switch', { name: 'Disponível para venda' }));
  // Both edits have to survive: the switch must build on the variant whose price was just cleared.
  expect(shown.variants[0]).toMatchObject({ priceCents: null, isActive: false });
});

test('who may only look changes nothing', () => {
  // With an empty map, the saved P has a balance of 0, so it shows the button and not a field.
  open({ readOnly: true, options: [size], variants: [saved('P')], serverStock: new Map() });
  // "Salvar" gives null because it is named by its text and has no `aria-label`.
  const names = screen.getAllByRole('button').map((each) => each.getAttribute('aria-label'));
  // Only two buttons are left: the stock, which is disabled, and "Salvar", which belongs to the test's own form.
  expect(names).toEqual(['Estoque de P: 0 un', null]);
  for (const field of screen.getAllByRole('textbox'))
    expect(field).toHaveProperty('disabled', true);
  expect(button('Estoque de P: 0 un')).toHaveProperty('disabled', true);
});
