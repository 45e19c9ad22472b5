import {
  addDays,
  countLabel,
  daysBetween,
  type EntryType,
  earlierDay,
  formatOrderNumber,
  groupedBy,
  isBoundEntry,
  isLikeAmount,
  joined,
  lacksFine,
  laterDay,
  type MatchSuggestion,
  mostBillChange,
  roundHalfUp,
  signedCentsOf,
} from '@torvi/contracts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { checkTimeLimit } from '../../database/timeLimit.ts';
import { financeAccounts } from '../accounts.ts';
import { entries, type StoredEntry } from '../entries.ts';
import { accountIdReader } from '../moneyRoutes.ts';
import { type StoredTaking, takings } from '../takings.ts';
import { namesCustomer, sharesName } from './names.ts';
import { type StoredStatementLine, statementLines } from './statements.ts';

const mostDays = 5;
/** Maximum number of days between a bank line and the customer payment that was recorded for it later. */
const mostDaysLate = 45;
const mostSuggestions = 20;

/** Entry or customer payment that may match a line of the bank statement. */
interface Candidate extends Omit<MatchSuggestion, 'reason' | 'score' | 'isUndone'> {
  type: EntryType;
  /** Name of the account, if the entry was paid in another account than that of the statement. Otherwise null. */
  elsewhere: string | null;
  /** Null: the candidate is a customer payment. */
  entry: StoredEntry | null;
  /** Name of the customer. Null: unknown. */
  customer: string | null;
  /** Whether this customer payment may have reached the account long before it was recorded. Card payments can't. */
  mayBeLate: boolean;
  /**
   * Whether this is a reversed customer payment, or its reversal, and the statement doesn't show both. The payment was
   * then probably recorded by mistake, and the bank line belongs to something else.
   */
  isUndone: boolean;
}

export interface Suggestions {
  autoSuggestion: MatchSuggestion | null;
  suggestions: MatchSuggestion[];
}

/**
 * Returns a function that suggests matches for a line. `lines`: all lines of the page, which must be of one account.
 * The database is searched only once for all of them.
 */
export function suggestionReader(
  db: Db,
  lines: readonly StoredStatementLine[],
): (line: StoredStatementLine) => Suggestions {
  const candidates = candidatesFor(db, lines);
  const byAmount = groupedBy(candidates, signedCentsOf);
  // If a line has exactly the amount of a bill, they probably belong together. The bill then isn't suggested for lines
  // with other amounts, not even on other pages.
  const known = groupedBy(
    statementLines.groups(
      db,
      { ...unmatchedLines(lines), day: daysAround(lines, 2 * mostDays) },
      { by: ['day', 'amountCents'] },
    ),
    ({ amountCents }) => amountCents,
  );
  const adjustable = candidates.filter(
    (bill) =>
      bill.entry !== null && !known.get(signedCentsOf(bill))?.some((line) => isNear(bill, line)),
  );
  /**
   * Tells whether another line near the day of the payment names the customer. The payment then belongs to that line.
   */
  const hasOwnLine = (payment: Candidate) =>
    statementLines
      .find(db, {
        ...unmatchedLines(lines),
        amountCents: payment.amountCents,
        day: daysAround([{ day: payment.date }], mostDays),
      })
      .some((other) => namesPayer(other, payment));

  return (line) => {
    checkTimeLimit();
    const equal = byAmount.get(line.amountCents) ?? [];
    const nearEqual = equal.filter((each) => isNear(each, line));
    const late = latePaymentsFor(line, equal);
    // Entries of another amount are only suggested if nothing explains the exact amount.
    const isExplained =
      nearEqual.some((each) => !each.isUndone) || late.some((payment) => namesPayer(line, payment));
    const near = isExplained
      ? nearEqual
      : adjustable.filter((bill) => isLike(bill, line) && isNear(bill, line)).concat(nearEqual);
    const ranked = [
      ...near.map((bill) => ({ bill, score: scoreOf(bill, line) })),
      ...late.map((bill) => ({ bill, score: lateScoreOf(bill, line) })),
    ].sort((a, b) => b.score - a.score);
    const suggestions = ranked
      .slice(0, mostSuggestions)
      .map(({ bill, score }) => suggestionOf(bill, line, score));

    const [best, next] = ranked;
    // If two suggestions fit equally well, the user has to choose.
    const isClear = best !== undefined && best.score > (next?.score ?? 0);
    const isSafe = (bill: Candidate) => {
      if (bill.isUndone) return false;
      if (late.includes(bill)) return namesPayer(line, bill) && !hasOwnLine(bill);
      // If the line also fits a bill that was paid with a fine, the pending bill is probably the next installment, so
      // it isn't suggested automatically.
      return bill.paid || !near.some(({ entry }) => entry && lacksFine(entry, line));
    };
    const isSuggested = isClear && !best.bill.elsewhere && isSafe(best.bill);
    return { autoSuggestion: (isSuggested && suggestions[0]) || null, suggestions };
  };
}

const unmatchedLines = (lines: readonly StoredStatementLine[]) => ({
  accountId: lines[0]?.accountId ?? '',
  status: ['pending', 'created', 'ignored'] as const,
});

const isNear = ({ date }: Candidate, { day }: Pick<StoredStatementLine, 'day'>) =>
  Math.abs(daysBetween(day, date)) <= mostDays;

/** Returns the customer payments that were recorded more than 5 days after the day of the bank line. */
function latePaymentsFor({ day }: StoredStatementLine, equal: readonly Candidate[]): Candidate[] {
  const lastNear = addDays(day, mostDays);
  const lastRecorded = addDays(day, mostDaysLate);
  return equal.filter(
    ({ date, mayBeLate }) => mayBeLate && date > lastNear && date <= lastRecorded,
  );
}

/**
 * Tells whether the line names the customer of a payment. Without a known customer, the description doesn't count,
 * because it may name a bank.
 */
const namesPayer = (line: StoredStatementLine, payment: Candidate) =>
  payment.customer !== null && namesCustomer(line, payment);

/** Score of payments that the bank line probably doesn't show. They come last in the list. */
const lowestScore = 1;

/**
 * Returns the score of a payment that was recorded late. It is always lower than the score of a payment recorded in
 * time. Payments by a customer whose name is in the line get the higher scores.
 */
function lateScoreOf(payment: Candidate, line: StoredStatementLine): number {
  if (payment.isUndone) return lowestScore;
  const highest = namesPayer(line, payment) ? 39 : 19;
  return Math.max(1, highest - roundHalfUp(daysBetween(line.day, payment.date) / 3));
}

/**
 * Largest difference between a customer's debt and her payment that a fee or interest may cause, as a share of the
 * debt.
 */
const mostFee = 0.1;

/**
 * Tells whether a line may match an entry with another amount. If the user accepts the match, the entry gets the amount
 * of the line.
 */
function isLike(bill: Candidate, line: StoredStatementLine): boolean {
  const cents = Math.abs(line.amountCents);
  if (bill.type !== (line.amountCents < 0 ? 'expense' : 'income')) return false;
  // The amounts are compared first, because comparing words takes longer.
  if (!isLikeAmount(bill.amountCents, cents)) return false;
  if (bill.paid) {
    const { entry, date } = bill;
    // A bill that was paid in time has no fine.
    return entry !== null && date > entry.dueDate && lacksFine(entry, line);
  }
  const difference = Math.abs(bill.amountCents - cents);
  if (bill.type === 'income') {
    // A deposit that differs more from the debt is probably a partial payment. A deposit with another person's name
    // comes from another customer.
    return difference < bill.amountCents * mostFee && namesCustomer(line, bill);
  }
  return difference <= bill.amountCents * mostBillChange || sharesName(line, bill);
}

function scoreOf(bill: Candidate, line: StoredStatementLine): number {
  if (bill.isUndone) return lowestScore;
  const cents = Math.abs(line.amountCents);
  const difference = Math.abs(cents - bill.amountCents) / Math.max(cents, bill.amountCents);
  const days = Math.abs(daysBetween(line.day, bill.date));
  const closeness = 90 - 10 * days + (sharesName(line, bill) ? 10 : 0) - (bill.elsewhere ? 20 : 0);
  return Math.max(1, closeness - roundHalfUp(50 * difference));
}

function suggestionOf(bill: Candidate, line: StoredStatementLine, score: number): MatchSuggestion {
  const { type, elsewhere, entry, customer, mayBeLate, isUndone, ...candidate } = bill;
  const days = daysBetween(line.day, bill.date);
  const distance = countLabel(Math.abs(days), 'dia', 'dias');
  const reasons = [days === 0 ? 'mesmo dia' : `${distance} ${days < 0 ? 'antes' : 'depois'}`];
  if (sharesName(line, bill)) reasons.push('nome parecido');
  if (elsewhere) reasons.push(`está em ${elsewhere}`);
  if (isUndone && type === 'income') reasons.push('estornado depois');
  if (bill.amountCents !== Math.abs(line.amountCents)) reasons.push('passa a ter o valor do banco');
  return { ...candidate, reason: reasons.join(', '), score, ...(isUndone && { isUndone }) };
}

function daysAround(lines: readonly Pick<StoredStatementLine, 'day'>[], count: number) {
  const days = lines.map(({ day }) => day);
  if (days.length === 0) return undefined;
  return {
    from: addDays(days.reduce(earlierDay), -count),
    before: addDays(days.reduce(laterDay), count + 1),
  };
}

function candidatesFor(db: Db, lines: readonly StoredStatementLine[]): Candidate[] {
  const [line] = lines;
  if (!line) return [];
  const { companyId, accountId } = line;
  const period = daysAround(lines, mostDays);
  const amounts = [...new Set(lines.map(({ amountCents }) => amountCents))];
  // Includes bills with a lower amount than the line, because they may have been entered without a fine.
  const billsUpTo = (cents: number) => ({
    type: 'expense' as const,
    amountCents: { from: Math.floor(cents / (1 + mostBillChange)), before: cents + 1 },
  });
  const anyOf = [
    { type: 'income' as const, amountCents: amounts },
    ...amounts.filter((cents) => cents < 0).map((cents) => billsUpTo(-cents)),
  ];
  const free = { companyId, reconciled: false };
  return [
    ...entries.find(db, { ...free, status: 'pending', dueDate: period }),
    ...entries
      .find(db, { ...free, anyOf, status: 'paid', paidOn: period })
      .filter((entry) => !isBoundElsewhere(entry, accountId)),
  ]
    .map((entry) => entryCandidate(db, entry, accountId))
    .concat(
      takings
        .find(db, {
          ...free,
          landsOn: { from: period?.from, before: daysAround(lines, mostDaysLate)?.before },
          netCents: amounts,
        })
        .filter(landsIn(db, line))
        .map((taking) => takingCandidate(db, taking, isProbablyMistake(db, taking, accountId))),
    );
}

/** Returns the reversal of a customer payment, or the payment of a reversal. Undefined: the payment is in force. */
const counterpartOf = (db: Db, { id, amountCents }: StoredTaking): StoredTaking | undefined =>
  takings.get(db, amountCents > 0 ? `${id}:back` : id.replace(/:back$/, ''));

/**
 * Tells whether a customer payment was wholly reversed, without the statement showing both the payment and its
 * reversal. After a partial reversal, the store has kept some of the money, so the payment wasn't a mistake.
 */
function isProbablyMistake(db: Db, taking: StoredTaking, accountId: string): boolean {
  const counterpart = counterpartOf(db, taking);
  if (counterpart?.netCents !== -taking.netCents) return false;
  return ![taking, counterpart].every((each) => isOnStatement(db, each, accountId));
}

/** Tells whether the statement has a line for this payment that can't belong to another payment of the same amount. */
function isOnStatement(
  db: Db,
  { companyId, reconciled, netCents, landsOn }: StoredTaking,
  accountId: string,
): boolean {
  if (reconciled) return true;
  const day = daysAround([{ day: landsOn }], mostDays);
  const status = ['pending', 'ignored'] as const;
  const others = takings
    .find(db, { companyId, reconciled: false, netCents, landsOn: day })
    .filter(landsIn(db, { companyId, accountId }))
    .filter((each) => !counterpartOf(db, each));
  return (
    statementLines.count(db, { accountId, status, amountCents: netCents, day }) > others.length
  );
}

/** Returns a function that tells whether a customer payment is in the account of the line, or has no account yet. */
function landsIn(
  db: Db,
  { companyId, accountId }: Pick<StoredStatementLine, 'companyId' | 'accountId'>,
) {
  const accountOf = accountIdReader(db, companyId);
  return (taking: StoredTaking): boolean => [accountId, null].includes(accountOf(taking));
}

export const isBoundElsewhere = (entry: StoredEntry, accountId: string): boolean =>
  isBoundEntry(entry) && entry.status === 'paid' && entry.accountId !== accountId;

function entryCandidate(db: Db, entry: StoredEntry, accountId: string): Candidate {
  const { id, type, description, amountCents, status, paidOn, dueDate } = entry;
  const paid = status === 'paid';
  const isElsewhere = paid && entry.accountId !== null && entry.accountId !== accountId;
  const payee = entry.supplierName ?? entry.counterparty;
  return {
    kind: 'entry',
    ref: id,
    description: payee ? `${description} · ${payee}` : description,
    date: (paid && paidOn) || dueDate,
    amountCents,
    paid,
    type,
    elsewhere: isElsewhere ? (financeAccounts.get(db, entry.accountId)?.name ?? null) : null,
    entry,
    customer: entry.counterparty,
    mayBeLate: false,
    isUndone: false,
  };
}

function takingCandidate(
  db: Db,
  { id, kind, orderNumber, customerId, label, paidOn, landsOn, netCents }: StoredTaking,
  isUndone: boolean,
): Candidate {
  const isIncome = netCents > 0;
  const what = kind === 'sale' ? `Venda ${formatOrderNumber(orderNumber ?? 0)}` : 'Fiado';
  const customer = customers.get(db, customerId)?.name ?? null;
  return {
    kind,
    ref: id.replace(/:back$/, ''),
    description: joined(' · ', [!isIncome && 'Estorno', what, customer, label]),
    date: landsOn,
    amountCents: Math.abs(netCents),
    paid: true,
    type: isIncome ? 'income' : 'expense',
    elsewhere: null,
    entry: null,
    customer,
    mayBeLate: isIncome && landsOn === paidOn,
    isUndone,
  };
}
