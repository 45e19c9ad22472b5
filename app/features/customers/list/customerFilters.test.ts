import { expect, test } from 'vitest';
import { isFound, readCustomerFilters, registerPath } from './customerFilters.ts';

test.each([
  { address: '', filter: 'all', sort: 'name' },
  { address: 'filtro=debtors', filter: 'debtors', sort: 'balance_asc' },
  { address: 'filtro=debtors&ordem=recent', filter: 'debtors', sort: 'recent' },
  { address: 'filtro=constructor&ordem=x', filter: 'all', sort: 'name' },
])('"$address" lists $filter by $sort', ({ address, ...shown }) => {
  expect(readCustomerFilters(new URLSearchParams(address))).toEqual(shown);
});

test('a birthday is found by name or by any way to write its number', () => {
  const ana = {
    id: '1',
    name: 'Ana',
    phone: '5511987654321',
    birthDay: 3,
    isToday: false,
    age: 30,
  };
  const found = ['an', '98765-43', '(11) 9', 'bia', '000'].filter((text) => isFound(ana, text));
  expect(found).toEqual(['an', '98765-43', '(11) 9']);
});

test('what found nobody starts the new record', () => {
  expect(registerPath('(11) 98765-4321')).toContain('?nome=');
  expect(registerPath('11 98765-4321')).toBe('/clientes/novo?telefone=11%2098765-4321');
  expect(registerPath('Ana & Bia')).toBe('/clientes/novo?nome=Ana%20%26%20Bia');
});
