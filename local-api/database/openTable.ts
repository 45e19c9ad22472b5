import type { Db } from './database.ts';

interface Table {
  name: string;
  columns: readonly string[];
  /** What each lists, by its name. */
  indexes: ReadonlyMap<string, string>;
}

/**
 * Makes a table, or gives it what it lacks when other code has made it. `bringAlong` then fills its columns, before
 * there are indexes to be kept up with them.
 */
export function openTable(
  db: Db,
  { name, columns, indexes }: Table,
  bringAlong: false | (() => void),
) {
  const definitions = columns.map((column) => `"${column}",`).join(' ');
  db.exec(`
    create table if not exists ${name} (
      position integer primary key, id text unique not null, ${definitions} data text not null
    )`);
  if (bringAlong) {
    const namesIn = (list: string) =>
      db.prepare(`select name from pragma_${list}('${name}')`).pluck().all() as string[];
    const existing = namesIn('table_info');
    for (const column of columns) {
      if (!existing.includes(column)) db.exec(`alter table ${name} add column "${column}"`);
    }
    for (const index of namesIn('index_list')) {
      if (!index.startsWith('sqlite_') && !indexes.has(index)) db.exec(`drop index "${index}"`);
    }
    bringAlong();
  }
  for (const [index, list] of indexes) {
    db.exec(`create index if not exists "${index}" on ${name} (${list})`);
  }
}
