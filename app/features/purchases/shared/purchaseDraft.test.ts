import { goodsLabel } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  computeDraftTotals,
  draftFingerprint,
  draftFromPrefill,
  draftToPayload,
  emptyPurchaseDraft,
  goodsIn,
  groupLinesByProduct,
  type PrefillLine,
} from './purchaseDraft.ts';
import { sampleLine } from './testing.ts';

const suggested: PrefillLine = {
  productId: 'tenis',
  variantId: 'tenis-38',
  productName: 'Tênis',
  variantName: '38',
  thumbUrl: null,
  sku: 'TN-38',
  quantity: 4,
  unitCostCents: null,
};

test('a purchase begins with what another screen hands over, in the unit of the product', () => {
  const draft = draftFromPrefill({
    supplierId: 'vila',
    lines: [
      { ...suggested, unit: 'par' },
      { ...suggested, quantity: 0 },
    ],
  });
  expect(draft).toMatchObject({ supplierId: 'vila', supplierName: null });
  expect(draft.lines).toHaveLength(1);
  expect(draftToPayload(draft).items).toEqual([
    {
      productId: 'tenis',
      variantId: 'tenis-38',
      description: 'Tênis 38',
      supplierCode: null,
      barcode: null,
      unit: 'par',
      quantity: 4,
      unitCostCents: 0,
      discountCents: 0,
      grossCents: null,
    },
  ]);
});

test('what cannot be sent as it stands is brought into shape', () => {
  const lines = [
    sampleLine({ variantId: 'solta', description: ' ', unit: '', quantity: 1.23456 }),
    sampleLine({ quantity: 3, unitCostCents: 3333, grossCents: 10_000 }),
    sampleLine({ quantity: 2, unitCostCents: 3333, grossCents: 10_000 }),
  ];
  const { items } = draftToPayload({ ...emptyPurchaseDraft(), lines });
  expect(items[0]).toMatchObject({
    id: 'item',
    variantId: null,
    description: 'Item',
    unit: 'un',
    quantity: 1.235,
  });
  expect(items.map(({ grossCents }) => grossCents)).toEqual([null, 10_000, null]);
});

test('the discount of a line is sent with it', () => {
  const lines = [sampleLine({ discountCents: 2_50 }), sampleLine()];
  const { items } = draftToPayload({ ...emptyPurchaseDraft(), lines });
  expect(items.map(({ discountCents }) => discountCents)).toEqual([2_50, 0]);
});

test('spaces and dots make no difference between two drafts, an amount does', () => {
  const draft = { ...emptyPurchaseDraft(), notes: 'Ligar antes', invoiceKey: '3526' };
  const typed = { ...draft, notes: ' Ligar antes ', invoiceKey: '35.26' };
  expect(draftFingerprint(typed)).toBe(draftFingerprint(draft));
  const changed = { ...typed, freightCents: 1 };
  expect(draftFingerprint(changed)).not.toBe(draftFingerprint(draft));
});

test('the totals of a draft are those that the invoice will have', () => {
  const lines = [
    sampleLine({ quantity: 2, unitCostCents: 500 }),
    sampleLine({ quantity: 3, unitCostCents: 1000 }),
  ];
  const costs = { freightCents: 500, discountCents: 100 };
  const { totals, landed, goods } = computeDraftTotals({
    ...emptyPurchaseDraft(),
    ...costs,
    lines,
  });
  expect(totals).toMatchObject({ itemsTotalCents: 4000, totalCents: 4400 });
  expect(landed.map(({ landedUnitCostCents }) => landedUnitCostCents)).toEqual([550, 1100]);
  expect(goods).toEqual([{ quantity: 5, unit: 'un' }]);
  // Nobody has entered yet how many pieces a box contains.
  const boxes = sampleLine({ quantity: 2, unit: 'cx' });
  expect(computeDraftTotals({ ...emptyPurchaseDraft(), lines: [...lines, boxes] }).goods).toEqual(
    [],
  );
});

test('kilos are not added to pieces', () => {
  const sugar = sampleLine({ quantity: 2, unit: 'kg' });
  const lines = [sampleLine({ quantity: 20 }), sugar, sampleLine({ quantity: 4 })];
  expect(goodsLabel(goodsIn(lines))).toBe('24 peças e 2 kg');
  expect(goodsLabel(goodsIn([sugar]))).toBe('2 kg');
});

test('variants of a product stand together, everything else by itself', () => {
  const shirt = { productId: 'camiseta', productName: 'Camiseta', productHasVariants: true };
  const lines = [
    sampleLine({ key: 'a', ...shirt }),
    sampleLine({ key: 'b' }),
    sampleLine({ key: 'c', ...shirt }),
  ];
  const groups = groupLinesByProduct(lines);
  expect(groups.map(({ key, title }) => [key, title])).toEqual([
    ['p:camiseta', 'Camiseta'],
    ['l:b', 'CAMISETA BASICA'],
  ]);
  expect(groups[0]?.lines.map(({ index }) => index)).toEqual([0, 2]);
});
