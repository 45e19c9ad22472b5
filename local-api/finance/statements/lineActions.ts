/*
 * Carries out what a user decides about one line of a bank statement: to match it, to create an
 * entry from it, to ignore it, or to take the decision back. The first three start with
 * `pendingLine`, so a treated line has to pass through `reopenLine` before it can be treated
 * again. Entries and takings are written first and the line last. The line keeps their ids and,
 * for a matched entry, the former payment fields, and `reopenLine` relies on these to restore the
 * books.
 */
import { randomUUID } from 'node:crypto';
import {
  lacksFine,
  maxEntryTextLength,
  type OutputOf,
  signedCentsOf,
  type statementCreateSchema,
  type statementMatchSchema,
} from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import {
  entries,
  foreseenCentsOf,
  paymentFieldsOf,
  plainEntry,
  type StoredEntry,
} from '../entries.ts';
import { accountIdReader } from '../moneyRoutes.ts';
import { payEntry, saveEntry, withFormerPayment } from '../saveEntry.ts';
import { takings } from '../takings.ts';
import { type StoredStatementLine, statementLines } from './statements.ts';
import { isBoundElsewhere } from './suggestMatches.ts';

function openLine(call: Call): StoredStatementLine {
  return call.named(statementLines, 'Linha do extrato não encontrada.');
}

/**
 * Guards each new decision. Without it, a second match would overwrite the ids on the line, and
 * the first entry would stay reconciled with nothing left to undo it.
 */
function pendingLine(call: Call): StoredStatementLine {
  const line = openLine(call);
  if (line.status === 'pending') return line;
  throw refuse.conflict('Esta linha já foi tratada. Desfaça antes de escolher de novo.');
}

/**
 * An entry takes precedence if the body names both an entry and a movement. The line is stored
 * last, so it stays pending if the match is refused.
 */
export function matchLine(call: Call<OutputOf<typeof statementMatchSchema>>): StoredStatementLine {
  const line = pendingLine(call);
  const { entryId, movementRef } = call.body;
  const match = entryId ? matchEntry(call, line, entryId) : matchTaking(call, line, movementRef);
  return statementLines.put(call.db, { ...line, ...match, status: 'matched' });
}

/** Matches a line with an entry. An unpaid entry is marked as paid, with the day, account and amount of the line. */
function matchEntry(call: Call, line: StoredStatementLine, id: string) {
  const { amountCents, accountId, day } = line;
  const found = call.find(entries, id);
  if (!found) throw refuse.notFound('Este lançamento não existe mais.');
  // The checks below run on this copy, and nothing is stored until they pass. A pending bill of
  // 10000 cents and a line of -10250 give an amount of 10250 with 10000 as the expected amount, so
  // only the direction can still differ.
  const takesAmount = found.status === 'pending' || lacksFine(found, line);
  const entry = takesAmount ? costing(found, Math.abs(amountCents)) : found;
  if (entry.reconciled) throw refuse.conflict('Este lançamento já está conciliado.');
  if (entry.status === 'canceled') throw refuse.unprocessable('Este lançamento foi cancelado.');
  if (signedCentsOf(entry) !== amountCents) throw refuse.unprocessable(otherAmount);
  if (isBoundElsewhere(entry, accountId)) {
    throw refuse.unprocessable('Este lançamento é de outra conta.');
  }
  const paid =
    entry.status === 'paid'
      ? { ...entry, accountId }
      : payEntry(call, entry, { paidAt: day, accountId });
  entries.put(call.db, { ...paid, reconciled: true });
  // Taken from `entry` and not from `paid`, since undoing needs the state before the payment. The
  // payment method is left out of what the line keeps.
  const { paymentMethod, ...before } = paymentFieldsOf(entry);
  return { entryId: id, before };
}

/** Changes the amount of a bill. The expected amount is kept, to restore it if the match is undone. */
const costing = (bill: StoredEntry, amountCents: number): StoredEntry =>
  amountCents === bill.amountCents
    ? bill
    : { ...bill, amountCents, foreseenCents: bill.amountCents };

/** Matches a line with a customer payment, or with its reversal if the amount is negative. */
function matchTaking(call: Call, line: StoredStatementLine, ref = '') {
  const { amountCents, accountId, companyId } = line;
  const taking = call.find(takings, amountCents < 0 ? `${ref}:back` : ref);
  if (!taking) throw refuse.notFound('Este recebimento não existe mais.');
  if (taking.reconciled) throw refuse.conflict('Este recebimento já está conciliado.');
  if (taking.netCents !== amountCents) throw refuse.unprocessable(otherAmount);
  // A payment whose account isn't known may be matched from any account. `matchedIn` then records
  // the account of the line.
  const liesIn = accountIdReader(call.db, companyId)(taking);
  if (liesIn && liesIn !== accountId) {
    throw refuse.unprocessable('Este recebimento é de outra conta.');
  }
  takings.put(call.db, { ...taking, matchedIn: accountId, reconciled: true });
  return { receiptId: taking.id };
}

const otherAmount =
  'Para conciliar, o valor e o tipo (entrada ou saída) precisam ser iguais aos da linha.';

/** Creates a paid entry for a line that the books lack, such as a bank fee. */
export function createEntryFromLine(
  call: Call<OutputOf<typeof statementCreateSchema>>,
): StoredStatementLine {
  const line = pendingLine(call);
  const { accountId, amountCents, day } = line;
  // The text of the user comes first, then that of the bank. The fixed text is for a bank
  // description that is blank after cutting and trimming.
  const description =
    call.body.description ??
    (line.description.slice(0, maxEntryTextLength).trim() || 'Lançamento do extrato');
  const entry: StoredEntry = {
    ...plainEntry,
    id: randomUUID(),
    companyId: call.storeId,
    type: amountCents > 0 ? 'income' : 'expense',
    description,
    amountCents: Math.abs(amountCents),
    dueDate: day,
    createdAt: new Date().toISOString(),
  };
  // The fields of the line come after the body, so the body can't change the account or the day of
  // the payment.
  const sent = { ...call.body, description, accountId, paid: true, paidAt: day };
  const savedEntry = saveEntry(call, entry, sent);
  entries.put(call.db, { ...savedEntry, reconciled: true });
  return statementLines.put(call.db, { ...line, entryId: entry.id, status: 'created' });
}

export function ignoreLine(call: Call): StoredStatementLine {
  return statementLines.put(call.db, { ...pendingLine(call), status: 'ignored' });
}

/**
 * Undoes what a user has decided about a line: deletes the entry that was created from it, or restores the matched one.
 */
export function reopenLine(call: Call): StoredStatementLine {
  const { db } = call;
  // Uses `openLine`, because `pendingLine` would refuse the treated lines that are to be undone.
  const line = openLine(call);
  const entry = entries.get(db, line.entryId);
  const taking = takings.get(db, line.receiptId);
  if (line.status === 'created' && entry) entries.remove(db, entry.id);
  if (line.status === 'matched' && entry && line.before) {
    // Gives a bill its expected amount back: one of 10000 cents that was matched at 10250 is open
    // at 10000 again. `open` is spread last, so it overrides the restored fields.
    const amountCents = foreseenCentsOf(entry);
    const open = { amountCents, foreseenCents: null, reconciled: false };
    entries.put(db, { ...withFormerPayment(db, entry, line.before), ...open });
  }
  if (taking) takings.put(db, { ...taking, matchedIn: null, reconciled: false });
  const back = taking && takings.get(db, `${taking.id}:back`);
  if (back) takings.put(db, { ...back, keptIn: taking.keptIn });
  // The links have to be cleared. `matchLine` spreads the old line below the new match, so a
  // former `receiptId` would survive a later match with an entry.
  const untreated = { status: 'pending', entryId: null, receiptId: null, before: null } as const;
  return statementLines.put(db, { ...line, ...untreated });
}
