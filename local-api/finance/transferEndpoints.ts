/*
 * Lists, books and deletes money moved between two accounts of a store. A transfer has no record
 * of its own: it exists as two paid entries with the same `transferId`, which `addTransfer`
 * writes. `sidesOf` finds the pair again, both for deleting it and for `transferRecord`, which
 * builds the response from the two sides. Code that writes or removes one entry has to do the same
 * with the other, or the response loses an account name.
 */
import { randomUUID } from 'node:crypto';
import {
  type AccountTransfer,
  accountTransferSchema,
  type DayKey,
  noonInZone,
  transferListQuerySchema,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import type { StoredStore } from '../stores/stores.ts';
import { financeAccounts, requireActiveAccount, type StoredAccount } from './accounts.ts';
import { entries, plainEntry, type StoredEntry } from './entries.ts';

const access = 'finance.manage';

/**
 * Endpoints for transfers between accounts. A transfer consists of two entries: an expense of one account and an income
 * of the other.
 */
export const financeTransferEndpoints = [
  endpoint(
    'GET /finance/transfers',
    { access: 'finance.view', query: transferListQuerySchema },
    (call) => {
      const { accountId, from, to } = call.query;
      const side = {
        companyId: call.storeId,
        origin: 'transfer',
        paidOn: withExclusiveEnd({ from, to }),
      } as const;
      // Each transfer has two entries, but only one is listed: the entry of the requested account, or the expense if no
      // account was requested.
      const found = accountId ? { ...side, accountId } : ({ ...side, type: 'expense' } as const);
      return entries.page(call.db, found, { ...call.query, order: '-paidOn' }, (entry) =>
        transferRecord(call, entry),
      );
    },
  ),

  endpoint('POST /finance/transfers', { access, body: accountTransferSchema }, (call) => {
    const { fromAccountId, toAccountId } = call.body;
    const from = requireActiveAccount(call, fromAccountId, 'fromAccountId');
    const to = requireActiveAccount(call, toAccountId, 'toAccountId');
    const left = addTransfer(call.db, currentStore(call), { ...call.body, from, to });
    return transferRecord(call, left);
  }),

  endpoint('DELETE /finance/transfers/:id', { access }, (call) => {
    // Entries of other stores are left out, so the id of another store's transfer gives the same
    // "not found" as an unknown id.
    const sides = sidesOf(call, call.params['id'] ?? '');
    if (sides.length === 0) throw refuse.notFound('Transferência não encontrada.');
    // One matched side is enough to refuse, because deletion removes both entries, and a statement
    // line refers to its matched entry by `entryId`.
    if (sides.some(({ reconciled }) => reconciled)) {
      throw refuse.unprocessable(
        'Esta transferência está conciliada com o extrato do banco. Desfaça a conciliação antes.',
      );
    }
    const [side] = sides;
    // Has to run before the entries are removed, because `transferRecord` reads both sides from
    // the database.
    if (side) call.subject = { before: transferRecord(call, side) };
    for (const { id } of sides) entries.remove(call.db, id);
  }),
];

interface NewTransfer {
  from: StoredAccount;
  to: StoredAccount;
  amountCents: number;
  date: DayKey;
  description: string | null;
  notes: string | null;
}

/** Books both entries of a transfer. Returns the expense. */
export function addTransfer(
  db: Db,
  { id: companyId, timezone }: StoredStore,
  { from, to, amountCents, date, description, notes }: NewTransfer,
): StoredEntry {
  // Built once, so that both entries get the same `transferId`, while each gets its own `id`
  // below. The amount isn't negated for the expense: a transfer of 50000 cents is stored as 50000
  // on both sides, and only `type` tells the direction.
  const both = {
    ...plainEntry,
    companyId,
    notes,
    amountCents,
    dueDate: date,
    status: 'paid',
    paidAt: noonInZone(date, timezone),
    paidOn: date,
    origin: 'transfer',
    transferId: randomUUID(),
    createdAt: new Date().toISOString(),
  } as const;
  entries.put(db, {
    ...both,
    id: randomUUID(),
    type: 'income',
    accountId: to.id,
    description: description ?? `Transferência de ${from.name}`,
  });
  return entries.put(db, {
    ...both,
    id: randomUUID(),
    type: 'expense',
    accountId: from.id,
    description: description ?? `Transferência para ${to.name}`,
  });
}

const sidesOf = ({ db, storeId }: Call, transferId: string) =>
  entries.find(db, { transferId }).filter(({ companyId }) => companyId === storeId);

/**
 * The entry may be either side of the transfer; the result is the same, because the accounts are
 * found by the type of each side. An account name is null if its side or the account isn't found.
 */
function transferRecord(call: Call, { transferId, ...entry }: StoredEntry): AccountTransfer {
  const sides = sidesOf(call, transferId ?? '');
  const accountOf = (type: StoredEntry['type']) => {
    const side = sides.find((each) => each.type === type);
    return { name: financeAccounts.get(call.db, side?.accountId)?.name ?? null };
  };
  // Both entries have the same description only if a user typed it. Otherwise, the description of each entry names the
  // account on the other side.
  const isDescribed = sides.every(({ description }) => description === entry.description);
  // `reconciled` is true as soon as one side is matched, which is also the condition that blocks
  // deletion.
  return {
    id: transferId ?? '',
    date: entry.paidOn ?? entry.dueDate,
    amountCents: entry.amountCents,
    fromAccount: accountOf('expense'),
    toAccount: accountOf('income'),
    description: isDescribed ? entry.description : null,
    reconciled: sides.some(({ reconciled }) => reconciled),
  };
}
