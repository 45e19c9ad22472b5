import type { Statement } from 'libsql';
import type { Db } from './database.ts';

export interface Stored {
  id: string;
}

export type ChangeOf<Row> = { [Field in keyof Row]?: Row[Field] | undefined };

/** Absent fields keep their value. */
export function changed<Row extends object>(row: Row, change: ChangeOf<Row>): Row {
  const given = Object.entries(change).filter(([, value]) => value !== undefined);
  return { ...row, ...Object.fromEntries(given) };
}

interface CollectionOptions<Row> {
  /** The store a record belongs to, for reading all records of one store. */
  store?: (row: Row) => string;
  /** What else a record is found by: an e-mail, the product of a movement. */
  key?: (row: Row) => string | null;
}

const openings: ((db: Db) => void)[] = [];

/** A table that is made while a request is booked would be gone again after its refusal. */
export function openCollections(db: Db) {
  for (const open of openings) open(db);
}

/** Records of one kind, each kept as JSON under its id, in the order in which they were added. */
export class Collection<Row extends Stored> {
  readonly #name: string;
  readonly #options: CollectionOptions<Row>;
  readonly #statements = new WeakMap<Db, ReturnType<typeof prepare>>();

  constructor(name: string, options: CollectionOptions<Row> = {}) {
    this.#name = name;
    this.#options = options;
    openings.push((db) => this.#in(db));
  }

  get(db: Db, id: string | null | undefined): Row | undefined {
    return id == null ? undefined : this.#readOne(this.#in(db).byId, id);
  }

  all(db: Db): Row[] {
    return this.#read(this.#in(db).all);
  }

  ofStore(db: Db, storeId: string): Row[] {
    return this.#read(this.#in(db).byStore, storeId);
  }

  /** The one that was added last. */
  lastOfStore(db: Db, storeId: string): Row | undefined {
    return this.#readOne(this.#in(db).lastOfStore, storeId);
  }

  withKey(db: Db, key: string): Row[] {
    return this.#read(this.#in(db).byKey, key);
  }

  /** Adds the record, or puts it in the place of the one with its id. */
  put(db: Db, row: Row): Row {
    const { store, key } = this.#options;
    this.#in(db).put.run(row.id, store?.(row) ?? null, key?.(row) ?? null, JSON.stringify(row));
    return row;
  }

  /** Starts from what is stored now, never from a copy read earlier. */
  change(db: Db, id: string, change: ChangeOf<Row>): Row {
    const row = this.get(db, id);
    if (!row) throw new Error(`No record ${id} to change`);
    return this.put(db, changed(row, change));
  }

  remove(db: Db, id: string) {
    this.#in(db).remove.run(id);
  }

  #read(statement: Statement, ...parameters: string[]): Row[] {
    const rows = statement.all(...parameters) as { data: string }[];
    return rows.map((row) => JSON.parse(row.data));
  }

  #readOne(statement: Statement, parameter: string): Row | undefined {
    const row = statement.get(parameter) as { data: string } | undefined;
    return row && JSON.parse(row.data);
  }

  #in(db: Db) {
    let statements = this.#statements.get(db);
    if (!statements) {
      statements = prepare(db, this.#name);
      this.#statements.set(db, statements);
    }
    return statements;
  }
}

/** `table` is one of the names written in this program, never input. */
function prepare(db: Db, table: string) {
  db.exec(`
    create table if not exists ${table} (
      position integer primary key, id text unique not null, store text, key text, data text not null
    );
    create index if not exists ${table}_store on ${table} (store);
    create index if not exists ${table}_key on ${table} (key);
  `);
  const select = (condition: string) =>
    db.prepare(`select data from ${table} ${condition} order by position`);
  return {
    byId: select('where id = ?'),
    all: select(''),
    byStore: select('where store = ?'),
    lastOfStore: db.prepare(
      `select data from ${table} where store = ? order by position desc limit 1`,
    ),
    byKey: select('where key = ?'),
    put: db.prepare(`
      insert into ${table} (id, store, key, data) values (?, ?, ?, ?)
      on conflict (id) do update set store = excluded.store, key = excluded.key, data = excluded.data
    `),
    remove: db.prepare(`delete from ${table} where id = ?`),
  };
}
