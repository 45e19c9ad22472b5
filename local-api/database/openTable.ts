import type { Db } from './database.ts';

interface Table {
  name: string;
  columns: readonly string[];
  /** Column list or expression of each index, by the index's name. */
  indexes: ReadonlyMap<string, string>;
}

/**
 * Creates a table if it is missing. `fillColumns` is given if another version of the code may have created the table:
 * missing columns are then added, unknown indexes removed, and `fillColumns` fills the columns before new indexes are
 * created.
 */
export function openTable(
  db: Db,
  { name, columns, indexes }: Table,
  fillColumns: false | (() => void),
) {
  const definitions = columns.map((column) => `"${column}",`).join(' ');
  db.exec(`
    create table if not exists ${name} (
      position integer primary key, id text unique not null, ${definitions} data text not null
    )`);
  if (fillColumns) {
    const namesIn = (list: string) =>
      db.prepare(`select name from pragma_${list}('${name}')`).pluck().all() as string[];
    const existing = namesIn('table_info');
    for (const column of columns) {
      if (!existing.includes(column)) db.exec(`alter table ${name} add column "${column}"`);
    }
    for (const index of namesIn('index_list')) {
      if (!index.startsWith('sqlite_') && !indexes.has(index)) db.exec(`drop index "${index}"`);
    }
    fillColumns();
  }
  for (const [index, list] of indexes) {
    db.exec(`create index if not exists "${index}" on ${name} (${list})`);
  }
}
