// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { findFaq } from './findFaq.ts';

const topics = (...found: Parameters<typeof findFaq>) =>
  findFaq(...found).map(({ topic }) => topic);

test.each(['PIX', ' pix ', 'píx'])('"%s" finds its answers whatever topic is chosen', (search) => {
  expect(topics(search, 'Caixa')).toEqual(['Pix', 'Pix']);
});

test.each(['troca', 'trocar', 'devolver', 'devoluções'])('"%s" finds where to do it', (search) => {
  expect(findFaq(search, 'Todas')[0]?.a).toContain('“Trocar ou devolver itens”');
});

test('a blank search leaves the choice to the topic', () => {
  expect(topics('  ', 'Todas')).toHaveLength(24);
  expect(topics('  ', 'Caixa')).toEqual(['Caixa', 'Caixa']);
});
