import type { PagedList } from '@torvi/contracts';
import type { Statement } from 'libsql';
import type { Db } from './database.ts';
import { openTable } from './openTable.ts';
import { prepareSimilarSearch, similarRows } from './similarSearch.ts';
import { soundsOf } from './similarText.ts';
import { checkTimeLimit } from './timeLimit.ts';
import {
  type Columns,
  type Condition,
  orderBySql,
  quoteColumn,
  type Sql,
  sqlOf,
  toSqlValue,
  type Where,
} from './where.ts';

export interface Stored {
  id: string;
}

export type ChangeOf<Row> = { [Field in keyof Row]?: Row[Field] | undefined };

/** Returns a copy of a record with the changed fields. Fields that are undefined in `change` keep their value. */
export function changed<Row extends object>(row: Row, change: ChangeOf<Row>): Row {
  const given = Object.entries(change).filter(([, value]) => value !== undefined);
  return { ...row, ...Object.fromEntries(given) };
}

interface CollectionOptions<Row, Kept, Name> {
  /** Returns the values by which records can be filtered, sorted and summed. Called whenever a record is written. */
  columns: (row: Row) => Kept;
  /**
   * Database indexes, one for each kind of query. Each lists its columns in this order: columns that are compared with
   * exact values, columns to sort by, all others. Queries can only use columns that are in an index.
   */
  indexes: readonly (readonly Name[])[];
  /** Default values of fields. Older records that lack such a field get it when a new version opens the database. */
  plain?: Partial<Row>;
  /** Whether the records stay when their store is deleted. */
  outlivesStore?: boolean;
}

type OrderTerm<Name extends string> = Name | `-${Name}` | '-position';

interface Order<Name extends string> {
  /**
   * Columns to sort by; "-createdAt" puts the latest first. Equal records are in the order in which they were added, or
   * in reverse order if the last column has a "-".
   */
  order?: OrderTerm<Name> | readonly OrderTerm<Name>[];
}

type Group<Kept, By extends keyof Kept, Sum extends PropertyKey> = {
  [Name in By]: Kept[Name] extends boolean ? 0 | 1 : Kept[Name];
} & { [Name in Sum]: number } & { count: number };

type Asked<Kept extends Columns, Name extends keyof Kept> = Pick<Kept, Name> & {
  id: string;
  position: number;
};

interface Search<Kept extends Columns, Name extends keyof Kept> {
  /** Search text. Empty: the list isn't searched. */
  typed: string;
  /**
   * Conditions for the searched records. Similar words are only looked for if none of these records has all typed words.
   */
  among: readonly Condition<Asked<Kept, Name>>[];
}

interface FullSearch<Kept extends Columns, Name extends keyof Kept> extends Search<Kept, Name> {
  /** Condition for the records that have all typed words. */
  exact: Condition<Asked<Kept, Name>>;
  /** Whether records with words that sound the same are listed together with those that have the typed words. */
  bySound?: boolean;
}

/** Type of a query's condition for the given collection. Used for conditions that several queries share. */
export type ConditionOf<Records> =
  Records extends Collection<infer _Row, infer Kept, infer Name>
    ? Condition<Asked<Kept, Name>>
    : never;

const openings: ((db: Db, isOutdated: boolean) => void)[] = [];
const removals: ((db: Db, companyId: string) => Generator<void>)[] = [];

/**
 * Creates the tables of all collections. Must run before the first request: a table that is created during a request is
 * lost if the request is refused. If `isOutdated`, other code has written the tables, so their columns are calculated
 * again.
 */
export function openCollections(db: Db, isOutdated: boolean) {
  for (const open of openings) open(db, isOutdated);
}

/**
 * Deletes a store's records in all collections without `outlivesStore`. Yields after each batch, so that the server can
 * answer requests.
 */
export function* removeRecordsOf(db: Db, companyId: string): Generator<void> {
  for (const remove of removals) yield* remove(db, companyId);
}

/** Number of records deleted in one batch, small enough not to delay requests. */
const removedAtOnce = 100;

/**
 * Maximum number of prepared statements that a collection keeps. The SQL of a search depends on the typed words, so there
 * is no limit to different statements.
 */
const maxStatements = 200;

/**
 * Records of one kind, stored as JSON in a table of their own. The database filters, sorts, counts and sums them, so
 * that responses stay fast however many sales a store has:
 *
 * orders.page(db, { companyId, status: ['open', 'ready'] }, { ...query, order: '-createdAt' }, toRow)
 */
export class Collection<
  Row extends Stored,
  Kept extends Columns = Record<never, never>,
  const Name extends keyof Kept & string = never,
> {
  readonly #table: string;
  readonly #columnsOf: ((row: Row) => Kept) | undefined;
  readonly #plain: Partial<Row>;
  readonly #indexes: readonly (readonly string[])[];
  readonly #names: readonly string[];
  readonly #asked: ReadonlySet<string>;
  /** SQL expression for the id of a record's store. It has an index. */
  readonly #ofStore: string;
  readonly #statements = new WeakMap<Db, Map<string, Statement>>();

  /** `table` becomes part of the SQL as it is, so it must never contain user input. */
  constructor(table: string, options?: CollectionOptions<Row, Kept, Name>) {
    this.#table = table;
    this.#columnsOf = options?.columns;
    this.#plain = options?.plain ?? {};
    this.#indexes = options?.indexes ?? [];
    this.#names = [...new Set(this.#indexes.flat())];
    this.#asked = new Set(['id', 'position', ...this.#names]);
    openings.push((db, isOutdated) => this.#open(db, isOutdated));
    const isListedByStore = this.#indexes.some(([first]) => first === 'companyId');
    this.#ofStore = isListedByStore ? '"companyId"' : "data ->> 'companyId'";
    if (!options?.outlivesStore) removals.push((db, companyId) => this.removeOf(db, companyId));
  }

  get(db: Db, id: string | null | undefined): Row | undefined {
    if (id == null) return undefined;
    return this.#read(db, {
      text: `select data from ${this.#table} where id = ?`,
      values: [id],
    })[0];
  }

  /** Returns all records. Only for collections that stay small. */
  all(db: Db): Row[] {
    return this.#read(db, {
      text: `select data from ${this.#table} order by position`,
      values: [],
    });
  }

  find(
    db: Db,
    where: Where<Asked<Kept, Name>>,
    { order = [], limit = -1, offset = 0 }: Order<Name> & { limit?: number; offset?: number } = {},
  ): Row[] {
    const { text, values } = this.#listed(where, order);
    // The inner query sorts without reading the JSON of the records. Only the records of the requested page are read.
    return this.#read(db, {
      text: `
        select data from (
          select position as place ${text} limit ? offset ?
        ) cross join ${this.#table} on position = place`,
      values: [...values, limit, offset],
    });
  }

  /**
   * Reads records one at a time with a single query, so that sums over thousands of records don't keep all of them in
   * memory. The caller must read all records before it uses the database again.
   */
  *stream(
    db: Db,
    where: Where<Asked<Kept, Name>>,
    { order = [] }: Order<Name> = {},
  ): Generator<Row> {
    const { text, values } = this.#listed(where, order);
    yield* this.#rows(db, { text: `select data ${text}`, values });
  }

  /**
   * Reads each record with a query of its own, only when it is needed. So the server can answer other requests while it
   * writes a long file.
   */
  *each(db: Db, where: Where<Asked<Kept, Name>>, { order = [] }: Order<Name> = {}): Generator<Row> {
    const { text, values } = this.#where(where);
    const listed = this.#listed(where, order);
    const places = this.#statement(db, `select position ${listed.text}`).all(...values);
    for (const { position } of places as { position: number }[]) {
      yield* this.#read(db, {
        text: `select data from ${this.#table} ${text} and position = ?`,
        values: [...values, position],
      });
    }
  }

  first(db: Db, where: Where<Asked<Kept, Name>>, order: Order<Name> = {}): Row | undefined {
    return this.find(db, where, { ...order, limit: 1 })[0];
  }

  /** Returns one page of records, converted with `toRow`, and the total number of records. */
  page<Shown>(
    db: Db,
    where: Where<Asked<Kept, Name>>,
    { page, pageSize, order = [] }: Order<Name> & { page: number; pageSize: number },
    toRow: (record: Row) => Shown,
  ): PagedList<Shown> {
    const found = this.find(db, where, { order, limit: pageSize, offset: (page - 1) * pageSize });
    return {
      items: found.map((each) => toRow(each)),
      page,
      pageSize,
      total: this.count(db, where),
    };
  }

  /**
   * Returns the result of `list` for the records that have all typed words. If no record has them, returns its result
   * for the records that have other forms of them, or similar words. It is marked with `isSimilar` if these are other
   * words. The collection must have the column `similarText`.
   */
  search<Page extends { total: number }>(
    db: Db,
    { exact, bySound = false, ...search }: FullSearch<Kept, Name>,
    list: (found: Condition<Asked<Kept, Name>>) => Page,
  ): Page & { isSimilar?: true } {
    if (search.typed.trim() === '') return list({});
    const page = list(bySound ? this.#orSounding(db, exact, search) : exact);
    if ((page.total > 0 && !bySound) || this.#has(db, [...search.among, exact])) return page;
    const similar = this.similar(db, search);
    const similarPage = similar && list(similar.found);
    if (!similarPage?.total) return page;
    return similar?.isSimilar ? { ...similarPage, isSimilar: true } : similarPage;
  }

  /**
   * Returns the condition for the records that have other forms of the typed words, or similar words. Also returns the
   * prepared search, which can be used for parts of these records. Undefined: there are none.
   */
  similar(db: Db, { typed, among }: Search<Kept, Name>) {
    const isKnown = (key: string) => this.#has(db, [...among, this.#withSimilar([` ${key} `])]);
    const search = prepareSimilarSearch(typed, isKnown);
    const hints = search.hints.map((each) => this.#withSimilar(each));
    const { text, values } = this.#where([...among, ...hints]);
    const all = this.#statement(
      db,
      `select position, similarText as words from ${this.#table} ${text}`,
    ).all(...values) as { position: number; words: string }[];
    const { rows, isSimilar } = similarRows(all, search, ({ words }) => words);
    if (rows.length === 0) return undefined;
    const position = { oneOf: rows.map((row) => row.position) };
    return { found: { position } as Condition<Asked<Kept, Name>>, isSimilar, search };
  }

  count(db: Db, where: Where<Asked<Kept, Name>>): number {
    return this.groups(db, where, { by: [] })[0]?.count ?? 0;
  }

  /**
   * Counts records for each value of the columns `by`, and adds up the columns `sum`: [{ status: 'open', count: 2 }].
   */
  groups<By extends Name = never, Sum extends Name = never>(
    db: Db,
    where: Where<Asked<Kept, Name>>,
    { by, sum = [] }: { by: readonly By[]; sum?: readonly Sum[] },
  ): Group<Kept, By, Sum>[] {
    const { text, values } = this.#where(where);
    const kinds = by.map((name) => quoteColumn(name, this.#asked));
    const sums = sum
      .map((name) => quoteColumn(name, this.#asked))
      .map((name) => `total(${name}) as ${name}`);
    const groups = kinds.length > 0 ? `group by ${kinds.join()}` : '';
    return this.#statement(
      db,
      `select ${[...kinds, ...sums, 'count(*) as count'].join()} from ${this.#table} ${text} ${groups}`,
    ).all(...values) as Group<Kept, By, Sum>[];
  }

  /** Adds a record, or replaces the one with the same id. */
  put(db: Db, row: Row): Row {
    const columns = ['id', 'data', ...this.#names.map((name) => `"${name}"`)];
    const places = columns.map(() => '?').join();
    const changes = columns.map((column) => `${column} = excluded.${column}`).join();
    this.#statement(
      db,
      `insert into ${this.#table} (${columns.join()}) values (${places})
        on conflict (id) do update set ${changes}`,
    ).run(row.id, JSON.stringify(row), ...this.#kept(row));
    return row;
  }

  /**
   * Changes some fields of a record. The other fields keep the values that are stored now, even if the caller has an
   * older copy of the record.
   */
  change(db: Db, id: string, change: ChangeOf<Row>): Row {
    const row = this.get(db, id);
    if (!row) throw new Error(`No record ${id} to change`);
    return this.put(db, changed(row, change));
  }

  remove(db: Db, id: string) {
    this.#statement(db, `delete from ${this.#table} where id = ?`).run(id);
  }

  /** Deletes a store's records in batches, and yields after each. */
  removeOf(db: Db, companyId: string): Generator<void> {
    return this.#removeInBatches(db, { text: `where ${this.#ofStore} = ?`, values: [companyId] });
  }

  /** Deletes all matching records in batches without reading them, and yields after each batch. */
  removeWhere(db: Db, where: Where<Asked<Kept, Name>>): Generator<void> {
    return this.#removeInBatches(db, this.#where(where));
  }

  *#removeInBatches(db: Db, { text, values }: Sql): Generator<void> {
    const some = this.#statement(
      db,
      `delete from ${this.#table} where position in (
        select position from ${this.#table} ${text} limit ${removedAtOnce}
      )`,
    );
    while (some.run(...values).changes > 0) yield;
  }

  /** Returns the condition for records of which the column `similarText` has at least one of the texts. */
  #withSimilar(hasAny: readonly string[]): Condition<Asked<Kept, Name>> {
    return { similarText: { hasAny } } as Condition<Asked<Kept, Name>>;
  }

  /** Extends a condition to records that have words that sound like the typed ones. */
  #orSounding(
    db: Db,
    exact: Condition<Asked<Kept, Name>>,
    { typed, among }: Search<Kept, Name>,
  ): Condition<Asked<Kept, Name>> {
    const sounds = soundsOf(typed).map((each) => this.#withSimilar(each));
    if (sounds.length === 0) return exact;
    const { text, values } = this.#where([...among, ...sounds]);
    const sql = `select position from ${this.#table} ${text}`;
    const position = {
      oneOf: this.#statement(db, sql)
        .pluck()
        .all(...values),
    };
    return { anyOf: [exact, { position }] } as Condition<Asked<Kept, Name>>;
  }

  #has(db: Db, where: Where<Asked<Kept, Name>>): boolean {
    const { text, values } = this.#where(where);
    const sql = `select 1 from ${this.#table} ${text} limit 1`;
    return this.#statement(db, sql).get(...values) !== undefined;
  }

  #where(where: Where<Asked<Kept, Name>>): Sql {
    const { text, values } = sqlOf(where, this.#asked);
    // An empty condition, such as { userId: undefined }, would return the records of all stores.
    if (text === '') throw new Error(`Asked for all of ${this.#table}`);
    return { text: `where ${text}`, values };
  }

  #listed(where: Where<Asked<Kept, Name>>, order: Required<Order<Name>>['order']): Sql {
    const { text, values } = this.#where(where);
    const terms = orderBySql([order].flat(), this.#asked);
    return { text: `from ${this.#table} ${text} order by ${terms}`, values };
  }

  #read(db: Db, sql: Sql): Row[] {
    return [...this.#rows(db, sql)];
  }

  /**
   * Parses each record as soon as it is read, because keeping the JSON texts of thousands of records in memory would be
   * slow.
   */
  *#rows(db: Db, { text, values }: Sql): Generator<Row> {
    const statement = this.#statement(db, text);
    const rows = statement.iterate(...values) as Iterable<{ data: string }>;
    let isComplete = false;
    try {
      for (const { data } of rows) {
        checkTimeLimit();
        yield JSON.parse(data);
      }
      isComplete = true;
    } finally {
      // Ends the query. If it stayed open, closing the database would leave the latest changes in the log file (WAL).
      // After the last record it has ended already, and `get` would run it again.
      if (!isComplete) statement.get();
    }
  }

  #statement(db: Db, text: string): Statement {
    checkTimeLimit();
    const statements = this.#statements.get(db) ?? new Map<string, Statement>();
    this.#statements.set(db, statements);
    const statement = statements.get(text) ?? db.prepare(text);
    if (statements.size >= maxStatements) statements.clear();
    statements.set(text, statement);
    return statement;
  }

  #kept(row: Row) {
    const kept = this.#columnsOf?.(row);
    return this.#names.map((name) => toSqlValue(kept?.[name] ?? null));
  }

  #open(db: Db, isOutdated: boolean) {
    const indexes = new Map<string, string>();
    if (this.#ofStore !== '"companyId"') indexes.set(`${this.#table} of store`, this.#ofStore);
    for (const index of this.#indexes) {
      indexes.set(`${this.#table} ${index.join(' ')}`, index.map((name) => `"${name}"`).join());
    }
    const table = { name: this.#table, columns: this.#names, indexes };
    openTable(db, table, isOutdated && (() => this.#migrateRecords(db)));
  }

  /**
   * Adds missing default values to the records, and calculates their columns again with the current code. Records that
   * are up to date aren't written.
   */
  #migrateRecords(db: Db) {
    type KeptRow = Record<string, unknown> & { data: string };
    const rows = db.prepare(`select * from ${this.#table}`).iterate() as Iterable<KeptRow>;
    const fields = Object.keys(this.#plain);
    const outdated: string[] = [];
    for (const before of rows) {
      const row: Row = JSON.parse(before.data);
      const isAsNow =
        fields.every((field) => field in row) &&
        this.#kept(row).every((value, index) => value === before[this.#names[index] ?? '']);
      if (!isAsNow) outdated.push(row.id);
    }
    for (const id of outdated) {
      const kept = this.get(db, id);
      if (kept) this.put(db, { ...this.#plain, ...kept });
    }
  }
}
