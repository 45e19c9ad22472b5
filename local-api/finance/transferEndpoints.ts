import { randomUUID } from 'node:crypto';
import {
  type AccountTransfer,
  accountTransferSchema,
  addDays,
  startOfDayInZone,
  transferListQuerySchema,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import { financeAccounts } from './accounts.ts';
import { entries, plainEntry, type StoredEntry } from './entries.ts';

const access = 'finance.manage';

/** A transfer is two entries that come and go together: what leaves one account reaches the other. */
export const financeTransferEndpoints = [
  endpoint(
    'GET /finance/transfers',
    { access: 'finance.view', query: transferListQuerySchema },
    (call) => {
      const { accountId, from, to } = call.query;
      const side = {
        companyId: call.storeId,
        origin: 'transfer',
        paidOn: { from, before: to && addDays(to, 1) },
      } as const;
      // One side stands for both: the one that leaves, or that of the account in question.
      const found = accountId ? { ...side, accountId } : ({ ...side, type: 'expense' } as const);
      return entries.page(call.db, found, { ...call.query, order: '-paidOn' }, (entry) =>
        transferRecord(call, entry),
      );
    },
  ),

  endpoint('POST /finance/transfers', { access, body: accountTransferSchema }, (call) => {
    const { fromAccountId, toAccountId, amountCents, date, description, notes } = call.body;
    const from = call.find(financeAccounts, fromAccountId);
    const to = call.find(financeAccounts, toAccountId);
    if (!from) throw refuse.missing({ fromAccountId: 'Esta conta não existe mais.' });
    if (!to) throw refuse.missing({ toAccountId: 'Esta conta não existe mais.' });

    const noon = startOfDayInZone(date, openStore(call).timezone) + 12 * 60 * 60_000;
    const transferId = randomUUID();
    const both = {
      ...plainEntry,
      companyId: call.storeId,
      description: description ?? `Transferência de ${from.name} para ${to.name}`,
      notes,
      amountCents,
      dueDate: date,
      status: 'paid',
      paidAt: new Date(noon).toISOString(),
      paidOn: date,
      origin: 'transfer',
      transferId,
      createdAt: new Date().toISOString(),
    } as const;
    const left = entries.put(call.db, {
      ...both,
      id: randomUUID(),
      type: 'expense',
      accountId: from.id,
    });
    entries.put(call.db, { ...both, id: randomUUID(), type: 'income', accountId: to.id });
    return transferRecord(call, left);
  }),

  endpoint('DELETE /finance/transfers/:id', { access }, (call) => {
    const sides = sidesOf(call, call.params['id'] ?? '');
    if (sides.length === 0) throw refuse.notFound('Transferência não encontrada.');
    if (sides.some(({ reconciled }) => reconciled)) {
      throw refuse.unprocessable('Conciliada com o extrato do banco. Desfaça a conciliação antes.');
    }
    for (const { id } of sides) entries.remove(call.db, id);
  }),
];

const sidesOf = (call: Call, transferId: string) =>
  entries.find(call.db, { transferId }).filter(({ companyId }) => companyId === call.storeId);

function transferRecord(call: Call, { transferId, ...entry }: StoredEntry): AccountTransfer {
  const sides = sidesOf(call, transferId ?? '');
  const accountOf = (type: StoredEntry['type']) => {
    const side = sides.find((each) => each.type === type);
    return { name: financeAccounts.get(call.db, side?.accountId)?.name ?? null };
  };
  return {
    id: transferId ?? '',
    date: entry.paidOn ?? entry.dueDate,
    amountCents: entry.amountCents,
    fromAccount: accountOf('expense'),
    toAccount: accountOf('income'),
    description: entry.description,
    reconciled: sides.some(({ reconciled }) => reconciled),
  };
}
