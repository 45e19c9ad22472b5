/*
 * Checks how coupon codes are cleaned, suggested and numbered, and how a coupon is put into words.
 * The functions are called directly with fixed input; only the random endings of suggestions are
 * matched by pattern or type.
 */
import { expect, test } from 'vitest';
import { sanitizeCouponCode, suggestCouponCodes, uniqueCouponCode } from './couponCode.ts';
import { couponBadge, couponDateLine, couponSummary } from './couponTexts.ts';

// In the last case, `VERAO_` takes 6 characters and leaves room for 24 of the 30 nines, which
// makes 30.
test.each([
  { typed: 'bem vinda 10!', kept: 'BEMVINDA10' },
  { typed: 'ação', kept: 'ACAO' },
  { typed: `verão_${'9'.repeat(30)}`, kept: `VERAO_${'9'.repeat(24)}` },
])('of "$typed" the code keeps $kept', ({ typed, kept }) => {
  expect(sanitizeCouponCode(typed)).toBe(kept);
});

// `A` is shorter than 3 letters, so `FLOR` wins; `PERFUMARIA` is longer than 8 and is cut to 6. In
// the last case `A5` is too short and three words are taken, so only `VOLTE5` remains and two
// random codes fill up the list.
test.each([
  {
    of: 'a percentage',
    type: 'percent' as const,
    value: 15,
    names: ['Ótica Central'],
    codes: ['OTICA15', 'BEMVINDA15', 'VOLTE15'],
  },
  {
    of: 'an amount, under the legal name when the other is no good word',
    type: 'fixed' as const,
    value: 20_00,
    names: ['A & B', 'Flor Comércio Ltda'],
    codes: ['FLOR20', 'GANHE20', 'DESCONTO20'],
  },
  {
    of: 'free shipping, for a store with a long name',
    type: 'free_shipping' as const,
    value: 0,
    names: [null, 'Perfumaria'],
    codes: ['FRETEGRATIS', 'PERFUMFRETE', 'ENTREGAGRATIS'],
  },
  {
    of: 'a store of one letter, without what is taken',
    type: 'percent' as const,
    value: 5,
    names: ['A'],
    taken: ['BEMVINDA5', 'PROMO5', 'QUERO5'],
    codes: ['VOLTE5', expect.stringMatching(/^A[A-Z0-9]{4}$/), expect.any(String)],
  },
])('codes are suggested for $of', ({ type, value, names, taken = [], codes }) => {
  expect(suggestCouponCodes(type, value, names, taken)).toEqual(codes);
});

test('a code that is taken gets a number, and stays short enough', () => {
  // Cutting keeps 3 places for the longest ending, `-99`: 27 letters remain, and `-2` makes 29.
  const long = 'X'.repeat(30);
  expect(uniqueCouponCode('VOLTE20', ['VOLTE20', 'VOLTE20-2'])).toBe('VOLTE20-3');
  expect(uniqueCouponCode(long, [long])).toBe(`${'X'.repeat(27)}-2`);
});

test('a coupon is told in one line', () => {
  const offer = {
    discountType: 'percent' as const,
    discountValue: 10,
    scope: 'categories' as const,
    minOrderCents: 150_00,
    firstPurchaseOnly: true,
  };
  expect(couponSummary(offer)).toBe(
    '10% de desconto em categorias selecionadas em compras acima de R$ 150 na primeira compra',
  );
  expect(couponBadge({ discountType: 'fixed', discountValue: 12_50 })).toBe('R$ 12,50 OFF');
});

test.each([
  { status: 'scheduled' as const, line: 'Começa em 01/03/2027' },
  { status: 'active' as const, line: 'Até 31/03/2027' },
  { status: 'expired' as const, line: 'Encerrado em 31/03/2027' },
  { status: 'scheduled' as const, startsAt: null, line: 'Até 31/03/2027' },
  { status: 'active' as const, endsAt: null, line: undefined },
])('a store one hour behind reads "$line" of its days', ({ line, ...coupon }) => {
  // Manaus is four hours behind UTC, so these are the first second of 1 March and the last of 31
  // March there. Read in UTC, the end would fall on 1 April.
  const days = { startsAt: '2027-03-01T04:00:00.000Z', endsAt: '2027-04-01T03:59:59.000Z' };
  // The case is spread last so that its null replaces the default date.
  expect(couponDateLine({ ...days, ...coupon }, 'America/Manaus')).toBe(line);
});
