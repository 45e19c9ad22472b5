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
import { financeAccounts } from '../accounts.ts';
import { entries, type StoredEntry } from '../entries.ts';
import { accountIdReader } from '../moneyRoutes.ts';
import { type StoredTaking, takings } from '../takings.ts';
import { namesCustomer, sharesName } from './names.ts';
import { type StoredStatementLine, statementLines } from './statements.ts';

const mostDays = 5;
const mostSuggestions = 20;

/** Something in the books that a line of the bank may stand for. */
interface Candidate extends Omit<MatchSuggestion, 'reason' | 'score'> {
  type: EntryType;
  /** The account in which it stands, if that is not the one of the statement. */
  elsewhere: string | null;
  /** Null for what customers paid. */
  entry: StoredEntry | null;
  /** Name of the customer. Null: unknown. */
  customer: string | null;
}

export interface Suggestions {
  autoSuggestion: MatchSuggestion | null;
  suggestions: MatchSuggestion[];
}

/** Looks once for all lines of a page, which are of one account. */
export function suggestionReader(
  db: Db,
  lines: readonly StoredStatementLine[],
): (line: StoredStatementLine) => Suggestions {
  const candidates = candidatesFor(db, lines);
  const byAmount = groupedBy(candidates, signedCentsOf);
  // A bill whose own line is there is no other's, also when that one stands on another page.
  const known = groupedBy(
    statementLines.find(db, {
      accountId: lines[0]?.accountId ?? '',
      status: ['pending', 'created', 'ignored'],
      day: daysAround(lines, 2 * mostDays),
    }),
    ({ amountCents }) => amountCents,
  );
  const adjustable = candidates.filter(
    (bill) =>
      bill.entry !== null && !known.get(signedCentsOf(bill))?.some((line) => isNear(bill, line)),
  );
  return (line) => {
    const equal = (byAmount.get(line.amountCents) ?? []).filter((each) => isNear(each, line));
    const near =
      equal.length > 0
        ? equal
        : adjustable.filter((bill) => isLike(bill, line) && isNear(bill, line));
    const suggestions = near
      .map((bill) => ({ bill, score: scoreOf(bill, line) }))
      .sort((a, b) => b.score - a.score)
      .slice(0, mostSuggestions)
      .map(({ bill, score }) => suggestionOf(bill, line, score));
    const [best, next] = suggestions;
    // Two that fit equally well are a choice for people.
    const isClear = best !== undefined && best.score > (next?.score ?? 0);
    const isHere = near.some(({ ref, elsewhere }) => ref === best?.ref && !elsewhere);
    // A pending bill may be the next installment of a bill that was paid with a fine.
    const isSafe = best?.paid || !near.some(({ entry }) => entry && lacksFine(entry, line));
    return { autoSuggestion: isClear && isHere && isSafe ? best : null, suggestions };
  };
}

const isNear = ({ date }: Candidate, { day }: StoredStatementLine) =>
  Math.abs(daysBetween(day, date)) <= mostDays;

/** Largest difference that a fee or a little interest explains, as a share of what a customer owes. */
const mostFee = 0.1;
/** Tells whether a line may stand for a bill or receivable of another amount, which then takes the bank's amount. */
function isLike(bill: Candidate, line: StoredStatementLine): boolean {
  const cents = Math.abs(line.amountCents);
  if (bill.type !== (line.amountCents < 0 ? 'expense' : 'income')) return false;
  // Checked first, because words take longer to compare.
  if (!isLikeAmount(bill.amountCents, cents)) return false;
  if (bill.paid) return bill.entry !== null && lacksFine(bill.entry, line);
  const difference = Math.abs(bill.amountCents - cents);
  if (bill.type === 'income') {
    // Other deposits are a part of the debt, or money of other customers.
    return difference < bill.amountCents * mostFee && namesCustomer(line, bill);
  }
  return difference <= bill.amountCents * mostBillChange || sharesName(line, bill);
}

function scoreOf(bill: Candidate, line: StoredStatementLine): number {
  const cents = Math.abs(line.amountCents);
  const difference = Math.abs(cents - bill.amountCents) / Math.max(cents, bill.amountCents);
  const days = Math.abs(daysBetween(line.day, bill.date));
  const closeness = 90 - 10 * days + (sharesName(line, bill) ? 10 : 0) - (bill.elsewhere ? 20 : 0);
  return Math.max(1, closeness - roundHalfUp(50 * difference));
}

function suggestionOf(bill: Candidate, line: StoredStatementLine, score: number): MatchSuggestion {
  const { type, elsewhere, entry, customer, ...candidate } = bill;
  const days = daysBetween(line.day, bill.date);
  const distance = countLabel(Math.abs(days), 'dia', 'dias');
  const reasons = [days === 0 ? 'mesmo dia' : `${distance} ${days < 0 ? 'antes' : 'depois'}`];
  if (sharesName(line, bill)) reasons.push('nome parecido');
  if (elsewhere) reasons.push(`está em ${elsewhere}`);
  if (bill.amountCents !== Math.abs(line.amountCents)) reasons.push('passa a ter o valor do banco');
  return { ...candidate, reason: reasons.join(', '), score };
}

function daysAround(lines: readonly StoredStatementLine[], count: number) {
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
  // Paid bills may lack a fine.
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
          companyId,
          landsOn: period,
          reconciled: false,
          netCents: amounts,
        })
        .filter(landsIn(db, line))
        .map((taking) => takingCandidate(db, taking)),
    );
}

/** Tells what customers paid into the account of a line, or into none that the shop has named. */
function landsIn(db: Db, { companyId, accountId }: StoredStatementLine) {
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
  };
}

function takingCandidate(
  db: Db,
  { id, kind, orderNumber, customerId, label, landsOn, netCents }: StoredTaking,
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
  };
}
