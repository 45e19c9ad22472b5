import { expect, test } from 'vitest';
import { isFound, startFromSearch } from './search.ts';

test('a customer is found by name or by any way to write her number', () => {
  const ana = { name: 'Ana Conceição', phone: '5511987654321' };
  const found = ['an', 'conceicao', '98765-43', '(11) 9', 'bia', '000'].filter((text) =>
    isFound(ana, text),
  );
  expect(found).toEqual(['an', 'conceicao', '98765-43', '(11) 9']);
});

test.each([
  { search: '(21) 98888-7777', start: { phone: '(21) 98888-7777' } },
  { search: '+5511987654321', start: { phone: '+5511987654321' } },
  { search: 'Ana & Bia', start: { name: 'Ana & Bia' } },
  { search: '123.456.789-09', start: { name: '123.456.789-09' } },
])('whoever was searched for as "$search" starts with $start', ({ search, start }) => {
  expect(startFromSearch(search)).toEqual({ name: '', phone: '', ...start });
});
