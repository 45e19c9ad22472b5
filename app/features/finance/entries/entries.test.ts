// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { type FinanceEntry, maxEntriesAtOnce } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { parseEntryFilters } from '../shared/entryFilters.ts';
import { skippedText } from './batch/showBatchResult.ts';
import { countFilters, entryQuery, periodPhrase, widerPeriod } from './entryQuery.ts';
import { groupByDay } from './groupByDay.ts';
import { useSelection } from './useSelection.ts';

const entry = (id: string, more: Partial<FinanceEntry> = {}) =>
  ({ id, type: 'expense', status: 'pending', amountCents: 10_00, ...more }) as FinanceEntry;

test.each([
  ['', { from: '2025-03-01', to: '2025-03-31', dateField: 'due' }, 'em março de 2025'],
  ['situacao=vencidas&mes=2025-01', { status: 'overdue' }, 'em todos os meses'],
  ['situacao=hoje&de=2025-01-01', { status: 'due_today' }, 'hoje'],
  [
    'de=2025-01-01&ate=2025-02-10&data=pagamento&conta=sem&tipo=receita',
    {
      from: '2025-01-01',
      to: '2025-02-10',
      dateField: 'paid',
      accountId: 'none',
      type: 'income',
    },
    'de 01/01/2025 a 10/02/2025',
  ],
])('"%s" asks for what it says', (address, query, phrase) => {
  const filters = parseEntryFilters(new URLSearchParams(address), '2025-03');
  // Converted to JSON, as for the request, so that undefined values are left out.
  expect(JSON.parse(JSON.stringify(entryQuery(filters)))).toEqual(query);
  expect(periodPhrase(filters)).toBe(phrase);
});

test.each([
  ['q=luz', { from: '2024-03-10', to: '2025-03-31' }],
  ['q=luz&de=2024-03-10&ate=2025-03-31', undefined],
  ['q=luz&situacao=vencidas', undefined],
  ['mes=2025-01', undefined],
])('"%s" can be searched for in %o', (address, period) => {
  const filters = parseEntryFilters(new URLSearchParams(address), '2025-03');
  expect(widerPeriod(filters, '2025-03-10')).toEqual(period);
});

test('phones count what only their filter sheet shows', () => {
  const address = 'tipo=receita&data=pagamento&conta=sem&de=2025-01-01&q=luz&situacao=pagas';
  const filters = parseEntryFilters(new URLSearchParams(address), '2025-03');
  expect([countFilters(filters, false), countFilters(filters, true)]).toEqual([1, 4]);
});

test('entries lie under the day that the period is about, as the shop counts it', () => {
  const late = { paidAt: '2025-03-06T01:30:00Z', dueDate: '2025-03-01' };
  const entries = [
    entry('a', { ...late, status: 'paid' }),
    entry('b', { dueDate: '2025-03-05', type: 'income', amountCents: 25_00 }),
    entry('c', { dueDate: '2025-03-05', status: 'canceled' }),
    entry('d', { dueDate: '2025-03-01' }),
  ];
  const days = groupByDay(entries, 'paid', 'America/Sao_Paulo').map(
    ({ day, entries: ofDay, balanceCents }) => [
      day,
      ofDay.map(({ id }) => id).join(),
      balanceCents,
    ],
  );
  expect(days).toEqual([
    ['2025-03-05', 'a,b,c', 15_00],
    ['2025-03-01', 'd', -10_00],
  ]);
});

test('no more are marked than the server changes at once, and others begin unmarked', () => {
  const entries = Array.from({ length: 250 }, (_, index) => entry(`e${index}`));
  const { result, rerender } = renderHook(({ asked }) => useSelection(entries, asked), {
    initialProps: { asked: 'march' },
  });
  act(() => result.current.toggleAll());
  expect(result.current).toMatchObject({ isAll: true, selected: { length: maxEntriesAtOnce } });
  act(() => result.current.toggle(entry('e249')));
  expect(result.current.selected).toHaveLength(maxEntriesAtOnce);
  act(() => result.current.toggle(entry('e0')));
  act(() => result.current.toggle(entry('e249')));
  expect(result.current.selected.at(-1)?.id).toBe('e249');
  rerender({ asked: 'april' });
  expect(result.current).toMatchObject({ isOn: false, selected: [] });
  rerender({ asked: 'march' });
  expect(result.current).toMatchObject({ isOn: false, selected: [] });
});

test('what a batch left out is told by reason', () => {
  const reasons = ['Já está pago.', 'Conciliado.', 'Já está pago.'].map((reason) => ({ reason }));
  expect(skippedText(reasons)).toBe('2 ficaram de fora: Já está pago. 1 ficou de fora: Conciliado');
});
