import { expect, test } from 'vitest';
import { mergeThreeWay, withUpserted } from './mergeThreeWay.ts';

const cash = { id: 'cash', fee: 0, account: 'A' };
const pix = { id: 'pix', fee: 0, account: 'A' };
const card = { id: 'card', fee: 5, account: 'A' };
const added = { id: 'added', fee: 2, account: 'A' };

test.each([
  {
    what: 'another field of the same record',
    mine: [cash, { ...pix, fee: 1 }],
    fresh: [cash, { ...pix, account: 'B' }],
    result: [cash, { ...pix, fee: 1, account: 'B' }],
  },
  {
    what: 'a record that the user has not touched',
    mine: [{ ...cash, fee: 1 }, pix],
    fresh: [cash, { ...pix, account: 'B' }],
    result: [
      { ...cash, fee: 1 },
      { ...pix, account: 'B' },
    ],
  },
  {
    what: 'a new record, beside one that the user adds',
    mine: [cash, pix, added],
    fresh: [cash, pix, card],
    result: [cash, pix, card, added],
  },
  {
    what: 'another order, while the user works in a record',
    mine: [cash, { ...pix, fee: 1 }],
    fresh: [pix, cash],
    result: [{ ...pix, fee: 1 }, cash],
  },
  {
    what: 'a record that is gone, while the user turns the order round',
    mine: [pix, cash],
    fresh: [cash, card],
    result: [cash, card],
  },
  {
    what: 'a change in what the user takes away',
    mine: [cash],
    fresh: [cash, { ...pix, account: 'B' }],
    result: [cash],
  },
  {
    what: 'a record that is gone, but in which the user works',
    mine: [cash, { ...pix, fee: 1 }],
    fresh: [cash],
    result: [cash, { ...pix, fee: 1 }],
  },
])('others bring $what', ({ mine, fresh, result }) => {
  const before = { methods: [cash, pix] };
  expect(mergeThreeWay({ methods: mine }, before, { methods: fresh })).toEqual({ methods: result });
});

test('of a record inside, only what the user changed stays', () => {
  const before = { key: 'a@loja.example', city: 'SANTOS' };
  const result = mergeThreeWay(
    { pix: { ...before, city: 'SAO PAULO' } },
    { pix: before },
    { pix: { ...before, key: 'b@loja.example' } },
  );
  expect(result).toEqual({ pix: { key: 'b@loja.example', city: 'SAO PAULO' } });
});

test('of a list of choices, only those that the user has changed stay', () => {
  const result = mergeThreeWay(
    { accepted: ['cash', 'pix', 'debit_card'] },
    { accepted: ['cash', 'pix', 'boleto'] },
    { accepted: ['pix', 'boleto', 'credit_card'] },
  );
  expect(result).toEqual({ accepted: ['pix', 'credit_card', 'debit_card'] });
});

test('a record that is edited apart keeps what somebody changes in it meanwhile', () => {
  const routed = { ...pix, account: 'B' };
  expect(withUpserted([cash, routed], { ...pix, fee: 3 }, pix)).toEqual([
    cash,
    { ...routed, fee: 3 },
  ]);
  expect(withUpserted([cash], pix, pix)).toEqual([cash, pix]);
});
