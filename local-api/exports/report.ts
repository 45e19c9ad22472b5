import { type PermissionKey, zoneOffsetMinutes } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';

/** Kind of the values in a column, which decides on their format in spreadsheets and PDFs. */
export type CellKind = 'text' | 'money' | 'quantity' | 'unit' | 'day' | 'moment';

/** Tells whether a column contains numbers, which are aligned to the right. */
export const isFigure = (kind: CellKind) => kind === 'money' || kind === 'quantity';

/** Value of a cell. A `Date` has the store's local time in its UTC fields. */
export type Cell = string | number | Date | null;

interface ColumnOptions {
  /** Permission that users need to get this column. Absent: none. */
  permission?: PermissionKey;
  /** Width in characters. */
  width?: number;
  /** Whether PDFs leave the column out, because their pages are too narrow. */
  inSheetsOnly?: boolean;
  /** Whether PDFs leave the column out if none of its cells has a value. */
  isRare?: boolean;
  /**
   * Whether PDFs show the column's total. With "debts", only negative balances are added up. Quantities have no total
   * if their units differ.
   */
  isSummed?: boolean | 'debts';
}

interface Column<Row> extends ColumnOptions {
  kind: CellKind;
  title: string;
  width: number;
  /** Returns the value for a row: money in cents, days as "2026-03-05", moments as ISO strings. */
  value: (row: Row) => string | number | null | undefined;
}

const columnOf =
  (kind: CellKind, usualWidth: number) =>
  <Row>(
    title: string,
    value: Column<Row>['value'],
    { width = usualWidth, ...options }: ColumnOptions = {},
  ): Column<Row> => ({ kind, title, value, width, ...options });

export const text = columnOf('text', 16);
export const money = columnOf('money', 12);
export const quantity = columnOf('quantity', 10);
/** Column for the unit of the quantities in the same row. */
export const unit = columnOf('unit', 8);
export const day = columnOf('day', 11);
export const moment = columnOf('moment', 16);

/** A period that includes `from` and excludes `before`, both as ISO strings. */
export interface Period {
  from: string;
  before: string;
}

interface ReportFacts {
  type: string;
  label: string;
  description: string;
  fileName: string;
  /** Permission that users need to see the same data in the app. Absent: none. */
  right?: PermissionKey;
  /** Whether the report covers a period. If not, it shows the current state. */
  usesPeriod: boolean;
  /** Whether "this month" and "this year" include the days after today. */
  looksAhead?: true;
}

interface ReportOptions<Row> extends ReportFacts {
  columns: readonly Column<Row>[];
  rows: (call: Call, period: Period) => Iterable<Row>;
}

type TableColumn = Omit<Column<never>, 'value' | 'right'>;

export interface Table {
  columns: readonly TableColumn[];
  /** Rows, each of which is read from the database only when it is needed. */
  rows: Iterable<Cell[]>;
}

export interface Report extends ReportFacts {
  /** Returns the report's columns and rows, without the columns that the user may not see. */
  table: (call: Call, period: Period, timezone: string) => Table;
}

/** Defines a report that users can export as a file. It must also be listed in `reports`. */
export function report<Row>({ columns, rows, ...facts }: ReportOptions<Row>): Report {
  return {
    ...facts,
    table(call, period, timezone) {
      const shown = columns.filter(
        ({ permission }) => permission === undefined || call.can(permission),
      );
      const cellsOf = (row: Row) => {
        if (call.signal.aborted)
          throw refuse.unavailable('Ninguém espera mais por este relatório.');
        return shown.map(({ kind, value }) => cellOf(kind, value(row), timezone));
      };
      return { columns: shown, rows: mapped(rows(call, period), cellsOf) };
    },
  };
}

function cellOf(kind: CellKind, value: string | number | null | undefined, timezone: string): Cell {
  if (value === null || value === undefined || value === '') return null;
  if (kind === 'money') return Number(value) / 100;
  if (kind === 'day') return new Date(value);
  if (kind !== 'moment') return value;
  const time = new Date(value).getTime();
  return new Date(time + zoneOffsetMinutes(time, timezone) * 60_000);
}

function* mapped<From, To>(items: Iterable<From>, change: (item: From) => To): Generator<To> {
  for (const item of items) yield change(item);
}
