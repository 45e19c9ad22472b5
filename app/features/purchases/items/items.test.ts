/*
 * Checks the rules that a purchase line follows between the invoice and the stock.
 * `purchaseLineIssue` says what the user still has to decide, and may offer an answer whose
 * changes go back into `changeLines`. `changeLines` and `linkLine` change units and quantities,
 * and the tests check that the money survives this. `compactGrade` then arranges the lines of a
 * product with variants as a table. Amounts are in whole cents, written so that `225_64` reads as
 * R$ 225,64.
 */
import { purchaseLineTotalCents } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { linkLine } from '../grade/catalogLink.ts';
import { onePieceAnswer, purchaseLineIssue } from '../shared/lineIssue.ts';
import { sampleLine } from '../shared/testing.ts';
import { gridCellKey } from '../shared/variantGrid.ts';
import { changeLines } from './changeLines.ts';
import { compactGrade, splitVariantName } from './compactGrade.ts';

const shirt = { productId: 'shirt', productHasVariants: true, productUnit: 'un' };

// The rows also fix the order of the questions: with both the variant and the unit open, the
// variant is asked first. A product without a known unit (`productUnit: null`) raises no question
// about units, because there is nothing to compare `cx` with.
test.each([
  [{}, 'Sem vínculo com o cadastro. Vincule para receber no estoque.'],
  [{ ...shirt, unit: 'cx' }, 'Escolha a variação.'],
  [
    { ...shirt, variantId: 'm', unit: 'cx' },
    'Quantas unidades vêm em cada CX? Escolha a unidade UN e digite a quantidade total.',
  ],
  [{ ...shirt, variantId: 'm', unit: 'cx', productUnit: null }, undefined],
  [{ ...shirt, variantId: 'm' }, undefined],
])('a line with %j needs attention: %s', (line, text) => {
  expect(purchaseLineIssue(sampleLine(line))?.text).toBe(text);
});

// The answer is offered only for a unit that can be counted and a whole quantity. 4 `jg` can be 4
// pieces, but 12.48 `pc` can't, although `pc` is a unit of pieces.
test.each([
  [{ unit: 'jg', quantity: 4 }, '1 JG é 1 un.'],
  [{ unit: 'kg', quantity: 12 }, undefined],
  [{ unit: 'm2', quantity: 12 }, undefined],
  [{ unit: 'pc', quantity: 12.48 }, undefined],
])('%j of what is sold by the piece can be one each: %s', (bought, text) => {
  const line = sampleLine({ ...shirt, variantId: 'm', ...bought });
  expect(purchaseLineIssue(line)?.answer?.text).toBe(text);
});

// The quantity, 12, is whole, so it is the unit alone that rules out the answer here.
test.each(['cm2', 'mlh', 'milh', 'milhar', 'cto', 'grosa', 'duz', 'lts'])(
  'one %s is never one piece',
  (unit) => {
    expect(onePieceAnswer({ quantity: 12, unit }, 'un')).toBeNull();
  },
);

test('the amount of the invoice goes with its quantity and cost, not with anything else', () => {
  // 3 × 333 is 999, but the invoice says 1000. The cent of difference shows whether the amount was
  // kept or calculated again.
  const lines = [sampleLine({ key: 'a', quantity: 3, unitCostCents: 333, grossCents: 1000 })];
  const grossAfter = (changes: object) => changeLines(lines, ['a'], changes)[0]?.grossCents;
  // The changes contain a quantity, but it is the same 3 as before. The amount is dropped only if
  // the value really differs, not because the field is present.
  expect(grossAfter({ discountCents: 5, unit: 'cx', quantity: 3 })).toBe(1000);
  expect(grossAfter({ quantity: 4 })).toBeNull();
  expect(grossAfter({ unitCostCents: 334 })).toBeNull();
  // A key that matches no line changes nothing and doesn't throw.
  expect(changeLines(lines, ['gone'], { quantity: 4 })).toEqual(lines);

  // One new cost for two of three lines: `p` already costs 500 and keeps its 501, `m` goes from
  // 600 to 500 and loses its 601, and `belt` isn't among the keys, so it stays as it was.
  const [same, other, belt] = changeLines(
    [
      sampleLine({ key: 'p', unitCostCents: 500, grossCents: 501 }),
      sampleLine({ key: 'm', unitCostCents: 600, grossCents: 601 }),
      sampleLine({ key: 'belt', unitCostCents: 600, grossCents: 601 }),
    ],
    ['p', 'm'],
    { unitCostCents: 500 },
  );
  expect(same).toMatchObject({ unitCostCents: 500, grossCents: 501 });
  expect(other).toMatchObject({ unitCostCents: 500, grossCents: null });
  expect(belt).toMatchObject({ unitCostCents: 600, grossCents: 601 });
});

const roll = { key: 'a', quantity: 1, unit: 'rl', unitCostCents: 225_64, grossCents: 225_64 };
/**
 * `measures` holds only the roll, so nothing tells how many metres it has.
 */
const metres = { productId: 'hose', productUnit: 'm', measures: [{ quantity: 1, unit: 'rl' }] };

test('a roll has no metres until they are typed, and costs the same then', () => {
  // The quantity becomes 0 instead of staying 1, because 1 roll must not turn into 1 metre
  // unnoticed. The issue stays open until a quantity is typed.
  const inMetres = changeLines([sampleLine({ ...roll, ...metres })], ['a'], { unit: 'm' });
  expect(inMetres).toMatchObject([{ unit: 'm', quantity: 0 }]);
  expect(inMetres.map((line) => purchaseLineIssue(line)?.badge)).toEqual(['Unidade diferente']);
  // The user types "50": the quantity is 5 first, and then 50.
  const typed = [5, 50].reduce(
    (lines, quantity) => changeLines(lines, ['a'], { quantity }),
    inMetres,
  );
  // 22564 / 50 is 451.28, so the unit cost is rounded to 451, and 50 × 451 gives only 22550. The
  // total therefore has to stay in `grossCents`. It must also survive the step with quantity 5,
  // where 22564 / 5 isn't a whole number either.
  expect(typed).toMatchObject([{ quantity: 50, unitCostCents: 4_51, grossCents: 225_64 }]);
  expect(typed.map(purchaseLineIssue)).toEqual([null]);
});

// The invoice gives the same number, 3, in both units. For `cx` and `ct` that isn't accepted as a
// count of pieces, so the quantity becomes 0 and the issue stays; for `sc` it is accepted. A
// quantity that differs from the invoice, such as 36, was typed by the user and is kept.
test.each([
  { from: 'cx', quantity: 0, badge: 'Unidade diferente' },
  { from: 'sc', quantity: 3, badge: undefined },
  { from: 'ct', quantity: 0, badge: 'Unidade diferente' },
  { from: 'cx', typed: 36, quantity: 36, badge: undefined },
])(
  '3 $from, typed as $typed, are $quantity pieces once their unit is',
  ({ from, typed = 3, ...expected }) => {
    const measures = [from, 'un'].map((unit) => ({ quantity: 3, unit }));
    const line = sampleLine({ productId: 'screw', productUnit: 'un', quantity: typed, unit: from });
    const [changed = line] = changeLines([{ ...line, measures }], [line.key], { unit: 'un' });
    // `toEqual` treats a missing property like `undefined`, so a row with `badge: undefined`
    // expects a line without an issue.
    expect({ quantity: changed.quantity, badge: purchaseLineIssue(changed)?.badge }).toEqual(
      expected,
    );
  },
);

test('one press says that a set is sold as one piece, for the same money', () => {
  const set = { productId: 'pads', productUnit: 'un', unit: 'jg', quantity: 3 };
  const line = sampleLine({ ...set, unitCostCents: 333, grossCents: 1000 });
  // The result must be the same if the user has already changed the unit to pieces, which sets the quantity to 0.
  const boxes = { ...line, unit: 'cx', measures: [{ quantity: 3, unit: 'cx' }] };
  // The second line reaches the loop with quantity 0, so its answer can take the 3 only from
  // `measures`.
  for (const open of [line, ...changeLines([boxes], [line.key], { unit: 'un' })]) {
    // Without an answer the changes are empty, and the next check fails with a readable difference
    // instead of an exception.
    const changes = purchaseLineIssue(open)?.answer?.changes ?? {};
    expect(changes).toEqual({ quantity: 3, unit: 'un' });
    const [answered = line] = changeLines([open], [line.key], changes);
    expect(answered).toMatchObject({ quantity: 3, unit: 'un', grossCents: 1000 });
    expect(purchaseLineIssue(answered)).toBeNull();
  }
  // The same set offers no such answer if the product is sold by weight.
  expect(purchaseLineIssue({ ...line, productUnit: 'kg' })?.answer).toBeUndefined();
});

const link = {
  ...{ productId: 'feed', productName: 'Ração', productCode: null, thumbUrl: null },
  ...{ productHasVariants: false, variantId: null, variantName: null, variantSku: null },
};

// Each line starts as 4 × 150_00 = 600_00. If the invoice also measures it as 60 kg, it becomes 60
// × 10_00. A `par` becomes `un` one to one. A `sc` without a measure in kg keeps its unit and
// quantity, so the question stays open.
test.each([
  {
    line: { unit: 'sc', measures: [{ quantity: 60, unit: 'kg' }] },
    unit: 'kg',
    becomes: [[60, 'kg', 10_00]],
  },
  { line: { unit: 'par' }, unit: 'un', becomes: [[4, 'un', 150_00]] },
  { line: { unit: 'sc' }, unit: 'kg', becomes: [[4, 'sc', 150_00]] },
  // Received pieces stay in a line of their own.
  {
    line: { productId: 'other', receivedQty: 3 },
    unit: 'un',
    becomes: [
      [3, 'un', 150_00],
      [1, 'un', 150_00],
    ],
  },
])('4 of $line.unit, linked to a product in $unit, become $becomes', ({ line, unit, becomes }) => {
  const lines = linkLine(sampleLine({ quantity: 4, unitCostCents: 150_00, ...line }), {
    ...link,
    productUnit: unit,
  });
  expect(lines.map((each) => [each.quantity, each.unit, each.unitCostCents])).toEqual(becomes);
  // The linked line comes last. In the case with received pieces, the 3 received ones come first
  // and only the remaining 1 gets the new product, with nothing received yet.
  expect(lines.at(-1)).toMatchObject({ productId: 'feed', receivedQty: 0 });
  // Linking never changes the money, whether the line is converted (60 × 10_00) or split (450_00 +
  // 150_00).
  expect(lines.reduce((sum, each) => sum + purchaseLineTotalCents(each), 0)).toBe(600_00);
});

// The size becomes the column wherever it stands in the name, and the other parts stay together as
// the row. If no part is a size, as in "Slim / Azul", the last part is the column. A single part
// has an empty row.
test.each([
  ['Azul / M', 'Azul', 'M'],
  ['38 / Preto / Slim', 'Preto / Slim', '38'],
  ['Slim / Azul', 'Slim', 'Azul'],
  ['Único', '', 'Único'],
  [null, '', 'Sem variação'],
])('%s stands in the row "%s", column "%s"', (name, row, col) => {
  expect(splitVariantName(name)).toEqual({ row, col });
});

test('the table has sizes in their order, and adds up lines of one variant', () => {
  // The name also serves as the id, so the two lines "Azul / P" are the same variant.
  const line = (variantName: string | null, quantity: number, receivedQty = 0) =>
    sampleLine({ ...shirt, variantId: variantName, variantName, quantity, receivedQty });
  const grade = compactGrade([
    line(null, 1),
    line('Preto / GG', 2),
    line('Azul / P', 3, 1),
    line('Azul / P', 4, 2),
    line('Azul / 40', 5),
    line('Azul / 38', 5),
  ]);
  // Rows keep the order in which the lines first name them. Columns are sorted: 40 is added before
  // 38 but stands after it, letters come before numbers, and the column without a variant is last.
  expect(grade.rows).toEqual(['', 'Preto', 'Azul']);
  expect(grade.cols).toEqual(['P', 'GG', '38', '40', 'Sem variação']);
  // Both lines are added up: 3 + 4 bought, 1 + 2 received.
  expect(grade.cells.get(gridCellKey('Azul', 'P'))).toEqual({
    quantity: 7,
    receivedQty: 3,
    issue: null,
  });
  expect(grade.cells.get(gridCellKey('', 'Sem variação'))?.issue?.badge).toBe('Falta a variação');
});
