import { describe, expect, test } from 'vitest';
import type { ProductImportRow } from './mapProductImportRows.ts';
import { readImportFile } from './readImportFile.ts';

const read = (...lines: string[]) => readImportFile(new File([lines.join('\n')], 'produtos.csv'));

describe('a row', () => {
  const titles = 'Nome do produto;PREÇO;custo;Ref.;EAN;Seção;Qtd;Detalhes';
  const rowOf = async (line: string) => (await read(titles, line)).rows[0];

  test('becomes a product', async () => {
    expect(await rowOf('Legging;R$ 1.299;35;LEG-1;7891234567890;Leggings;2,5;Macia')).toEqual({
      line: 2,
      name: 'Legging',
      priceCents: 1_299_00,
      costCents: 35_00,
      code: 'LEG-1',
      barcode: '7891234567890',
      category: 'Leggings',
      stock: 2.5,
      description: 'Macia',
      errors: [],
    });
  });

  test('may leave out all but name and price', async () => {
    const absent = { costCents: null, code: null, barcode: null, category: null, stock: null };
    expect(await rowOf('Top;59,90')).toMatchObject({ ...absent, description: null, errors: [] });
  });

  const noPrice = 'preço inválido';
  const lostDigits = 'código de barras em notação científica (formate a coluna como texto)';
  test.each<{ what: string; line: string; errors: ProductImportRow['errors'] }>([
    { what: 'no name', line: ';10', errors: ['sem nome'] },
    {
      what: 'a very long name',
      line: `${'a'.repeat(121)};10`,
      errors: ['nome com mais de 120 letras'],
    },
    { what: 'no price', line: 'Top', errors: [noPrice] },
    { what: 'a price of zero', line: 'Top;0', errors: [noPrice] },
    { what: 'a price beyond what the server takes', line: 'Top;10000000,01', errors: [noPrice] },
    {
      what: 'a cost and a stock below zero',
      line: 'Top;10;-1;;;;-2',
      errors: ['custo inválido', 'estoque inválido'],
    },
    {
      what: 'the sums of the list',
      line: 'Total geral do estoque (R$):;251.328,78;;;;;88078',
      errors: ['é um total, não um produto'],
    },
    { what: 'a brand that is called so', line: 'Pasta Total 12;10', errors: [] },
    { what: 'a barcode that lost its digits', line: 'Top;10;;;7,89123E+12', errors: [lostDigits] },
    { what: 'letters and digits as its barcode', line: 'Top;10;;;BLUE12', errors: [] },
  ])('with $what has the errors $errors', async ({ line, errors }) => {
    expect((await rowOf(line))?.errors).toEqual(errors);
  });
});

test('notes and totals are no products', async () => {
  const { rows, found, unread } = await read(
    'produto;nome;valor;Qtd em estoque;Unidade;Obs',
    'Saia;x;10;4;UN',
    ';;',
    'Top;y;;2',
    ';total;',
  );
  expect(rows.map(({ line, name }) => [line, name])).toEqual([
    [2, 'Saia'],
    [4, 'Top'],
  ]);
  expect(found.map(({ label }) => label)).toEqual(['Nome', 'Preço']);
  expect(unread).toEqual(['nome', 'Qtd em estoque', 'Unidade']);
});

test('commas in names and prices do not hide the columns', async () => {
  const { rows } = await read('nome;preço', 'Blusa, manga longa;89,90', 'Saia, midi;79,90');
  expect(rows.map(({ priceCents }) => priceCents)).toEqual([89_90, 79_90]);
});

test.each([
  { what: 'only titles', lines: ['nome;preço'], message: /^A planilha está vazia/ },
  { what: 'no prices', lines: ['nome;custo', 'Top;5'], message: /a coluna Preço\. Confira/ },
  {
    what: 'no prices, but many commas',
    lines: ['nome;custo', 'Top, azul, P, novo;5'],
    message: /a coluna Preço\. Confira/,
  },
  { what: 'other titles', lines: ['a;b', 'Top;5'], message: /a coluna Nome e Preço\. Confira/ },
  { what: 'nothing but notes', lines: ['nome;preço;obs', ';;oi'], message: /^Nenhum produto/ },
  {
    // R$ 89,90 would be imported as R$ 89,00.
    what: 'prices cut by the commas between columns',
    lines: ['nome,preço,estoque', 'Saia,50,1', 'Top,89,90,5'],
    message: /^As vírgulas dos preços se misturam/,
  },
])('a sheet with $what is refused', async ({ lines, message }) => {
  await expect(read(...lines)).rejects.toThrow(message);
});
