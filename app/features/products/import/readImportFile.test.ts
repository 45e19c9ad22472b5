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
    { what: 'a price of zero', line: 'Top;0', errors: ['preço inválido (0)'] },
    {
      what: 'a price beyond what the server takes',
      line: 'Top;10000000,01',
      errors: ['preço inválido (10000000,01)'],
    },
    {
      what: 'a cost and a stock below zero',
      line: 'Top;10;-1;;;;-2',
      errors: ['custo inválido (-1)', 'estoque inválido (-2)'],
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

test('rows that the shop takes for one product are marked', async () => {
  const { rows } = await read(
    'nome;preço;código;EAN',
    'Saia;10;s-1;',
    'Saia midi;20;S-1;789',
    'Saia;30;s-2;',
    'SAIA;40;;0000',
    'Top;;t-1;',
    'Top;50;;',
    'Top;50;t-1;',
    'Top;50;t-2;',
    'Capa;50;;789',
  );
  expect(rows.map(({ line, repeats }) => [line, repeats])).toEqual([
    [2, undefined],
    [3, 'mesmo código da linha 2'],
    [4, undefined],
    [5, 'mesmo nome da linha 2'],
    [6, undefined],
    [7, undefined],
    [8, 'mesmo nome da linha 7'],
    [9, undefined],
    [10, 'mesmo código da linha 2'],
  ]);
});

test('a code that an earlier product could not take marks no later row', async () => {
  const { rows } = await read(
    'nome;preço;código;EAN',
    'Saia;10;;78442',
    'Top;10;0a;078441',
    'Saia;10;b;78442',
    'Saia;10;0a;78441',
    'Saia;10;;78441',
  );
  expect(rows.flatMap(({ line, repeats }) => (repeats ? [line] : []))).toEqual([4, 5]);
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

const productOf = async (...lines: string[]) => {
  const { rows, unread } = await read(...lines);
  const [{ name, priceCents, costCents, stock, code } = {}] = rows as [ProductImportRow?];
  return [name, priceCents, costCents, stock, code, ...unread];
};

test.each([
  {
    titles: 'a title over two others',
    lines: ['Código;Produto;Preço;;Estoque;', ';;Custo;Venda;Mín.;Atual', 'S1;Saia;60;129,90;1;4'],
    product: ['Saia', 129_90, 60_00, 4, 'S1', 'Estoque Mín.'],
  },
  {
    titles: 'two prices to sell for',
    lines: ['Produto;Preço;', ';À vista;A prazo', 'Saia;129,90;139,90'],
    product: ['Saia', 129_90, null, null, null],
  },
  {
    titles: 'another value left of the price',
    lines: ['Produto;Valor;Preço de Venda', 'Saia;60;129,90'],
    product: ['Saia', 129_90, null, null, null, 'Valor'],
  },
  {
    titles: 'the cost as "Valor", left of the price',
    lines: ['Produto;Valor;Preço', 'Saia;60;129,90'],
    product: ['Saia', 129_90, null, null, null, 'Valor'],
  },
  {
    titles: 'codes under "Produto"',
    lines: ['Produto;Descrição;Preço', '501;Calça;129,90'],
    product: ['Calça', 129_90, null, null, '501'],
  },
  {
    titles: 'the count of its rows under "Item"',
    lines: [
      'Item;Nome;Qtd;Valor',
      '1;Calça;4 un;129,90',
      'Total;;4 un;129,90',
      'Obs.: preços até maio',
    ],
    product: ['Calça', 129_90, null, 4, null, 'Item'],
  },
  {
    titles: 'numbers under "Item", and a sum beside words',
    lines: [
      'Item;Produto;Preço',
      '1;Calça;129,90',
      '2;212;389,90',
      '3;Saia;9',
      '4;Top;9',
      'Total;2 itens;528',
    ],
    product: ['Calça', 129_90, null, null, null, 'Item'],
  },
  {
    titles: 'numbers under "Item", and other prices below',
    lines: ['Item;Nome;Preço', '1;Calça;129,90', 'Frete;;30', 'Embalagem;;5'],
    product: ['Calça', 129_90, null, null, null, 'Item'],
  },
  {
    titles: 'a name that is a number',
    lines: ['Nome;Descrição;Preço', '501;Macia;129,90', 'Saia;Macia;9'],
    product: ['501', 129_90, null, null, null],
  },
])('a list with $titles is read as it is meant', async ({ lines, product }) => {
  expect(await productOf(...lines)).toEqual(product);
});

test.each([
  { row: '129.90;60.5;4.000', numbers: [129_90, 60_50, 4] },
  { row: '129.9000;60.5000;4.000', numbers: [129_90, 60_50, 4] },
  { row: '129.900;60.500;0.500', numbers: [129_900_00, 60_500_00, 0.5] },
  { row: '1299.900;60.500;4.000', numbers: [1_299_90, 60_50, 4] },
  { row: '12.900;9.900;4.000', numbers: [12_900_00, 9_900_00, 4000] },
  { row: '1.299;60,50;0.500', numbers: [1_299_00, 60_50, 0.5] },
  { row: '1,299.90;60.50;1,200', numbers: [1_299_90, 60_50, 1200] },
  { row: '1.299;60,50;1.200', numbers: [1_299_00, 60_50, 1200] },
  { row: '129,90;#DIV/0!;2,5 kg', numbers: [129_90, null, 2.5] },
])('the numbers $row are read as the list writes them', async ({ row, numbers }) => {
  const [, ...read] = await productOf('nome;preço;custo;estoque', `Saia;${row}`);
  expect(read).toEqual([...numbers, null]);
});

test.each([
  {
    rows: ['1.299;;4,000', '2.499;;2.000', '1.050;;0.500'],
    prices: [1299, 2499, 1050],
    stocks: [4, 2, 0.5],
  },
  { rows: ['1.299;812.3333;1.200', '2.499;0.500;'], prices: [1299, 2499], stocks: [1200, null] },
  { rows: ['1.299;;1.200', '89,90;;0.125'], prices: [1299, 89.9], stocks: [1.2, 0.125] },
  { rows: ['0.500;;1.200', '1.299;;2'], prices: [0.5, 1.3], stocks: [1.2, 2] },
  { rows: ['1.299;;1.200', '89.90;;2'], prices: [1299, 89.9], stocks: [1200, 2] },
])('prices are read by their own column alone: $rows', async ({ rows, prices, stocks }) => {
  const products = (await read('nome;preço;custo;estoque', ...rows.map((row) => `Sofá;R$ ${row}`)))
    .rows;
  expect(products.map(({ priceCents }) => (priceCents ?? 0) / 100)).toEqual(prices);
  expect(products.map(({ stock }) => stock)).toEqual(stocks);
});

test('commas in names and prices do not hide the columns', async () => {
  const { rows } = await read('nome;preço', 'Blusa, manga longa;89,90', 'Saia, midi;79,90');
  expect(rows.map(({ priceCents }) => priceCents)).toEqual([89_90, 79_90]);
});

test.each([
  { rows: ['A,129,90,4,', 'B,59,90,12,'], isCut: true },
  // The last cells of these rows are empty and were left out of the file.
  { rows: ['A,129,90', 'B,60,00,12'], isCut: true },
  { rows: ['A,129,90', 'B,89,80', 'C,45,00'], isCut: true },
  { rows: ['A,3,75', 'B,1,25', 'C,2', 'Obs.: à vista'], isCut: true },
  { rows: ['A,2,98', 'B,4,05', 'C,1.299,12'], isCut: true },
  { rows: ['A,2,99', 'B,4,20', 'C,12,50'], isCut: true },
  { rows: ['A,2,75', 'B,4,50'], isCut: true },
  { rows: ['Brinco,29,10', 'Colar,49,20', 'Anel,35,15'], isCut: false },
  { rows: ['A,50,12', 'B,40,90'], isCut: false },
  { rows: ['A,50,10', 'B,40,12', 'C,129,50'], isCut: false },
  { rows: ['A,50,10', 'B,40.90'], isCut: false },
  { titles: 'nome,estoque,preço', rows: ['A,10,50', 'B,12,95'], isCut: false },
  // Some programs end each row with an extra comma.
  { rows: ['A,129.90,4,,', 'B,50,12,,'], isCut: false },
  { rows: ['A,50,12,', 'B,40,10,'], isCut: false },
])('a list between commas is refused where that cuts its prices: $titles $rows', async (list) => {
  const { titles = 'nome,preço,estoque,obs', rows, isCut } = list;
  const reading = read(titles, ...rows);
  if (isCut) await expect(reading).rejects.toThrow(/usa vírgula nos preços/);
  else expect((await reading).rows).toHaveLength(rows.length);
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
    // Without this check, R$ 89,90 would be imported as R$ 89,00.
    what: 'prices cut by the commas between columns',
    lines: ['nome,preço,estoque', 'Saia,50,1', 'Top,89,90,5'],
    message: /^O arquivo usa vírgula nos preços/,
  },
])('a sheet with $what is refused', async ({ lines, message }) => {
  await expect(read(...lines)).rejects.toThrow(message);
});
