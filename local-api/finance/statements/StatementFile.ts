import type { DayKey } from '@torvi/contracts';
import type { Movement } from './directions.ts';

/** What a bank wrote into a file, before it is known what its signs mean. */
export interface StatementFile {
  lines: Movement[];
  /** Lines that could not be read. */
  unread: number;
  /** A table says "Débito" somewhere, which may be a card or an expense. */
  mentionsDebits?: boolean;
  periodStart: DayKey | null;
  periodEnd: DayKey | null;
  balanceCents: number | null;
  balanceDate: DayKey | null;
}
