import {
  addDays,
  countLabel,
  daysBetween,
  type EntryType,
  earlierDay,
  formatOrderNumber,
  groupedBy,
  isLikeAmount,
  joined,
  laterDay,
  type MatchSuggestion,
  normalizeSearch,
  roundHalfUp,
  signedCentsOf,
} from '@torvi/contracts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { financeAccounts } from '../accounts.ts';
import { entries, type StoredEntry } from '../entries.ts';
import { routeReader } from '../moneyRoutes.ts';
import { type StoredTaking, takings } from '../takings.ts';
import { type StoredStatementLine, statementLines } from './statements.ts';

const mostDays = 5;
const mostSuggestions = 20;

/** Something in the books that a line of the bank may stand for. */
interface Candidate extends Omit<MatchSuggestion, 'reason' | 'score'> {
  type: EntryType;
  /** The account in which it stands, if that is not the one of the statement. */
  elsewhere: string | null;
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
  const isExactly = (bill: Candidate) => (line: StoredStatementLine) =>
    line.amountCents === signedCentsOf(bill) && isNear(bill, line);
  // A bill whose own line is there is no other's, also when that one stands on another page.
  const untreated = statementLines.find(db, {
    accountId: lines[0]?.accountId ?? '',
    status: 'pending',
    day: daysAround(lines, 2 * mostDays),
  });
  const open = candidates.filter((bill) => !bill.paid && !untreated.some(isExactly(bill)));
  return (line) => {
    const equal = (byAmount.get(line.amountCents) ?? []).filter((each) => isNear(each, line));
    const near =
      equal.length > 0 ? equal : open.filter((bill) => isNear(bill, line) && isLike(bill, line));
    const suggestions = near
      .map((each) => suggestionOf(each, line))
      .sort((a, b) => b.score - a.score)
      .slice(0, mostSuggestions);
    const [best, next] = suggestions;
    // Two that fit equally well are a choice for people.
    const isClear = best !== undefined && best.score > (next?.score ?? 0);
    const isHere = near.some(({ ref, elsewhere }) => ref === best?.ref && !elsewhere);
    return { autoSuggestion: isClear && isHere ? best : null, suggestions };
  };
}

const isNear = ({ date }: Candidate, { day }: StoredStatementLine) =>
  Math.abs(daysBetween(day, date)) <= mostDays;

/** Largest difference that a fee, a fine or a little interest explains, as a share of the foreseen amount. */
const mostFee = 0.1;

/** Tells an open bill that may be what the bank took or brought, although another amount was foreseen. */
function isLike(bill: Candidate, { amountCents, description }: StoredStatementLine): boolean {
  const cents = Math.abs(amountCents);
  if (bill.type !== (amountCents < 0 ? 'expense' : 'income')) return false;
  if (bill.type === 'income') {
    // Other deposits are a part of the debt, or money of other customers.
    const isWhole = Math.abs(bill.amountCents - cents) < bill.amountCents * mostFee;
    return isWhole && sharesName(description, bill.description, commonWords);
  }
  return sharesName(description, bill.description)
    ? isLikeAmount(bill.amountCents, cents)
    : Math.abs(bill.amountCents - cents) <= bill.amountCents * 0.15;
}

function suggestionOf(
  { type, elsewhere, ...candidate }: Candidate,
  { day, description, amountCents }: StoredStatementLine,
): MatchSuggestion {
  const days = daysBetween(day, candidate.date);
  const distance = countLabel(Math.abs(days), 'dia', 'dias');
  const reasons = [days === 0 ? 'mesmo dia' : `${distance} ${days < 0 ? 'antes' : 'depois'}`];
  const isNamed = sharesName(description, candidate.description);
  if (isNamed) reasons.push('nome parecido');
  if (elsewhere) reasons.push(`está em ${elsewhere}`);
  const amounts = [candidate.amountCents, Math.abs(amountCents)];
  const difference = 1 - Math.min(...amounts) / Math.max(...amounts);
  if (difference > 0) reasons.push('passa a ter o valor do banco');
  const closeness = 90 - 10 * Math.abs(days) + (isNamed ? 10 : 0) - (elsewhere ? 20 : 0);
  const score = Math.max(1, closeness - roundHalfUp(50 * difference));
  return { ...candidate, reason: reasons.join(', '), score };
}

/** Words that don't name a customer: banks write them for any deposit, and shops for any receivable. */
const commonWords: readonly string[] = [
  ...['boleto', 'cartao', 'cliente', 'conta', 'credito', 'debito', 'deposito', 'loja', 'pagamento'],
  ...['parcela', 'pedido', 'recebido', 'recebimento', 'transferencia', 'valor', 'venda', 'vendas'],
];

function sharesName(a: string, b: string, except: readonly string[] = []): boolean {
  const words = normalizeSearch(b).split(/[^a-z]+/);
  return normalizeSearch(a)
    .split(/[^a-z]+/)
    .some((word) => word.length > 3 && words.includes(word) && !except.includes(word));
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
  const amountCents = amounts.map(Math.abs);
  const free = { companyId, reconciled: false };
  return [
    ...entries.find(db, { ...free, status: 'pending', dueDate: period }),
    ...entries
      .find(db, { ...free, amountCents, status: 'paid', paidOn: period })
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
  const accountOf = routeReader(db, companyId);
  return (taking: StoredTaking): boolean => [accountId, null].includes(accountOf(taking));
}

/** Paid from another account, by something that knows better than the user which one it was. */
export function isBoundElsewhere(
  { status, transferId, orderId, chargeId, ...entry }: StoredEntry,
  accountId: string,
): boolean {
  const isBound = Boolean(transferId || orderId || chargeId);
  return isBound && status === 'paid' && entry.accountId !== accountId;
}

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
  };
}

function takingCandidate(
  db: Db,
  { id, kind, orderNumber, customerId, label, landsOn, netCents }: StoredTaking,
): Candidate {
  const isIncome = netCents > 0;
  const what = kind === 'sale' ? `Venda ${formatOrderNumber(orderNumber ?? 0)}` : 'Fiado';
  const customer = customers.get(db, customerId)?.name;
  return {
    kind,
    ref: id.replace(/:back$/, ''),
    description: joined(' · ', [!isIncome && 'Estorno', what, customer, label]),
    date: landsOn,
    amountCents: Math.abs(netCents),
    paid: true,
    type: isIncome ? 'income' : 'expense',
    elsewhere: null,
  };
}
