// @vitest-environment happy-dom
import {
  act,
  cleanup,
  fireEvent,
  render,
  renderHook,
  screen,
  waitFor,
} from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { PosProduct } from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useCartStore } from '../cart/useCartStore.ts';
import { inOptions, legging } from '../testing/counter.ts';
import { PosVariantPicker } from './PosVariantPicker.tsx';
import { useVariantRequests } from './useVariantRequests.ts';

/**
 * `vi.mock` is moved above the imports, so the object its factory uses must be hoisted as well.
 * `useMe` hands out this same object, so a test can change the setting in place.
 */
const sales = vi.hoisted(() => ({ allowNegativeStock: false }));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { settings: { sales } } }),
}));

const onAdd = vi.fn();
/**
 * Leaves out the product and the picture element, which the tests don't compare.
 */
const added = () => onAdd.mock.calls.map(([, variantId, quantity]) => [variantId, quantity]);
/**
 * A string must equal the whole accessible name, including the stock, as in "M, 1 em estoque". A
 * pattern such as /^M/ can match just its start.
 */
const chip = (name: string | RegExp) => screen.getByRole('radio', { name });
const chosen = () =>
  screen.queryAllByRole('radio', { checked: true }).map((each) => each.getAttribute('aria-label'));

// Typing and scanning are told apart by the time between keys. Fake time makes that independent of the computer's
// speed.
vi.useFakeTimers({ toFake: ['performance'] });

// The settings object and the cart store live as long as the module, so a change made by one test
// would reach the next.
beforeEach(() => {
  sales.allowNegativeStock = false;
  useCartStore.getState().clear();
});
afterEach(() => {
  cleanup();
  // `added` reads every recorded call, so calls left from an earlier test would show up in its
  // result.
  vi.clearAllMocks();
});

/** Opens the picker for a product with these options. `stocks` has the stock of each variant by its name. */
function pick(optionNames: string[], stocks: Record<string, number>, unit = 'un') {
  const product = { ...legging, unit, manageStock: true, ...inOptions(optionNames, stocks) };
  render(<PosVariantPicker request={{ product }} onOpenChange={() => {}} onAdd={onAdd} />);
}

/** Presses keys at the speed of a person typing. */
async function press(...keys: string[]) {
  for (const key of keys) {
    // Without this step the fake clock would stand still between keys, and typing would look like
    // a barcode reader.
    vi.advanceTimersByTime(80);
    await userEvent.keyboard(`{${key}}`);
  }
}

test('a colour and a size lead to a variant, and a choice that does not go with it is taken back', async () => {
  // There is no white M, so the colour and the size can contradict each other.
  pick(['Cor', 'Tamanho'], { 'Preto / P': 3, 'Preto / M': 2, 'Branco / P': 1 });
  expect(screen.getByText('Escolha a cor e o tamanho.')).toBeDefined();
  const add = screen.getByRole<HTMLButtonElement>('button', { name: 'Escolha a cor' });
  // The button is marked with `aria-disabled`, so it can still be pressed, and `add` then
  // announces what is missing.
  expect(add.matches('[aria-disabled=true]')).toBe(true);

  await userEvent.click(chip('Branco'));
  expect(chip(/^M/).matches(':disabled')).toBe(true);
  expect(add.textContent).toBe('Escolha o tamanho');
  // Typing a size that doesn't go with white keeps the new size and drops the colour, so only M
  // remains chosen.
  await press('m');
  await waitFor(() => expect(chosen()).toEqual(['M, 2 em estoque']));

  await userEvent.click(chip('Preto'));
  await userEvent.click(screen.getByRole('button', { name: 'Aumentar' }));
  // Two pieces at R$ 100,00 make R$ 200,00. The label and the amount are separate elements, hence
  // no space between them.
  expect(add.textContent).toBe('Adicionar 2R$ 200,00');
  await userEvent.click(add);
  expect(added()).toEqual([['Preto / M', 2]]);
});

test('the last variant that can be sold is chosen from the start', () => {
  // Only one of the three has stock, so it is chosen without a click. The slash in its name is
  // shown as a dot.
  pick([], { Kit: 0, 'Kit / Azul': 4, Avulso: 0 });
  expect(chosen()).toEqual(['Kit · Azul, 4 em estoque']);
});

test('a size below zero takes nothing away from the others', async () => {
  // A plain sum of -1, 1 and 0 would be 0. The expected total is 1, so negative stock counts as
  // nothing.
  pick(['Cor', 'Tamanho'], { 'Preto / P': -1, 'Preto / M': 1, 'Branco / P': 0 });
  expect(screen.getByText('1 em estoque no total')).toBeDefined();
  await userEvent.click(chip('Preto'));
  await userEvent.click(chip('M, 1 em estoque'));
  await userEvent.click(screen.getByRole('button', { name: /^Adicionar/ }));
  expect(added()).toEqual([['Preto / M', 1]]);
});

test('more than there is can be added, with a word of warning', async () => {
  // Stands for a quantity entered before the picker opens. 5 exceeds the stock of 2, yet `add`
  // checks only that the choice is complete and the quantity is above zero.
  useCartStore.getState().setQuickQuantity('5');
  pick(['Tamanho'], { P: 2 });
  expect(screen.getByText('Só tem 2 em estoque. Ajuste a quantidade.')).toBeDefined();
  await userEvent.click(screen.getByRole('button', { name: /^Adicionar 5/ }));
  expect(added()).toEqual([['P', 5]]);
});

test('a weight that was typed before is the one that is added', async () => {
  // The comma is the decimal sign, so this becomes 0.35. The single flavour needs no click.
  useCartStore.getState().setQuickQuantity('0,35');
  pick(['Sabor'], { Morango: 9 }, 'kg');
  await userEvent.click(screen.getByRole('button', { name: /^Adicionar/ }));
  expect(added()).toEqual([['Morango', 0.35]]);
});

test('of what is weighed nobody is sold a whole kilo unasked', async () => {
  pick(['Sabor'], { Morango: 9, Uva: 0.3 }, 'kg');
  await userEvent.click(chip(/^Uva/));
  const field = screen.getByRole('textbox', { name: 'Quanto?' });
  expect(document.activeElement).toBe(field);
  expect(
    screen.getByRole('button', { name: 'Digite quanto' }).matches('[aria-disabled=true]'),
  ).toBe(true);
  // The quantity is still zero here, so `add` refuses and Enter has no effect.
  await press('Enter');
  // The field expects kilos, so "250g" is invalid and must not be added as 250 kg.
  await press('2', '5', '0', 'g', 'Enter');
  expect(
    screen.getByRole('button', { name: 'Digite quanto' }).matches('[aria-disabled=true]'),
  ).toBe(true);
  expect(added()).toEqual([]);

  await userEvent.clear(field);
  // 0,5 kg is more than the 0,3 in stock, which brings the notice, but it can still be added, at
  // half of R$ 100,00.
  await press('0', ',', '5');
  expect(screen.getByText('Só tem 0,3 kg em estoque. Ajuste a quantidade.')).toBeDefined();
  expect(screen.getByRole('button', { name: /^Adicionar/ }).textContent).toBe(
    'Adicionar 0,5 kgR$ 50,00',
  );
  await press('Enter');
  expect(added()).toEqual([['Uva', 0.5]]);
});

test('typed sizes are chosen and Enter adds them, but a barcode reader does neither', async () => {
  // G is also the start of GG, so two quick presses must end at GG and not stop at G.
  pick(['Tamanho'], { P: 9, G: 9, GG: 9 });
  await press('g', 'g');
  await waitFor(() => expect(chosen()).toEqual(['GG, 9 em estoque']));

  // A pause separates the scan from the letters typed before it.
  vi.advanceTimersByTime(800);
  // These keys arrive with no fake time between them, as from a reader. They include P, a valid
  // size, and end with Enter, so treating them as typing would change the choice or add something.
  for (const key of ['P', 'Shift', 'A', '1', 'Enter']) fireEvent.keyDown(document.body, { key });
  // Only `performance` is faked, so this is a real wait. It gives a delayed choice the time to
  // show up before the checks.
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(chosen()).toEqual(['GG, 9 em estoque']);
  expect(added()).toEqual([]);

  await press('Enter');
  expect(added()).toEqual([['GG', 1]]);
});

test('a product that is read again does not start afresh, and another one waits for its turn', async () => {
  const top = { ...legging, id: 'top' };
  const { result } = renderHook(() => useVariantRequests());
  const read = (product: PosProduct) => act(() => result.current.ask(product));
  read(legging);
  const { request } = result.current;
  read(legging);
  read(top);
  read(top);
  // `toBe` compares identity: reading the same product again must keep the very same request
  // object, or the open picker would start over.
  expect(result.current.request).toBe(request);

  act(() => result.current.closeRequest());
  await waitFor(() => expect(result.current.request?.product).toBe(top));
  act(() => result.current.closeRequest());
  // `top` was read twice but is asked for once, so nothing is left after it closes.
  expect(result.current.request).toBeUndefined();
  // Once its request is closed, a product can be asked for again.
  read(legging);
  expect(result.current.request?.product).toBe(legging);
});
