import { expect, test } from 'vitest';
import { askToChoose, countOptionValues } from './optionWords.ts';
import { compareSizes, isSizeOption } from './sizes.ts';

test.each<[name: string, values: string[], isSize: boolean]>([
  ['Tamanho', ['Pequeno', 'Médio', 'Grande'], true],
  ['Tam.', ['10x15', '20x30'], true],
  ['Numeração', ['Baixa'], true],
  ['Idade', ['2', '4'], true],
  ['Calçado', ['33/34', '35/36'], true],
  ['Variante', ['38', '40', '42', 'Único'], true],
  ['Quantidade', ['1', '2', '5'], false],
  ['Quantidade', ['10', '20', '50'], false],
  ['Cor', ['01', '02', '10'], false],
  ['Cor', ['P', 'Azul', 'Preto'], false],
  ['Tampa', ['Rosca', 'Pressão'], false],
  ['Comprimento', ['2 m', '5 m'], false],
])('%s with %j is a size: %s', (name, values, isSize) => {
  expect(isSizeOption(name, values)).toBe(isSize);
});

test.each([
  { of: 'clothes', sizes: ['RN', 'tamanho p', 'Tam. GG', 'XG', 'EG', 'G1', '38', '40'] },
  { of: 'things', sizes: ['Pequeno', 'Médio', 'Grande'] },
  { of: 'shoes', sizes: ['7,5', '33/34', '35/36', '37'] },
  { of: 'children', sizes: ['3-6 meses', '6M', '12 meses', '2 anos', '10 anos'] },
  { of: 'photos', sizes: ['9x12', '10x15', '20x30'] },
])('the sizes of $of have an order', ({ sizes }) => {
  expect(sizes.toReversed().sort(compareSizes)).toEqual(sizes);
});

test('sizes without an order of their own keep that of the shop', () => {
  const beds = ['Solteiro', 'Casal', 'Queen', 'King'];
  expect(beds.toSorted(compareSizes)).toEqual(beds);
});

test.each([
  { names: ['Cores do tecido', 'Tamanho'], ask: 'Escolha a cor do tecido e o tamanho' },
  { names: ['Dia'], ask: 'Escolha o dia' },
  { names: ['Foto'], ask: 'Escolha a foto' },
  { names: ['Turma'], ask: 'Escolha a turma' },
  { names: ['Tam.'], ask: 'Escolha: Tam.' },
  { names: ['Cor', 'Nº'], ask: 'Escolha: Cor e Nº' },
])('$names: $ask', ({ names, ask }) => {
  expect(askToChoose(...names)).toBe(ask);
});

test('values are counted in the words of the option', () => {
  expect(countOptionValues(2, 'Dia')).toBe('2 dias');
  expect(countOptionValues(2, 'Nº')).toBe('2 opções');
});
