import { expect, test } from 'vitest';
import { formatStoreAddress, isStoreAddress } from './address.ts';

const nothing = {
  street: null,
  number: null,
  complement: null,
  district: null,
  city: null,
  state: null,
};
const shop = {
  street: 'Rua A',
  number: '10',
  complement: 'Loja 2',
  district: 'Centro',
  city: 'Campinas',
  state: 'SP',
};

test.each([
  { known: shop, text: 'Rua A, 10 - Loja 2, Centro, Campinas/SP' },
  { known: { number: ' ', city: 'Santos' }, text: 'Santos' },
  { known: {}, text: null },
])('$text', ({ known, text }) => {
  expect(formatStoreAddress({ ...nothing, ...known })).toBe(text);
});

test.each([
  { text: 'Rua A, 10 - Loja 2, Centro, Campinas/SP', isOwn: true },
  { text: 'RUA A 10, loja 2 - centro', isOwn: true },
  { text: 'Rua A, 10, no portão azul', isOwn: false },
  { text: 'Rua A, 100 - Centro', isOwn: false },
  { text: 'Centro, Campinas/SP', isOwn: false },
  { text: '', isOwn: false },
])("'$text' is the store's own address: $isOwn", ({ text, isOwn }) => {
  expect(isStoreAddress(text, shop)).toBe(isOwn);
});
