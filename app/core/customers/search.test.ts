import { expect, test } from 'vitest';
import { hasTypedWords, isFound, isFoundOffline, startFromSearch } from './search.ts';

test('a customer is found by name or by any way to write her number', () => {
  const ana = { name: 'Ana Conceição', phone: '5511987654321' };
  const found = ['an', 'conceicao', '98765-43', '(11) 9', 'bia', '000'].filter((text) =>
    isFound(ana, text),
  );
  expect(found).toEqual(['an', 'conceicao', '98765-43', '(11) 9']);
});

test.each([
  { search: 'davila ana', isHers: true },
  { search: 'ana.davila@loja', isHers: true },
  { search: '529.982', isHers: true },
  { search: '011 98765-4321', isHers: true },
  { search: '(11) 8765-4321', isHers: true },
  { search: '98765 ana', isHers: true },
  { search: 'anna conseição', isHers: true },
  { search: 'ana lima', isHers: false },
  { search: '98765-4322', isHers: false },
  { search: '(11) 7654-321', isHers: false },
  { search: '?', isHers: false },
  { search: '🙂', isHers: false },
  { search: '(  )  -  ', isHers: false },
])('offline, "$search" finds the customer: $isHers', ({ search, isHers }) => {
  const ana = {
    name: 'Ana Conceição D’Ávila',
    email: 'ana.davila@loja.example',
    phone: '5511987654321',
    document: '52998224725',
  };
  expect(isFoundOffline(ana, search)).toBe(isHers);
});

test.each([
  { search: 'rosimeire alves', isHers: false },
  { search: 'alves', isHers: false },
  { search: 'rosi gonçalves', isHers: false },
  { search: 'Rosimeire  goncal', isHers: true },
  { search: 'gonçalves rosi', isHers: true },
  { search: '(11) 98765-4321', isHers: true },
  { search: 'rosi@loja.example', isHers: true },
  { search: '98765 alves', isHers: false },
])('the words of "$search" are in the name: $isHers', ({ search, isHers }) => {
  expect(hasTypedWords('Rosimeire Gonçalves', search)).toBe(isHers);
});

test.each([
  { search: '(21) 98888-7777', start: { phone: '(21) 98888-7777' } },
  { search: '+5511987654321', start: { phone: '+5511987654321' } },
  { search: 'Ana & Bia', start: { name: 'Ana & Bia' } },
  { search: '123.456.789-09', start: { name: '123.456.789-09' } },
])('whoever was searched for as "$search" starts with $start', ({ search, start }) => {
  expect(startFromSearch(search)).toEqual({ name: '', phone: '', ...start });
});
