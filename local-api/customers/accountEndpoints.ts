import {
  type AccountEntryReply,
  accountEntrySchema,
  type CustomerAccountEntry,
  fiadoRefusal,
  formatMoney,
  greeting,
  joined,
  ledgerEntryName,
  type OutputOf,
  pageQuerySchema,
  type StatementLinkReply,
  statementLinkSchema,
  storeNameWithNoun,
  whatsappLink,
} from '@torvi/contracts';
import { newToken } from '../accounts/passwords.ts';
import { users } from '../accounts/users.ts';
import { catalogUrl } from '../catalog/catalogUrls.ts';
import type { Db } from '../database/database.ts';
import { demandOpenDrawer } from '../finance/cash/demandOpenDrawer.ts';
import { confirmPaidOrders } from '../orders/changeOrder.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import {
  accountEntries,
  bookAccountEntry,
  escapeReversalMark,
  isReversible,
  reverseEntry,
} from './account.ts';
import { customerRecord } from './customerRecord.ts';
import { customers } from './customers.ts';
import { requireCustomerFromUrl } from './requireCustomerFromUrl.ts';
import type { StoredAccountEntry } from './StoredAccountEntry.ts';

const access = 'customers.fiado';

/** Endpoints of a customer account, which shows the customer's debt or credit at the store. */
export const customerAccountEndpoints = [
  endpoint('GET /customers/:id/account', { query: pageQuerySchema }, (call) => {
    const asked = { customerId: requireCustomerFromUrl(call).id };
    return accountEntries.page(call.db, asked, { ...call.query, order: '-position' }, (entry) =>
      entryRecord(call.db, entry),
    );
  }),

  endpoint('POST /customers/:id/account', { access, body: accountEntrySchema }, (call) => {
    const customer = requireCustomerFromUrl(call);
    const { type, amountCents, paymentMethod, methodId, note } = call.body;
    call.auditAction = `customer.account_${type}`;
    call.auditFacts = {
      notes: note,
      paymentMethod: type === 'payment' ? (paymentMethod ?? 'cash') : null,
    };
    const refusal = type === 'charge' && fiadoRefusal(customer, amountCents);
    if (refusal) throw refuse.unprocessable(refusal);
    if (type === 'payment') {
      demandOpenDrawer(call, [{ method: paymentMethod ?? 'cash', amountCents }]);
    }
    bookAccountEntry(call.db, customer.id, {
      type,
      deltaCents: raisesDebt(call.body) ? -amountCents : amountCents,
      ...(type === 'payment' && { paymentMethod, methodId }),
      note: escapeReversalMark(note),
      userId: call.member.userId,
    });
    return finishAccountChange(call);
  }),

  endpoint('POST /customers/:id/account/:entryId/cancel', { access }, (call) => {
    const entry = call.find(accountEntries, call.params['entryId']);
    if (entry?.customerId !== requireCustomerFromUrl(call).id) {
      throw refuse.notFound('Lançamento não encontrado.');
    }
    if (entry.orderId) throw refuse.unprocessable('Cancele a venda para estornar este lançamento.');
    if (!isReversible(entry)) throw refuse.conflict('Este lançamento já foi estornado.');
    reverseEntry(call.db, entry, call.member.userId);
    call.auditFacts = {
      reversedEntry: ledgerEntryName(entry),
      amountCents: Math.abs(entry.deltaCents),
      paymentMethod: entry.paymentMethod,
      notes: entry.note,
    };
    return finishAccountChange(call);
  }),

  endpoint(
    'POST /customers/:id/statement-link',
    { access, body: statementLinkSchema },
    (call): StatementLinkReply => {
      const { id, name, phone, balanceCents, statementToken } = requireCustomerFromUrl(call);
      const isKept = statementToken && !call.body.regenerate;
      if (call.body.regenerate) call.auditAction = 'customer.statement_link_regenerated';
      const token = isKept ? statementToken : newToken();
      customers.change(call.db, id, { statementToken: token });
      const store = currentStore(call);
      const link = `${catalogUrl(call.db, store)}/extrato/${token}`;
      const text = joined(' ', [
        `${greeting(name)} Aqui está o seu extrato na ${storeNameWithNoun(store.name)}: ${link}`,
        balanceCents < 0 && `Saldo em aberto: ${formatMoney(-balanceCents)}.`,
      ]);
      return { whatsappUrl: whatsappLink(phone, text) };
    },
  ),
];

function raisesDebt({ type, direction }: OutputOf<typeof accountEntrySchema>): boolean {
  if (type !== 'adjustment') return type === 'charge';
  if (!direction) throw refuse.fields({ direction: 'Escolha se a dívida aumenta ou diminui.' });
  return direction === 'debit';
}

/**
 * Returns the customer with the new balance. Before that, confirms orders that waited for this payment, and tells other
 * devices to reload the customer, so that the same debt isn't collected twice.
 */
function finishAccountChange(call: Call): AccountEntryReply {
  confirmPaidOrders(call, { customerId: requireCustomerFromUrl(call).id });
  call.outbox.publish(call.storeId, 'customer.updated', {});
  return { customer: customerRecord(requireCustomerFromUrl(call)) };
}

function entryRecord(
  db: Db,
  { companyId, customerId, userId, ...entry }: StoredAccountEntry,
): CustomerAccountEntry {
  return { ...entry, userName: users.get(db, userId)?.name ?? null };
}
