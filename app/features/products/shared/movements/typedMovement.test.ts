import { expect, test } from 'vitest';
import {
  balanceAfter,
  balanceBefore,
  movementPayload,
  newMovement,
  type ShownMovement,
  type StockMovementTarget,
  shownMovement,
  withKind,
  withVariant,
} from './typedMovement.ts';

const sizeP = { key: 'p', name: 'P', stock: 4 };
const sizeM = { key: 'm', name: 'M', stock: -2 };
const plain: StockMovementTarget = { name: 'Boné', stock: 12 };
const inSizes: StockMovementTarget = { name: 'Legging', stock: 2, variants: [sizeP, sizeM] };

test.each([
  { opened: 'an entry', target: plain, type: 'entry', starts: [null, 1] },
  { opened: 'a correction', target: plain, type: 'adjustment', starts: [null, 12] },
  { opened: 'a choice of variants', target: inSizes, type: 'adjustment', starts: [null, 0] },
  {
    opened: 'the only variant',
    target: { ...inSizes, variants: [sizeP] },
    type: 'adjustment',
    starts: ['p', 4],
  },
  {
    opened: 'a balance below 0',
    target: { ...inSizes, variantKey: 'm' },
    type: 'adjustment',
    starts: ['m', 0],
  },
] as const)('$opened starts from $starts', ({ target, type, starts }) => {
  const { variantKey, quantity } = shownMovement(newMovement(target, type), target);
  expect([variantKey, quantity]).toEqual(starts);
});

test('a change of kind keeps what still makes sense', () => {
  const typed = { ...newMovement(plain, 'entry'), quantity: 7, reason: 'Brinde' };
  const exit = withKind(typed, 'exit');
  const correction = withKind(exit, 'adjustment');
  const entry = withKind(correction, 'entry');
  const quantities = [exit, correction, entry].map((each) => shownMovement(each, plain).quantity);
  expect(quantities).toEqual([7, 12, 1]);
  expect(exit.reason).toBe('');
});

test('only a correction takes over the balance of the chosen variant', () => {
  const correction = withVariant(newMovement(inSizes, 'adjustment'), 'p');
  const exit = withVariant({ ...newMovement(inSizes, 'exit'), quantity: 3 }, 'p');
  const quantities = [correction, exit].map((each) => shownMovement(each, inSizes).quantity);
  expect(quantities).toEqual([4, 3]);
});

test('balances are exact, and unknown until a variant is chosen', () => {
  expect(balanceAfter(0.1, { type: 'entry', quantity: 0.2 })).toBe(0.3);
  expect(balanceAfter(1, { type: 'exit', quantity: 1.5 })).toBe(-0.5);
  const balances = [null, 'm', 'gone'].map((variantKey) => balanceBefore({ variantKey }, inSizes));
  expect(balances).toEqual([null, -2, null]);
});

const typed: ShownMovement = {
  type: 'exit',
  variantKey: null,
  quantity: 2,
  unitCostCents: null,
  reason: '',
};
test.each([
  { what: 'a loss', change: { reason: ' PERDA ou avaria ' }, sent: { type: 'loss' } },
  { what: 'a mere exit', change: { reason: 'Perda' }, sent: { type: 'exit', reason: 'Perda' } },
  { what: 'an empty reason', change: { reason: '  ' }, sent: { reason: null } },
  {
    what: 'a cost left from an entry',
    change: { unitCostCents: 900 },
    sent: { unitCostCents: null },
  },
  {
    what: 'an entry with its cost',
    change: { type: 'entry', unitCostCents: 900 },
    sent: { type: 'entry', unitCostCents: 900 },
  },
  {
    what: 'an entry at 0,00',
    change: { type: 'entry', unitCostCents: 0 },
    sent: { unitCostCents: null },
  },
] as const)('$what is sent as $sent', ({ change, sent }) => {
  expect(movementPayload({ ...typed, ...change }, plain)).toMatchObject(sent);
});
