import { expect, test } from 'vitest';
import { paletteScore } from './paletteScore.ts';

const sale = { value: 'Nova venda__a:venda', keywords: ['vender', 'pdv', 'caixa'] };
const order = { value: '#0042 · Ana-Lúcia Reis__ped:0198', keywords: ['42'] };
const counter = { value: 'Vender__p:vender', keywords: ['balcão'] };

test.each([
  { typed: ' ', entry: sale, score: 1 },
  { typed: 'nova v', entry: sale, score: 1 },
  { typed: 'VENDA', entry: sale, score: 0.8 },
  { typed: 'venda pdv', entry: sale, score: 0.8 },
  { typed: 'nda', entry: sale, score: 0.6 },
  { typed: 'pdv', entry: sale, score: 0.4 },
  { typed: 'pdv fiado', entry: sale, score: 0 },
  { typed: 'a:venda', entry: sale, score: 0 },
  { typed: '0042', entry: order, score: 0.8 },
  { typed: 'lucia', entry: order, score: 0.8 },
  { typed: 'balcao', entry: counter, score: 0.4 },
])('"$typed" scores $score for $entry.value', ({ typed, entry, score }) => {
  expect(paletteScore(entry.value, typed, entry.keywords)).toBe(score);
});
