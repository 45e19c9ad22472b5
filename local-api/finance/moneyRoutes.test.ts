import { expect, test } from 'vitest';
import { openDatabase } from '../database/openDatabase.ts';
import { moneyRoutes, nameSettledSpans, rerouted, routeReader } from './moneyRoutes.ts';

const today = '2026-03-15';
const open = [
  { id: 'a', isActive: true },
  { id: 'b', isActive: true },
];
const withoutA = open.map((each) => ({ ...each, isActive: each.id !== 'a' }));
const allIn = (accountId: string | null) => ({ spans: [{ from: null, accountId }], before: null });

test('a new bank takes over from its first day, and the old one keeps what it received', () => {
  const moved = rerouted(allIn('a'), { id: 'b', openingDate: '2026-03-01' }, open, today);
  expect(moved.spans).toEqual([
    { from: null, accountId: 'a' },
    { from: '2026-03-01', accountId: 'b' },
  ]);

  // The screen saves the old account first, which leaves the method without any for a moment.
  const between = rerouted(allIn('a'), undefined, open, today);
  expect(between.spans).toEqual([{ from: null, accountId: null }]);
  expect(rerouted(between, { id: 'b', openingDate: '2026-03-01' }, open, today)).toEqual(moved);
});

test('money that never had an account is that of its first one, also from before its balance began', () => {
  for (const openingDate of [today, null]) {
    expect(rerouted(allIn(null), { id: 'a', openingDate }, open, today)).toEqual(allIn('a'));
  }
});

test('money that an older database left without an account is that of the next one', () => {
  const db = openDatabase('memory');
  const spans = [
    { from: null, accountId: 'settled' },
    { from: '2026-03-01', accountId: 'a' },
    { from: '2026-03-10', accountId: 'b' },
  ];
  moneyRoutes.put(db, { id: 'shop/pix', companyId: 'shop', route: 'pix', spans, before: null });
  nameSettledSpans(db);
  const accountOf = routeReader(db, 'shop');
  const days = ['2026-02-01', '2026-03-05', today];
  const accounts = days.map((landsOn) => accountOf({ route: 'pix', landsOn, keptIn: null }));
  expect(accounts).toEqual(['a', 'a', 'b']);
});

test('an archived account keeps its money, and only new money goes elsewhere', () => {
  const closed = rerouted(allIn('a'), undefined, withoutA, today);
  expect(closed.spans).toEqual([
    { from: null, accountId: 'a' },
    { from: '2026-03-15', accountId: null },
  ]);
  for (const openingDate of [null, '2026-01-01']) {
    expect(rerouted(closed, { id: 'b', openingDate }, withoutA, today).spans).toEqual([
      { from: null, accountId: 'a' },
      { from: '2026-03-15', accountId: 'b' },
    ]);
  }
});
