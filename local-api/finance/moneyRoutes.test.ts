import { expect, test } from 'vitest';
import { rerouted, settled } from './moneyRoutes.ts';

const today = '2026-03-15';
const allIn = (accountId: string | null) => ({ spans: [{ from: null, accountId }], before: null });

test('a new bank takes over from its first day, and the old one keeps what it received', () => {
  const moved = rerouted(allIn('a'), { id: 'b', openingDate: '2026-03-01' }, [], today);
  expect(moved.spans).toEqual([
    { from: null, accountId: 'a' },
    { from: '2026-03-01', accountId: 'b' },
  ]);

  // The screen saves the old account first, which leaves the method without any for a moment.
  const between = rerouted(allIn('a'), undefined, [], today);
  expect(between.spans).toEqual([{ from: null, accountId: null }]);
  expect(rerouted(between, { id: 'b', openingDate: '2026-03-01' }, [], today)).toEqual(moved);
});

test('money that never had an account is part of the opening balance of its first one', () => {
  const { spans } = rerouted(allIn(null), { id: 'a', openingDate: today }, [], today);
  expect(spans).toEqual([
    { from: null, accountId: settled },
    { from: today, accountId: 'a' },
  ]);
  expect(rerouted(allIn(null), { id: 'a', openingDate: null }, [], today)).toEqual(allIn('a'));
});

test('an archived account keeps its money, and only new money goes elsewhere', () => {
  const closed = rerouted(allIn('a'), undefined, ['a'], today);
  expect(closed.spans).toEqual([
    { from: null, accountId: 'a' },
    { from: '2026-03-16', accountId: null },
  ]);
  for (const openingDate of [null, '2026-01-01']) {
    expect(rerouted(closed, { id: 'b', openingDate }, ['a'], today).spans).toEqual([
      { from: null, accountId: 'a' },
      { from: '2026-03-16', accountId: 'b' },
    ]);
  }
});
