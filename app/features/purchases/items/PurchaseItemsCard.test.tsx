// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { computeDraftTotals, emptyPurchaseDraft } from '../shared/purchaseDraft.ts';
import { sampleLine } from '../shared/testing.ts';
import { PurchaseItemsCard } from './PurchaseItemsCard.tsx';

/**
 * Card assigns both variables on each render, so that tests can read the current draft and change
 * it from outside.
 */
let lines: PurchaseDraftLine[] = [];
let setLines: (lines: PurchaseDraftLine[]) => void;

// This observer never calls back, so a test can't wait for an element to scroll into view.
beforeEach(() => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});
afterEach(() => {
  // Unmounts while the stubs are still in place, in case cleanup code of a component uses them.
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Plays the parent of the card: it owns the lines, recalculates their landed costs on each render
 * and takes changes back through setLines.
 */
function Card({ initial, editable }: { initial: PurchaseDraftLine[]; editable: boolean }) {
  [lines, setLines] = useState(initial);
  const { landed } = computeDraftTotals({ ...emptyPurchaseDraft(), lines });
  return (
    <PurchaseItemsCard
      lines={lines}
      landed={landed}
      editable={editable}
      showReceived={false}
      onChange={setLines}
      onAddProduct={() => {}}
      onEditGrade={() => {}}
    />
  );
}

function open(initial: PurchaseDraftLine[], { isDesktop = true, editable = true } = {}) {
  // Gives the same answer to every media query. It has to be in place before the first render.
  vi.stubGlobal('matchMedia', () => ({
    matches: isDesktop,
    addEventListener() {},
    removeEventListener() {},
  }));
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Card initial={initial} editable={editable} />
    </QueryClientProvider>,
  );
}

/**
 * The shared productId puts the shirts into one group, while the variant name doubles as the key
 * that tells their lines apart.
 */
const shirt = (variantName: string, changes = {}) =>
  sampleLine({
    key: variantName,
    productId: 'shirt',
    productName: 'Camisa',
    productHasVariants: true,
    variantId: variantName,
    variantName,
    ...changes,
  });
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const press = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }));

test('a quantity takes decimals where the unit does, and keeps the last one when emptied', async () => {
  open([
    sampleLine({ key: 'cap', description: 'BONE' }),
    sampleLine({ key: 'cloth', description: 'MALHA', unit: 'kg' }),
  ]);
  // Both fields get the same text: the line in kg ends at 1.5, the other one, which takes no
  // decimals, at 2.
  for (const name of ['BONE', 'MALHA']) {
    await userEvent.clear(field(`Quantidade de ${name}`));
    await userEvent.type(field(`Quantidade de ${name}`), '1,5');
  }
  expect(lines.map(({ quantity }) => quantity)).toEqual([2, 1.5]);
  // The draft keeps the 2 while the field is empty, and the field shows it again after losing
  // focus.
  await userEvent.clear(field('Quantidade de BONE'));
  await userEvent.tab();
  expect(field('Quantidade de BONE').value).toBe('2');
});

test('a product has one cost for all its variants while they cost the same', async () => {
  open([shirt('P', { grossCents: 1000 }), shirt('M', { unitCostCents: 2000 })]);
  expect(screen.getByText('Custos diferentes por variação')).toBeTruthy();
  await press(/^Linha por linha/);
  await userEvent.clear(field('Custo de M'));
  // M now costs 1000 like P, so a single field for the product replaces the text about different
  // costs.
  await userEvent.type(field('Custo de M'), '1000');
  // Each keystroke gives both variants the same cost, so this field stays in place until the
  // amount is complete.
  await userEvent.type(field('Custo por peça de Camisa'), '10000');
  expect(lines.map(({ unitCostCents }) => unitCostCents)).toEqual([10_000, 10_000]);

  // This menu removes all lines of the product, which leaves the purchase empty.
  await press('Ações de Camisa');
  await userEvent.click(await screen.findByRole('menuitem', { name: 'Tirar o produto da compra' }));
  expect(screen.getByText('Nenhum item ainda')).toBeTruthy();
});

test('the sheet of a line stays with it while others come and go', async () => {
  const [cap, belt] = ['BONE', 'CINTO'].map((name) => sampleLine({ key: name, description: name }));
  if (!cap || !belt) throw new Error('A line is missing');
  open([cap, belt], { isDesktop: false });
  await press(/CINTO/);
  const sheet = within(await screen.findByRole('dialog'));
  // Swaps the lines while the sheet is open. If the card remembered a position instead of a key,
  // the discount would end up on BONE.
  setLines([belt, cap]);
  await userEvent.type(sheet.getByRole('textbox', { name: 'Desconto da linha' }), '150');
  expect(lines.map(({ key, discountCents }) => [key, discountCents])).toEqual([
    ['CINTO', 150],
    ['BONE', 0],
  ]);
  await userEvent.click(sheet.getByRole('button', { name: 'Tirar da compra' }));
  expect(lines.map(({ key }) => key)).toEqual(['BONE']);
});

test('what may not be changed can still be read', async () => {
  open([sampleLine({ description: 'BONE' })], { isDesktop: false, editable: false });
  await press(/BONE/);
  const sheet = within(await screen.findByRole('dialog'));
  // The fieldset has the role "group". Disabling it locks the fields inside, while their values
  // stay visible.
  expect(sheet.getByRole('group')).toHaveProperty('disabled', true);
  expect(sheet.queryByRole('button', { name: /Vincular|Tirar/ })).toBeNull();
});
