import { normalizeSearch } from '@torvi/contracts';

export type Value = string | number | boolean | null;
export type Columns = Record<string, Value>;

type Test<Kept> =
  | Kept
  | readonly Kept[]
  /** Range that includes `from` and excludes `before`. */
  | { from?: Kept | undefined; before?: Kept | undefined }
  | { not: Kept }
  /** Words that must all occur, in any order, in a column made with `searchText`. */
  | { has: string }
  /** Text that must be in the list of a column made with `listText`. */
  | { lists: string }
  /** Texts of which at least one must occur in the column. */
  | { hasAny: readonly string[] }
  /** Values of which the column must have one. Unlike a plain list, this can contain thousands of values. */
  | { oneOf: readonly Kept[] };

/**
 * Conditions for the columns of a record. A record matches if it meets all of them. Undefined conditions are ignored.
 */
export type Condition<Asked extends Columns> = {
  [Name in keyof Asked]?: Test<Asked[Name]> | undefined;
} & {
  anyOf?: readonly Condition<Asked>[] | undefined;
  allOf?: readonly Condition<Asked>[] | undefined;
};

export type Where<Asked extends Columns> = Condition<Asked> | readonly Condition<Asked>[];

/** Returns the texts as one text for search, in lower case and without accents. */
export function searchText(...texts: readonly (string | null | undefined)[]): string {
  return normalizeSearch(texts.join(' '));
}

/** Joins several texts into one column. The test `lists` finds records by one of these texts, compared as a whole. */
export function listText(texts: readonly (string | null)[]): string {
  return `\n${texts.filter(Boolean).join('\n')}\n`;
}

/** A piece of SQL with placeholders, and their values. */
export interface Sql {
  text: string;
  values: (string | number | null)[];
}

/**
 * Builds the SQL for a condition. Throws if the condition contains a column that isn't in `names`, so that input can't
 * get into the SQL.
 */
export function sqlOf<Asked extends Columns>(where: Where<Asked>, names: ReadonlySet<string>): Sql {
  const conditions = Array.isArray(where) ? where : [where];
  const parts = conditions.flatMap((condition) => partsOf(condition, names));
  return joined(parts, ' and ');
}

function partsOf(condition: Condition<Columns>, names: ReadonlySet<string>): Sql[] {
  const { anyOf, allOf = [], ...tests } = condition;
  const parts = Object.entries(tests).flatMap(([name, test]) => {
    if (test === undefined) return [];
    return testOf(quoteColumn(name, names), test);
  });
  parts.push(...allOf.flatMap((each) => partsOf(each, names)));
  if (!anyOf) return parts;
  const choices = anyOf.map((each) => joined(partsOf(each, names), ' and '));
  // An empty condition matches all records. If `anyOf` contains such a condition, `anyOf` has no effect and is left
  // out.
  if (choices.some(({ text }) => text === '')) return parts;
  return [...parts, choices.length > 0 ? joined(choices, ' or ') : { text: 'false', values: [] }];
}

function testOf(column: string, test: Test<Value>): Sql[] {
  if (test === null) return [{ text: `${column} is null`, values: [] }];
  if (typeof test !== 'object') return [{ text: `${column} = ?`, values: [toSqlValue(test)] }];
  if (isList(test)) {
    return [{ text: `${column} in (${test.map(() => '?').join()})`, values: test.map(toSqlValue) }];
  }
  if ('not' in test) return [{ text: `${column} is not ?`, values: [toSqlValue(test.not)] }];
  if ('has' in test) {
    const words = normalizeSearch(test.has).split(' ').filter(Boolean);
    return words.map((word) => ({ text: `instr(${column}, ?)`, values: [word] }));
  }
  if ('lists' in test) return [{ text: `instr(${column}, ?)`, values: [`\n${test.lists}\n`] }];
  if ('hasAny' in test) {
    const parts = test.hasAny.map((each) => ({ text: `instr(${column}, ?)`, values: [each] }));
    return [joined(parts, ' or ')];
  }
  if ('oneOf' in test) {
    const values = [JSON.stringify(test.oneOf)];
    return [{ text: `${column} in (select value from json_each(?))`, values }];
  }
  const { from, before } = test;
  return [
    ...(from === undefined ? [] : [{ text: `${column} >= ?`, values: [toSqlValue(from)] }]),
    ...(before === undefined ? [] : [{ text: `${column} < ?`, values: [toSqlValue(before)] }]),
  ];
}

const isList = (test: object): test is readonly Value[] => Array.isArray(test);

export function toSqlValue(value: Value): string | number | null {
  return typeof value === 'boolean' ? Number(value) : value;
}

/**
 * Builds the SQL for sorting; "-createdAt" puts the latest first. Equal records are in the order in which they were
 * added, or in reverse order if the last column has a "-".
 */
export function orderBySql(order: readonly string[], names: ReadonlySet<string>): string {
  const terms = order.map((each) => {
    const isFalling = each.startsWith('-');
    return `${quoteColumn(isFalling ? each.slice(1) : each, names)}${isFalling ? ' desc' : ''}`;
  });
  const isLastFalling = order.at(-1)?.startsWith('-');
  return [...terms, isLastFalling ? 'position desc' : 'position'].join();
}

export function quoteColumn(name: string, names: ReadonlySet<string>): string {
  if (!names.has(name)) throw new Error(`No column ${name} to ask for`);
  return `"${name}"`;
}

function joined(parts: readonly Sql[], word: ' and ' | ' or '): Sql {
  const texts = parts.map(({ text }) => text);
  return {
    text: texts.length > 1 ? `(${texts.join(word)})` : texts.join(),
    values: parts.flatMap(({ values }) => values),
  };
}
