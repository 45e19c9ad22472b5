import { expect, test } from 'vitest';
import { countLabel, formatQuantity, roundQty } from './quantities.ts';
import {
  greeting,
  initialsOf,
  normalizeSearch,
  slugify,
  storeNameWithNoun,
  titleCaseIfAllCaps,
  truncate,
  withFinalPeriod,
} from './text.ts';

test.each([
  ['CAMISETA BÁSICA P', 'Camiseta Básica P'],
  ['CALÇA DA MARCA X 38', 'Calça da Marca X 38'],
  ['KIT GG/XGG', 'Kit GG/XGG'],
  ['DE VOLTA', 'De Volta'],
  ['E AGORA', 'E Agora'],
  ['Camiseta Azul', 'Camiseta Azul'],
  ['A', 'A'],
  ['42 / 44', '42 / 44'],
])('%s becomes %s', (typed, shown) => {
  expect(titleCaseIfAllCaps(typed)).toBe(shown);
});

test.each([
  ['Casa das Flores', 'CF'],
  ['loja', 'LO'],
  ['Ana (filha)', 'AF'],
  ['  ', '?'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});

test.each([
  ['Eduardo Vaz', 'Olá, Eduardo!'],
  ['Dona Maria Reis', 'Olá, Dona Maria!'],
  ['D. Cida', 'Olá, D. Cida!'],
  ['Drª Paula Lima', 'Olá, Drª Paula!'],
  ['Sr. Dr. João', 'Olá, Sr. Dr. João!'],
  ['Seuda Alves', 'Olá, Seuda!'],
  ['Dona', 'Olá, Dona!'],
  [' ', 'Olá!'],
  [null, 'Olá!'],
])('%s is greeted with "%s"', (name, greeted) => {
  expect(greeting(name)).toBe(greeted);
});

test.each([
  ['Ateliê Azul', 'na loja Ateliê Azul'],
  ['A Portuguesa', 'na loja A Portuguesa'],
  ['Lojão do Zé', 'na loja Lojão do Zé'],
  ['Loja da Ana', 'na Loja da Ana'],
  ['Lojinha', 'na Lojinha'],
  ['Lojas Silva', 'na Lojas Silva'],
  ['A Loja da Ana', 'na Loja da Ana'],
  ['Minha Loja', 'na Minha Loja'],
  ['A Nossa Super Loja', 'na Nossa Super Loja'],
  ['Bazar e Loja do Zé', 'na loja Bazar e Loja do Zé'],
])('what is bought at %s is bought %s', (name, where) => {
  expect(`na ${storeNameWithNoun(name)}`).toBe(where);
});

test('searches ignore accents, case and extra spaces', () => {
  expect(normalizeSearch('  Calça   LEGGING ')).toBe('calca legging');
});

test('addresses made from names are short and clean', () => {
  expect(slugify('Moda & Cia!')).toBe('moda-cia');
  expect(slugify('--')).toBe('');
  expect(slugify('a'.repeat(60))).toHaveLength(48);
  expect(slugify(`${'a'.repeat(47)} b`)).toBe('a'.repeat(47));
});

test('a text is cut to its limit, ellipsis included', () => {
  expect(truncate('legging', 7)).toBe('legging');
  expect(truncate('legging', 6)).toBe('leggi…');
});

test('a count takes the singular only for exactly one', () => {
  const pieces = [1, 0, 1.5, 1250].map((count) => countLabel(count, 'peça', 'peças'));
  expect(pieces).toEqual(['1 peça', '0 peças', '1,5 peças', '1.250 peças']);
});

test('quantities have at most 3 decimals and name any unit but "un"', () => {
  expect(roundQty(0.1 + 0.2)).toBe(0.3);
  expect(formatQuantity(1234)).toBe('1.234');
  expect(formatQuantity(1.5, 'kg')).toBe('1,5 kg');
  expect(formatQuantity(0.3333, 'l')).toBe('0,333 l');
});

test('a sentence ends once', () => {
  expect(['Pronto', 'Pronto.', 'Pronto!', 'Pronto…'].map(withFinalPeriod)).toEqual([
    'Pronto.',
    'Pronto.',
    'Pronto!',
    'Pronto…',
  ]);
});
