import { copyFileSync, mkdirSync, mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { Collection, type ConditionOf } from './collection.ts';
import { inSavepoint, inTransaction } from './database.ts';
import { closeDatabase, openDatabase } from './openDatabase.ts';
import { TimeLimitError, withTimeLimit } from './timeLimit.ts';
import { listText, searchText } from './where.ts';

interface Shoe {
  id: string;
  storeId: string;
  name: string;
  size: number;
  soldAt: string | null;
  codes: string[];
}

const shoes = new Collection('shoes', {
  columns: ({ storeId, name, size, soldAt, codes }: Shoe) => ({
    storeId,
    text: searchText(name),
    size,
    isSold: soldAt !== null,
    soldAt,
    codes: listText(codes),
  }),
  indexes: [['storeId', 'size', 'text', 'isSold', 'soldAt', 'codes']],
  plain: { codes: [] },
});

const db = openDatabase('memory');
const stock: [string, number, string | null, string[]][] = [
  ['Tênis São João', 40, null, ['A1']],
  ['Bota', 38, '2026-03-01', ['A10', 'B']],
  ['Sandália do João', 36, '2026-03-02', []],
  ['Tênis', 38, null, ['C']],
];
for (const [index, [name, size, soldAt, codes]] of stock.entries()) {
  shoes.put(db, { id: `${index}`, storeId: 'ours', name, size, soldAt, codes });
}
for (let id = 0; id < 2_000; id++) {
  const theirs = { id: `theirs ${id}`, storeId: 'theirs' };
  shoes.put(db, { ...theirs, name: 'Bota', size: 38, soldAt: null, codes: [] });
}

test.each<{ asked: ConditionOf<typeof shoes>; found: string[] }>([
  { asked: {}, found: ['0', '1', '2', '3'] },
  { asked: { size: undefined, isSold: true }, found: ['1', '2'] },
  { asked: { size: [36, 40] }, found: ['0', '2'] },
  { asked: { size: [] }, found: [] },
  { asked: { soldAt: null }, found: ['0', '3'] },
  { asked: { soldAt: { not: null } }, found: ['1', '2'] },
  { asked: { soldAt: { from: '2026-03-01', before: '2026-03-02' } }, found: ['1'] },
  { asked: { text: { has: 'JOAO  tên' } }, found: ['0'] },
  { asked: { text: { has: "'; drop table shoes" } }, found: [] },
  { asked: { codes: { lists: 'A1' } }, found: ['0'] },
  { asked: { anyOf: [{ size: 36 }, { size: 38, isSold: false }] }, found: ['2', '3'] },
  { asked: { anyOf: [{ size: 36 }, { text: { has: ' ' } }] }, found: ['0', '1', '2', '3'] },
  { asked: { anyOf: [] }, found: [] },
])('$asked finds $found', ({ asked, found }) => {
  const where = [{ storeId: 'ours' }, asked];
  expect(shoes.find(db, where).map(({ id }) => id)).toEqual(found);
  expect([...shoes.stream(db, where)].map(({ id }) => id)).toEqual(found);
  expect(shoes.count(db, where)).toBe(found.length);
});

test('a page is sorted, and groups are added up', () => {
  const ours = { storeId: 'ours' };
  const pageOf = (page: number) =>
    shoes.page(db, ours, { page, pageSize: 3, order: ['-size', 'text'] }, ({ id }) => id);
  expect(pageOf(1)).toEqual({ items: ['0', '1', '3'], page: 1, pageSize: 3, total: 4 });
  expect(pageOf(2).items).toEqual(['2']);
  expect(shoes.find(db, { storeId: 'theirs' })).toHaveLength(2_000);
  expect(shoes.find(db, ours, { order: '-position' }).map(({ id }) => id)).toEqual([
    ...['3', '2', '1', '0'],
  ]);
  expect(shoes.groups(db, ours, { by: ['isSold'], sum: ['size'] })).toEqual([
    { isSold: 0, size: 78, count: 2 },
    { isSold: 1, size: 74, count: 2 },
  ]);
});

test('nothing but declared columns is asked for, and never everything by mistake', () => {
  const sent = JSON.parse('{ "storeId": "ours", "1 = 1 or size": 3 }');
  expect(() => shoes.find(db, sent)).toThrow('No column');
  expect(() => shoes.find(db, { storeId: undefined })).toThrow('all of shoes');
});

test('what records are found by follows the code, and only a newer shop is refused', () => {
  const folder = mkdtempSync(join(tmpdir(), 'torvi-'));
  // Deleting may fail on Windows, which locks the files until the closed database's last statements are freed.
  onTestFinished(() => rm(folder, { recursive: true }).catch(() => {}));
  const first = openDatabase(folder);
  shoes.put(first, { id: 'x', storeId: 'ours', name: 'Bota', size: 38, soldAt: null, codes: [] });
  // Simulates a table from an earlier version: without codes and sizes, and with another search text and an index for
  // it.
  first.exec(`
    create table older (position integer primary key, id text unique, storeId, text, data);
    insert into older select position, id, storeId, 'sapato', json_remove(data, '$.codes') from shoes;
    drop table shoes;
    alter table older rename to shoes;
    create index "shoes text" on shoes (text);
    pragma application_id = 0;
    pragma user_version = 0;
  `);
  first.close();

  const second = openDatabase(folder);
  const asked = { storeId: 'ours', size: 38, text: { has: 'bota' } };
  expect(shoes.find(second, asked)).toMatchObject([{ name: 'Bota', codes: [] }]);
  expect(shoes.all(second)).toHaveLength(1);
  expect(second.prepare(`select 1 from sqlite_master where name = 'shoes text'`).all()).toEqual([]);
  second.exec('pragma user_version = 1000');
  second.close();
  expect(() => openDatabase(folder)).toThrow('Atualize o Torvi');
});

test('a full disk is told as that, and takes back what was begun', () => {
  const full = openDatabase('memory');
  const shoe = { storeId: 'ours', size: 38, soldAt: null, codes: [] };
  const book = (id: string, name: string) =>
    inTransaction(full, () => inSavepoint(full, () => shoes.put(full, { ...shoe, id, name })));
  book('1', 'Bota');
  full.exec('pragma max_page_count = 1');
  expect(() => book('2', 'Bota'.repeat(100_000))).toThrow('disk is full');
  expect(shoes.count(full, { storeId: 'ours' })).toBe(1);
});

test('after a request has ended while it read a list, the closed file alone has all records', () => {
  const folder = mkdtempSync(join(tmpdir(), 'torvi-'));
  onTestFinished(() => rm(folder, { recursive: true }).catch(() => {}));
  const first = openDatabase(folder);
  const shoe = { storeId: 'ours', name: 'Bota', size: 38, soldAt: null, codes: [] };
  // The database reads 100 records at a time, so the query would be complete with fewer.
  for (let id = 0; id < 200; id++) shoes.put(first, { ...shoe, id: `${id}` });
  const readSlowly = () => {
    for (const _shoe of shoes.stream(first, { storeId: 'ours' })) {
      for (const end = performance.now() + 50; performance.now() < end; );
    }
  };
  expect(() => withTimeLimit({ maxMs: 20, msPerRecord: 0 }, readSlowly)).toThrow(TimeLimitError);
  for (const _shoe of shoes.stream(first, { storeId: 'ours', size: 38 })) break;
  shoes.put(first, { ...shoe, id: 'latest' });
  closeDatabase(first);

  const copy = join(folder, 'copy');
  mkdirSync(copy);
  copyFileSync(join(folder, 'torvi.db'), join(copy, 'torvi.db'));
  const second = openDatabase(copy);
  expect(shoes.get(second, 'latest')).toBeDefined();
  closeDatabase(second);
});
