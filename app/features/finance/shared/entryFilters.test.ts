import { expect, test } from 'vitest';
import { parseEntryFilters, writeEntryFilters } from './entryFilters.ts';
import { checkTargetRoute, entriesLink } from './links.ts';

const month = '2025-03';
const read = (query: string) => parseEntryFilters(new URLSearchParams(query), month);
const rewrite = (query: string) =>
  String(writeEntryFilters(read(query), month, new URLSearchParams(query)));

test('a bare address shows all entries of this month by due date', () => {
  expect(read('')).toEqual({
    type: 'all',
    situation: 'todas',
    accountId: '',
    categoryId: '',
    supplierId: '',
    dreGroup: '',
    dateField: 'due',
    month,
    from: '',
    to: '',
    q: '',
  });
});

test.each([
  ['what an older link asked for', 'status=overdue&pagina=2', 'situacao=vencidas'],
  ['a situation that nobody knows', 'situacao=perdidas', ''],
  ['a type in the words of the server', 'tipo=income', 'tipo=receita'],
  ['entries without an account', 'conta=sem&categoria=none', 'conta=nenhuma&categoria=nenhuma'],
  ['lines of the income statement, known ones', 'linha=cogs', 'linha=cogs'],
  ['an unknown line', 'linha=foo', ''],
  [
    'a range that ends before it begins',
    'de=2025-03-10&ate=2025-03-01',
    'de=2025-03-10&ate=2025-03-10',
  ],
  ['a last day alone', 'ate=2025-03-10', ''],
  ['a month that does not exist', 'mes=2025-13', ''],
  ['the current month', 'mes=2025-03', ''],
  ['another month', 'mes=2025-02&data=pagamento', 'data=pagamento&mes=2025-02'],
  [
    'a range of days in place of a month',
    'mes=2025-02&de=2025-01-01&ate=2025-01-31',
    'de=2025-01-01&ate=2025-01-31',
  ],
  [
    'what opens an entry or the form',
    'lancamento=7&novo=receita&q=luz',
    'novo=receita&lancamento=7&q=luz',
  ],
])('the address keeps %s', (_case, query, rewritten) => {
  expect(rewrite(query)).toBe(rewritten);
});

test('links lead to what they speak of', () => {
  const entries = '/financas/lancamentos';
  expect(entriesLink()).toBe(entries);
  expect(entriesLink({ type: 'expense', situation: 'vencidas' })).toBe(
    `${entries}?tipo=despesa&situacao=vencidas`,
  );
  expect(entriesLink({ from: '2025-03-01' })).toBe(`${entries}?de=2025-03-01&ate=2025-03-01`);

  const march = { from: '2025-03-01', to: '2025-03-31' };
  expect(checkTargetRoute({ screen: 'orders', params: march })).toBe(
    '/historico?periodo=custom&de=2025-03-01&ate=2025-03-31&situacao=completed',
  );
  expect(
    checkTargetRoute({ screen: 'entries', params: { categoryId: 'none', situation: 'pagas' } }),
  ).toBe(`${entries}?categoria=nenhuma`);
  expect(checkTargetRoute({ screen: 'something new' })).toBe('/financas');
});
