import { expect, test } from 'vitest';
import { splitFigures } from './FindingText.tsx';
import { updatedAtText } from './updatedAtText.ts';

test.each([
  ['R$ 12.450,00 estão em 96 peças sem venda.', ['R$ 12.450,00', '96 peças']],
  ['Sobram R$\u00a03,5 mil em 10 diasx', ['R$\u00a03,5 mil', '10']],
  ['R$ •••• parados em 12x, na 2ª e no G1', []],
  ['Vendeu 12,5% mais que 1.200 vezes', ['12,5%', '1.200 vezes']],
])('the figures of "%s"', (text, figures) => {
  const parts = splitFigures(text);
  expect(parts.filter(({ isFigure }) => isFigure).map(({ part }) => part)).toEqual(figures);
  expect(parts.map(({ part }) => part).join('')).toBe(text);
});

const tz = 'America/Sao_Paulo';
const now = Date.parse('2026-03-05T12:00:00Z');

test.each([
  { generatedAt: '2026-03-05T11:51:00Z', source: 'live', text: 'Atualizado agora' },
  { generatedAt: '2026-03-05T11:51:00Z', source: 'nightly', text: 'Atualizado hoje às 08:51' },
  { generatedAt: '2026-03-05T02:50:00Z', source: 'live', text: 'Atualizado ontem às 23:50' },
  { generatedAt: '2026-02-28T12:05:00Z', source: 'live', text: 'Atualizado em 28/02 às 09:05' },
  { generatedAt: '', source: 'live', text: '' },
])('$generatedAt of $source reads "$text"', ({ text, ...info }) => {
  expect(updatedAtText(info, tz, now)).toBe(text);
});
