import { soundKey } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { Collection } from './collection.ts';
import { openDatabase } from './openDatabase.ts';
import { hasAllWords } from './similarSearch.ts';
import { similarText } from './similarText.ts';
import { searchText } from './where.ts';

interface Thing {
  id: string;
  store: string;
  isSold: boolean;
}

/** The ids are the names, so that results are easy to read. */
const things = new Collection('searched_things', {
  columns: ({ id, store, isSold }: Thing) => ({
    store,
    isSold,
    name: searchText(id),
    similarText: similarText(id),
  }),
  indexes: [
    ['store', 'isSold', 'name'],
    ['store', 'similarText'],
  ],
});

const db = openDatabase('memory');
const stores = {
  goods: [
    'Calça pantalona preta 42',
    'Calças infantis',
    'Camiseta básica branca P',
    'Camiseta básica branca G',
    'CONJ MOLETOM INF azul',
    'Meia soquete',
    'Toalha de banho 70x140',
    'T-shirt oversized CB-010',
    'Vestido cinza',
  ],
  people: [
    'Bruna Lima',
    'Daniel Almeida',
    'Jéssica D’Ávila',
    'Luís Souza',
    'Luiz Gustavo Mendonça 5511987651234',
    'Mariana Costa',
    'Marina Prado',
    'Thays Kethelyn',
    'Wellington Queiroz',
  ],
  orders: ['#120 Ana meia 38', '#38 Bia', '#1200 Caio', '#7 Duda meia 42'],
};
for (const [store, names] of Object.entries(stores)) {
  for (const id of names) things.put(db, { id, store, isSold: id.includes('Meia') });
}

function search(store: keyof typeof stores, typed: string, filter = {}, pageSize = 10) {
  const asked = {
    typed,
    exact: { name: { has: typed } },
    among: [{ store }],
    bySound: store === 'people',
  };
  return things.search(db, asked, (found) =>
    things.page(
      db,
      [{ store }, filter, found],
      { page: 1, pageSize, order: 'name' },
      ({ id }) => id,
    ),
  );
}

test.each<[keyof typeof stores, string, string[]]>([
  ['goods', 'calça pantalona preto', ['Calça pantalona preta 42']],
  ['goods', 'meias soquetes', ['Meia soquete']],
  ['goods', 'calça infantil', ['Calças infantis']],
  ['goods', 'camizeta basica G', ['Camiseta básica branca G']],
  ['goods', 'vesitdo', ['Vestido cinza']],
  ['goods', 'conjunto moleton infantil', ['CONJ MOLETOM INF azul']],
  ['goods', 'toalhas 70 x 140', ['Toalha de banho 70x140']],
  ['goods', 'tshirt cb011', []],
  ['goods', 'pantalona 40', []],
  ['goods', 'vestido cinta', []],
  ['goods', 'bicicleta', []],
  ['goods', '?!', []],
  ['people', 'luis gustavo', ['Luiz Gustavo Mendonça 5511987651234']],
  ['people', 'thais ketlyn', ['Thays Kethelyn']],
  ['people', 'uelinton queiros', ['Wellington Queiroz']],
  ['people', 'bruno', ['Bruna Lima']],
  ['people', 'daniela', ['Daniel Almeida']],
  ['people', 'bruno lima', []],
  ['people', 'marina costa', []],
  ['people', '98765-1235', []],
  ['orders', 'pedido 12', []],
  ['orders', 'nº 42', ['#7 Duda meia 42']],
])('among %s, "%s" finds %j by similar words', (store, typed, found) => {
  const page = search(store, typed);
  expect(page.items).toEqual(found);
  expect(page.isSimilar ?? false).toBe(found.length > 0);
});

test.each<[keyof typeof stores, string, string]>([
  ['goods', 'tshirt cb010', 'T-shirt oversized CB-010'],
  ['people', 'dona jessica davila', 'Jéssica D’Ávila'],
  ['people', '011 98765-1234', 'Luiz Gustavo Mendonça 5511987651234'],
  ['people', '(11) 8765 1234', 'Luiz Gustavo Mendonça 5511987651234'],
  ['orders', 'pedido 0120', '#120 Ana meia 38'],
  ['orders', 'nº 38', '#38 Bia'],
  ['orders', 'pedido da bia', '#38 Bia'],
])('among %s, "%s" is just another way to write "%s"', (store, typed, found) => {
  const page = search(store, typed);
  expect(page.items).toEqual([found]);
  expect(page).not.toHaveProperty('isSimilar');
});

test('similar words count only if no record has the typed ones, whatever the filter', () => {
  expect(search('goods', 'calças')).toMatchObject({ items: ['Calças infantis'], total: 1 });
  expect(search('goods', 'calças')).not.toHaveProperty('isSimilar');
  expect(search('goods', 'meia', { isSold: false })).toMatchObject({ items: [], total: 0 });
  expect(search('goods', '')).toMatchObject({ total: stores.goods.length });

  const both = { items: ['Camiseta básica branca G'], total: 2, isSimilar: true };
  expect(search('goods', 'camisetas brancas', {}, 1)).toMatchObject(both);
});

test('names that sound like the typed one are listed together with it', () => {
  const both = ['Luís Souza', 'Luiz Gustavo Mendonça 5511987651234'];
  expect(search('people', 'luis')).toMatchObject({ items: both, total: 2 });
  expect(search('people', 'luis')).not.toHaveProperty('isSimilar');
});

test.each([
  ['moraes', 'morais'],
  ['correia', 'correa'],
  ['giovana', 'geovana'],
  ['cavalcante', 'cavalcanti'],
  ['manoel', 'manuel'],
  ['yasmim', 'yasmin'],
])('%s sounds like %s', (name, other) => {
  expect(soundKey(name)).toBe(soundKey(other));
});

test('the time that a search takes grows in proportion to the typed words', () => {
  let comparisons = 0;
  const compare = (isSame: boolean) => () => {
    comparisons += 1;
    return isSame;
  };
  const [found, missing] = [true, false].map((isSame) => [
    compare(isSame),
    compare(false),
    compare(false),
  ]);
  const typed = [missing, ...Array(50).fill(found), missing];
  for (const each of [typed, typed.slice(1), typed.slice(0, -1)]) {
    expect(hasAllWords(['legging'], each)).toBe(false);
  }
  expect(comparisons).toBeLessThan(3 * 3 * typed.length);
});
