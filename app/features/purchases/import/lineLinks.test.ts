/*
 * Tests how links between invoice lines and products are derived, judged and saved, using five
 * lines that each stand for one case. The links are built once at the top, and the tests spread
 * them into changed copies, so the shared data stays as it is and the tests don't depend on their
 * order.
 */
import type { NfeImportResult, Purchase, PurchaseItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { sampleItem } from '../shared/testing.ts';
import { hasNewLinks, type LineLink, lineState, linesToSave, linksOf } from './lineLinks.ts';

const trousers = { productId: 'trousers', productName: 'Calça', productUnit: 'un' };
/**
 * `more` is spread last, so a case can override the unit or the variant fields.
 */
const linked = (id: string, more: Partial<PurchaseItem> = {}): PurchaseItem => ({
  ...sampleItem,
  ...trousers,
  id,
  ...more,
});

/**
 * The order matters: a test reads `boxed` as index 3, and the expected lists follow it.
 */
const items = [
  linked('plain'),
  linked('sized', { productHasVariants: true, variantId: 'm', variantName: 'M' }),
  linked('unsized', { productHasVariants: true }),
  linked('boxed', { unit: 'cx' }),
  { ...sampleItem, id: 'unknown' },
];
const purchase = { id: 'purchase', installments: [], items } as Partial<Purchase> as Purchase;
const lines = items.map(({ id, unit }) => ({ itemId: id, unit }));
const links = linksOf({ purchase, lines } as Partial<NfeImportResult> as NfeImportResult);
const linkOf = (id: string) => links[id] as LineLink;

test('a line is linked once its product, variant and unit are clear', () => {
  expect(lines.map((line) => [line.itemId, lineState(linkOf(line.itemId), line)])).toEqual([
    ['plain', 'linked'],
    ['sized', 'linked'],
    ['unsized', 'pending'],
    ['boxed', 'pending'],
    ['unknown', 'pending'],
  ]);
  // `later` is tested first. Without that, the missing goods would give "pending".
  expect(lineState({ goods: null, changed: true, later: true }, { unit: 'un' })).toBe('later');
});

test('what the supplier counts is one piece each, once the user says so', () => {
  const boxed = { ...linkOf('boxed'), isOnePiece: true };
  // `changed` is still false here: the confirmation alone counts as a decision.
  expect(hasNewLinks({ boxed })).toBe(true);
  const saved = linesToSave(purchase, { ...links, boxed });
  expect(saved.map(({ unit }) => unit)).toEqual(['un', 'un', 'un', 'un', 'un']);
  // The unit goes from cx to un, but the number stays the same.
  expect(saved[3]).toMatchObject({ productId: 'trousers', quantity: items[3]?.quantity });
});

test('only links that were changed are sent, together with the lines as they are', () => {
  expect(hasNewLinks(links)).toBe(false);
  const changed = {
    ...links,
    sized: { goods: null, changed: true, later: true },
    unknown: { ...linkOf('sized'), changed: true },
  };
  expect(hasNewLinks(changed)).toBe(true);
  // Another user has linked one of the other lines in the meantime.
  const fresh = {
    ...purchase,
    items: items.map((item) => (item.id === 'plain' ? { ...item, productId: 'skirt' } : item)),
  };
  // `plain` takes the skirt from the fresh purchase, because its own link is undecided. `sized`
  // loses product and variant, and `unknown` gets both from the copied link.
  expect(
    linesToSave(fresh, changed).map(({ id, productId, variantId }) => [id, productId, variantId]),
  ).toEqual([
    ['plain', 'skirt', null],
    ['sized', null, null],
    ['unsized', 'trousers', null],
    ['boxed', 'trousers', null],
    ['unknown', 'trousers', 'm'],
  ]);
});
