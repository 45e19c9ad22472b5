import type { PagedList } from '@torvi/contracts';
import type { Statement } from 'libsql';
import type { Db } from './database.ts';
import { openTable } from './openTable.ts';
import {
  type Columns,
  type Condition,
  orderOf,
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

/** Absent fields keep their value. */
export function changed<Row extends object>(row: Row, change: ChangeOf<Row>): Row {
  const given = Object.entries(change).filter(([, value]) => value !== undefined);
  return { ...row, ...Object.fromEntries(given) };
}

interface CollectionOptions<Row, Kept, Name> {
  /** What records are found, sorted and added up by. It is worked out whenever a record is written. */
  columns: (row: Row) => Kept;
  /**
   * One for each way in which lists ask: first the columns that a list names exactly, then its order, then
   * whatever else it looks at. Columns without an index cannot be asked for.
   */
  indexes: readonly (readonly Name[])[];
  /** What a record has until it is told otherwise. Older ones get what is new here when their shop is next opened. */
  plain?: Partial<Row>;
  /** The records stay when their store is deleted. */
  outlivesStore?: boolean;
}

type OrderTerm<Name extends string> = Name | `-${Name}` | '-position';

interface Order<Name extends string> {
  /**
   * "-createdAt" is the latest first. What is equal comes in the order in which it was added, and
   * "-position" turns that round.
   */
  order?: OrderTerm<Name> | readonly OrderTerm<Name>[];
}

type Group<Kept, By extends keyof Kept, Sum extends PropertyKey> = {
  [Name in By]: Kept[Name] extends boolean ? 0 | 1 : Kept[Name];
} & { [Name in Sum]: number } & { count: number };

type Asked<Kept extends Columns, Name extends keyof Kept> = Pick<Kept, Name> & { id: string };

/** A condition that a collection understands, for rules that several lists share. */
export type ConditionOf<Records> =
  Records extends Collection<infer _Row, infer Kept, infer Name>
    ? Condition<Asked<Kept, Name>>
    : never;

const openings: ((db: Db, isOutdated: boolean) => void)[] = [];
const removals: ((db: Db, companyId: string) => Generator<void>)[] = [];

/**
 * Makes all tables, since one that is made while a request is booked would be gone again after its refusal.
 * Those that other code has filled are filled anew from their records.
 */
export function openCollections(db: Db, isOutdated: boolean) {
  for (const open of openings) open(db, isOutdated);
}

/** Forgets whatever belongs to a store and doesn't outlive it, piece by piece. */
export function* removeRecordsOf(db: Db, companyId: string): Generator<void> {
  for (const remove of removals) yield* remove(db, companyId);
}

/** So many at once keep nobody waiting. */
const removedAtOnce = 100;

/**
 * Records of one kind, each kept as JSON under its id. The database finds, sorts, counts and adds them up,
 * so that no answer takes longer the more a shop has sold:
 *
 *   orders.page(db, { companyId, status: ['open', 'ready'] }, { ...query, order: '-createdAt' }, toRow)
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
  /** What names the store of a record, with an index. */
  readonly #ofStore: string;
  readonly #statements = new WeakMap<Db, Map<string, Statement>>();

  /** `table` is a name written in this program, never input. */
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

  /** For what stays short however long a shop trades. */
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
    // Sorted without the records themselves, of which only those of the page are read.
    return this.#read(db, {
      text: `
        select data from (
          select position as place ${text} limit ? offset ?
        ) cross join ${this.#table} on position = place`,
      values: [...values, limit, offset],
    });
  }

  /**
   * Reads records for sums over thousands of them, none of which needs to be kept. Nothing else may happen until
   * the last one is read.
   */
  *stream(
    db: Db,
    where: Where<Asked<Kept, Name>>,
    { order = [] }: Order<Name> = {},
  ): Generator<Row> {
    const { text, values } = this.#listed(where, order);
    yield* this.#rows(db, { text: `select data ${text}`, values });
  }

  /** Reads the records one by one, for long files: each as it is when its turn comes. */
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

  /** The page that was asked for. Only its records are made into rows. */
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

  count(db: Db, where: Where<Asked<Kept, Name>>): number {
    return this.groups(db, where, { by: [] })[0]?.count ?? 0;
  }

  /** How many there are of each kind, and what they add up to: [{ status: 'open', count: 2 }]. */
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

  /** Adds the record, or puts it in the place of the one with its id. */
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

  /** Starts from what is stored now, never from a copy read earlier. */
  change(db: Db, id: string, change: ChangeOf<Row>): Row {
    const row = this.get(db, id);
    if (!row) throw new Error(`No record ${id} to change`);
    return this.put(db, changed(row, change));
  }

  remove(db: Db, id: string) {
    this.#statement(db, `delete from ${this.#table} where id = ?`).run(id);
  }

  /** The records of a store, some at a time. */
  *removeOf(db: Db, companyId: string): Generator<void> {
    const some = this.#statement(
      db,
      `delete from ${this.#table} where position in (
        select position from ${this.#table} where ${this.#ofStore} = ? limit ${removedAtOnce}
      )`,
    );
    while (some.run(companyId).changes > 0) yield;
  }

  #where(where: Where<Asked<Kept, Name>>): Sql {
    const { text, values } = sqlOf(where, this.#asked);
    // Such as { userId: undefined }, which would find the records of everyone.
    if (text === '') throw new Error(`Asked for all of ${this.#table}`);
    return { text: `where ${text}`, values };
  }

  #listed(where: Where<Asked<Kept, Name>>, order: Required<Order<Name>>['order']): Sql {
    const { text, values } = this.#where(where);
    const terms = orderOf([order].flat(), this.#asked);
    return { text: `from ${this.#table} ${text} order by ${terms}`, values };
  }

  #read(db: Db, sql: Sql): Row[] {
    return [...this.#rows(db, sql)];
  }

  /** Each text is let go as soon as it is read: thousands of them would cost more than the reading. */
  *#rows(db: Db, { text, values }: Sql): Generator<Row> {
    const rows = this.#statement(db, text).iterate(...values) as Iterable<{ data: string }>;
    for (const { data } of rows) yield JSON.parse(data);
  }

  #statement(db: Db, text: string): Statement {
    const statements = this.#statements.get(db) ?? new Map<string, Statement>();
    this.#statements.set(db, statements);
    const statement = statements.get(text) ?? db.prepare(text);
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
    openTable(db, table, isOutdated && (() => this.#bringAlong(db)));
  }

  /** Nothing is written where all is as this code would have it. */
  #bringAlong(db: Db) {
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
