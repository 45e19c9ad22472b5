import { randomUUID } from 'node:crypto';
import {
  accountListQuerySchema,
  accountStatementQuerySchema,
  countsInBalance,
  financeAccountCreateSchema,
  financeAccountUpdateSchema,
  type OutputOf,
  paymentRoutingSchema,
  readSettings,
  todayInZone,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { changeStore, currentStore } from '../stores/currentStore.ts';
import { accountOverview, accountRecords } from './accountRecord.ts';
import { accountStatement } from './accountStatement.ts';
import {
  financeAccounts,
  plainAccount,
  requireAccountFromUrl,
  type StoredAccount,
} from './accounts.ts';
import { receivedIn } from './balances.ts';
import { entries } from './entries.ts';
import {
  accountFor,
  paymentRoutesOf,
  pinTakingsToAccounts,
  updateMoneyRoutes,
} from './moneyRoutes.ts';
import { forgetInRecurrences } from './recurrences/recurrences.ts';
import { statementLines } from './statements/statements.ts';

const access = 'finance.manage';

export const financeAccountEndpoints = [
  endpoint(
    'GET /finance/accounts',
    { access: 'finance.view', query: accountListQuerySchema },
    (call) => accountOverview(call.db, currentStore(call), call.query.includeArchived ?? false),
  ),

  endpoint('POST /finance/accounts', { access, body: financeAccountCreateSchema }, (call) => {
    const { db, storeId: companyId } = call;
    const last = financeAccounts.first(db, { companyId }, { order: '-sortOrder' });
    const sortOrder = (last?.sortOrder ?? 0) + 1;
    const { name } = call.body;
    const account = { ...plainAccount, id: randomUUID(), companyId, name, sortOrder };
    return saveAccount(call, account, call.body);
  }),

  endpoint('PATCH /finance/accounts/:id', { access, body: financeAccountUpdateSchema }, (call) => {
    const account = requireAccountFromUrl(call);
    const { isActive } = call.body;
    if (isActive === false && account.isDefault) {
      throw refuse.unprocessable('Esta é a conta padrão. Escolha outra conta padrão antes.');
    }
    if (isActive === false && account.isActive) call.auditAction = 'finance_account.archived';
    return saveAccount(call, account, call.body);
  }),

  endpoint('DELETE /finance/accounts/:id', { access }, (call) => {
    const account = requireAccountFromUrl(call);
    const { id, isDefault } = account;
    if (isDefault) throw refuse.unprocessable('A conta padrão não pode ser excluída.');
    if (hasHistory(call, account)) {
      throw refuse.unprocessable(
        'Esta conta já tem movimentações e não pode ser excluída. Arquive a conta.',
      );
    }
    forgetInRecurrences(call.db, 'accountId', account);
    financeAccounts.remove(call.db, id);
    // The account is removed before this call. Otherwise, `pinTakingsToAccounts` would assign payments to the deleted
    // account.
    pinTakingsToAccounts(call.db, account);
    assignPaymentMethods(call, id, { methodIds: [], providers: [] });
  }),

  endpoint('PUT /finance/accounts/:id/routing', { access, body: paymentRoutingSchema }, (call) => {
    const account = requireAccountFromUrl(call);
    const { id } = account;
    const withMethods = () => ({ ...account, methodIds: methodNamesOf(call, id) });
    call.subject = { records: { get: withMethods }, before: withMethods() };
    assignPaymentMethods(call, id, call.body);
    return accountRecords(call.db, currentStore(call)).find((account) => account.id === id);
  }),

  endpoint(
    'GET /finance/accounts/:id/statement',
    { access: 'finance.view', query: accountStatementQuerySchema },
    (call) =>
      accountStatement(call.db, currentStore(call), requireAccountFromUrl(call), call.query),
  ),
];

/** Returns the names of the payment methods and providers whose money the account receives, for the activity log. */
const methodNamesOf = (call: Call, accountId: string) =>
  paymentRoutesOf(currentStore(call))
    .filter((way) => way.accountId === accountId)
    .map(({ label }) => label);

type Sent = OutputOf<typeof financeAccountUpdateSchema>;

function saveAccount(
  call: Call,
  account: StoredAccount,
  sent: Omit<Sent, 'isDefault'> & { isDefault?: boolean | undefined },
) {
  const { db, storeId: companyId } = call;
  if (sent.openingDate && sent.openingDate > todayInZone(currentStore(call).timezone)) {
    throw refuse.fields({ openingDate: 'A data não pode ser no futuro' });
  }
  const next = changed(account, { ...sent, isDefault: sent.isDefault || undefined });
  if (next.isDefault && !next.isActive) {
    throw refuse.unprocessable('Reative a conta antes de torná-la padrão.');
  }
  // The activity log lists this request under this account, although it may change other accounts, too.
  call.subject ??= { records: financeAccounts, before: next };
  if (next.isDefault && !account.isDefault) {
    for (const other of financeAccounts.find(db, { companyId })) {
      if (!other.isDefault) continue;
      keepPaymentMethodsIn(call, other);
      financeAccounts.put(db, { ...other, isDefault: false });
    }
  }
  if (account.isActive && !next.isActive) pinTakingsToAccounts(db, account);
  if (!account.isActive && next.isActive) {
    // While the account was archived, the default account received its cash payments. They stay in the default account.
    const keeper = financeAccounts.find(db, { companyId }).find(({ isDefault }) => isDefault);
    if (keeper) pinTakingsToAccounts(db, keeper);
  }
  financeAccounts.put(db, next);
  updateMoneyRoutes(db, companyId);
  return accountRecords(db, currentStore(call)).find(({ id }) => id === next.id);
}

/**
 * Used when another account becomes the default. Assigns to the former default account all payment methods whose money
 * it receives now. Otherwise, cash payments without a chosen account would go to the new default account.
 */
function keepPaymentMethodsIn(call: Call, { id, companyId }: StoredAccount) {
  const accounts = financeAccounts.find(call.db, { companyId });
  const ways = paymentRoutesOf(currentStore(call)).filter(
    (way) => accountFor(way, accounts)?.id === id,
  );
  assignPaymentMethods(call, id, {
    methodIds: ways.map((way) => way.route),
    providers: ways.flatMap(({ provider }) => provider ?? []),
  });
}

/**
 * Assigns the given payment methods and providers to the account, and takes all others away from it. Payment methods
 * that the store has removed keep their account unless they are given.
 */
function assignPaymentMethods(
  call: Call,
  id: string,
  routing: OutputOf<typeof paymentRoutingSchema>,
) {
  const store = currentStore(call);
  const { methods, online } = readSettings(store.settings).payment;
  const accountOf = (isChosen: boolean, accountId: string | null) => {
    if (isChosen) return id;
    return accountId === id ? null : accountId;
  };
  const { mercadopago, asaas } = online.providerAccounts;
  const { methodIds, providers } = routing;
  const payment = {
    ...store.settings.payment,
    methods: methods.map((method) => ({
      ...method,
      accountId: accountOf(methodIds.includes(method.id), method.accountId),
    })),
    online: {
      ...online,
      providerAccounts: {
        mercadopago: accountOf(providers.includes('mercadopago'), mercadopago),
        asaas: accountOf(providers.includes('asaas'), asaas),
      },
    },
  };
  const formerMethods = store.formerMethods?.map((method) =>
    methodIds.includes(method.id) ? { ...method, accountId: id } : method,
  );
  changeStore(call, { settings: { ...store.settings, payment }, formerMethods });
}

/** Tells whether an account has entries, bank statement lines or customer payments, so that it can't be deleted. */
function hasHistory({ db }: Call, account: StoredAccount) {
  const { id: accountId, companyId } = account;
  if (entries.count(db, { companyId, accountId }) > 0) return true;
  if (statementLines.count(db, { accountId }) > 0) return true;
  return receivedIn(db, companyId).some(
    (received) => received.accountId === accountId && countsInBalance(account, received.day),
  );
}
