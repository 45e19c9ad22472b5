import { expect, test } from 'vitest';
import { formatStoreAddress } from './formatStoreAddress.ts';

const nothing = {
  street: null,
  number: null,
  complement: null,
  district: null,
  city: null,
  state: null,
};

test.each([
  {
    known: {
      street: 'Rua A',
      number: '10',
      complement: 'Loja 2',
      district: 'Centro',
      city: 'Campinas',
      state: 'SP',
    },
    text: 'Rua A, 10 - Loja 2, Centro, Campinas/SP',
  },
  { known: { number: ' ', city: 'Santos' }, text: 'Santos' },
  { known: {}, text: null },
])('$text', ({ known, text }) => {
  expect(formatStoreAddress({ ...nothing, ...known })).toBe(text);
});
