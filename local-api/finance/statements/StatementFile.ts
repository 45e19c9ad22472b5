import type { DayKey } from '@torvi/contracts';
import type { Movement } from './directions.ts';

/** Length at which texts of a bank line are cut. Comparing longer ones with names could stop the server for minutes. */
export const maxBankTextLength = 500;

/** Content of a bank statement file, with the amounts as the bank wrote them: expenses may be positive or negative. */
export interface StatementFile {
  lines: Movement[];
  /** Number of lines that couldn't be read. */
  unread: number;
  /** Whether a CSV file contains the word "Débito", which may mean an expense or a debit card. */
  mentionsDebits?: boolean;
  periodStart: DayKey | null;
  periodEnd: DayKey | null;
  balanceCents: number | null;
  balanceDate: DayKey | null;
}
