/*
 * Checks which spaces `unbrokenFigures` makes non-breaking, written as underscores in the expected
 * texts, and that input with elements comes back as the same object.
 */
import { createElement } from 'react';
import { expect, test } from 'vitest';
import { unbrokenFigures } from './unbrokenFigures.ts';

// The space in "10 Fundos" may break because a capital follows, and the one after "428,34" because
// that digit belongs to decimals.
test.each([
  ['Faltam R$ 428,34 e pronto.', 'Faltam R$_428,34 e pronto.'],
  ['Margem de − R$ 5,00', 'Margem de −_R$_5,00'],
  ['56 peças sem venda há 60 dias', '56_peças sem venda há 60_dias'],
  ['Taxa 1,99% · recebe em 1 dia · cai em Conta', 'Taxa 1,99%_· recebe em 1_dia_· cai em Conta'],
  ['Rua A, 10 Fundos', 'Rua A, 10 Fundos'],
  [['Com menos de ', 10, ' peças', false], 'Com menos de 10_peças'],
])('%j ends its lines only where it may', (text, lines) => {
  expect(unbrokenFigures(text)).toBe(lines.replaceAll('_', '\u00a0'));
});

test('elements stay what they are', () => {
  const parts = ['Faltam ', createElement('b', { key: 1 }, 'R$ 5,00')];
  expect(unbrokenFigures(parts)).toBe(parts);
});
