import { type PermissionKey, zoneOffsetMinutes } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';

/** How a spreadsheet and a printed table write the values of a column. */
export type CellKind = 'text' | 'money' | 'quantity' | 'unit' | 'day' | 'moment';

/** Figures stand at the right of their column, all else at its left. */
export const isFigure = (kind: CellKind) => kind === 'money' || kind === 'quantity';

/** Dates carry the clock of the store in their UTC fields. */
export type Cell = string | number | Date | null;

interface ColumnOptions {
  /** Without it the file lacks the column. */
  right?: PermissionKey;
  /** In characters. */
  width?: number;
  /** A printed page has no room for it. */
  inSheetsOnly?: boolean;
  /** It only takes room of a printed page where a row has it. */
  isRare?: boolean;
  /**
   * The printed table ends with what it adds up to: of balances the debts alone, of quantities nothing where kilos
   * stand among pieces.
   */
  isSummed?: boolean | 'debts';
}

interface Column<Row> extends ColumnOptions {
  kind: CellKind;
  title: string;
  width: number;
  /** Money in cents, days as "2026-03-05", moments in ISO form. */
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
/** What the quantities of its row are counted in. */
export const unit = columnOf('unit', 8);
export const day = columnOf('day', 11);
export const moment = columnOf('moment', 16);

/** The first moment of the period, and the first one after it. */
export interface Period {
  from: string;
  before: string;
}

interface ReportFacts {
  type: string;
  label: string;
  description: string;
  fileName: string;
  /** What it takes to see the same in the app. */
  right?: PermissionKey;
  /** Without a period, it tells how things stand today. */
  usesPeriod: boolean;
  /** This month and this year end with their last day, not today. */
  looksAhead?: true;
}

interface ReportOptions<Row> extends ReportFacts {
  columns: readonly Column<Row>[];
  rows: (call: Call, period: Period) => Iterable<Row>;
}

type TableColumn = Omit<Column<never>, 'value' | 'right'>;

export interface Table {
  columns: readonly TableColumn[];
  /** Read from the records as it is gone through. */
  rows: Iterable<Cell[]>;
}

export interface Report extends ReportFacts {
  /** What the caller may see of it. */
  table: (call: Call, period: Period, timezone: string) => Table;
}

/** A report that can be taken along as a file. `reports` lists them all. */
export function report<Row>({ columns, rows, ...facts }: ReportOptions<Row>): Report {
  return {
    ...facts,
    table(call, period, timezone) {
      const shown = columns.filter(({ right }) => right === undefined || call.can(right));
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
