/*
 * Checks that capitals, accents, spaces and hyphens in a link don't matter, and that inherited
 * object keys like "constructor" match nothing.
 */
import { expect, test } from 'vitest';
import { parseMatrixClass } from './matrixFilter.ts';

test.each([
  ['estrela', 'estrela'],
  ['Carros-chefe', 'carro_chefe'],
  [' Jóias ', 'joia_escondida'],
  ['aguardando_dados', 'aguardando'],
  ['constructor', undefined],
  [null, undefined],
])('a link to "%s" shows %s', (text, filter) => {
  expect(parseMatrixClass(text)).toBe(filter);
});
