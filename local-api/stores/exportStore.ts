import { members } from '../accounts/members.ts';
import { users } from '../accounts/users.ts';
import { coupons } from '../coupons/coupons.ts';
import { accountEntries } from '../customers/account.ts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { cashSessions } from '../finance/cash/cashSessions.ts';
import { financeCategories } from '../finance/categories.ts';
import { entries } from '../finance/entries.ts';
import { goals } from '../finance/goals/goals.ts';
import { moneyRoutes } from '../finance/moneyRoutes.ts';
import { recurrences } from '../finance/recurrences/recurrences.ts';
import { statementLines, statements } from '../finance/statements/statements.ts';
import { takings } from '../finance/takings.ts';
import { countLines, inventoryCounts } from '../inventory/counts.ts';
import { orders } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { gateways } from '../payments/gateways.ts';
import { arrivals } from '../products/arrivals.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';
import { variationTemplates } from '../products/variationTemplates.ts';
import { purchases } from '../purchases/purchases.ts';
import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { companyOf, type StoredStore } from './stores.ts';

/** Returns all data of a store for its owner, as pieces of a JSON text. */
export async function* exportStore(db: Db, store: StoredStore): AsyncGenerator<string> {
  const ofStore = { companyId: store.id };
  const records: Record<string, object | Iterable<object>> = {
    loja: companyOf(store),
    catalogoOnline: store.catalog,
    equipe: members
      .find(db, ofStore)
      .map((member) => ({ name: users.get(db, member.userId)?.name, ...member })),
    produtos: products.each(db, ofStore),
    entradasComCusto: arrivals.each(db, ofStore),
    categorias: categories.each(db, ofStore),
    modelosDeVariacao: variationTemplates.each(db, ofStore),
    movimentacoesDeEstoque: movements.each(db, ofStore),
    clientes: customers.each(db, ofStore),
    fiado: accountEntries.each(db, ofStore),
    vendas: orders.each(db, ofStore),
    cobrancasOnline: charges.each(db, ofStore),
    provedoresDePagamento: gateways.each(db, ofStore),
    formasDePagamentoAntigas: store.formerMethods ?? [],
    contasFinanceiras: financeAccounts.each(db, ofStore),
    categoriasFinanceiras: financeCategories.each(db, ofStore),
    lancamentosFinanceiros: entries.each(db, ofStore),
    contasFixas: recurrences.each(db, ofStore),
    recebimentos: takings.each(db, ofStore),
    destinosDoDinheiro: moneyRoutes.each(db, ofStore),
    extratosBancarios: statements.each(db, ofStore),
    linhasDosExtratos: statementLines.each(db, ofStore),
    metas: goals.each(db, ofStore),
    caixas: cashSessions.each(db, ofStore),
    cupons: coupons.each(db, ofStore),
    fornecedores: suppliers.each(db, ofStore),
    compras: purchases.each(db, ofStore),
    contagensDeEstoque: inventoryCounts.each(db, ofStore),
    itensContados: countLines.each(db, ofStore),
  };

  yield `{"geradoEm":"${new Date().toISOString()}"`;
  for (const [name, content] of Object.entries(records)) {
    yield `,\n"${name}":`;
    if (!(Symbol.iterator in content)) {
      yield JSON.stringify(content, withoutKeys);
      continue;
    }
    let before = '[\n';
    for await (const record of iterateWithPauses(content)) {
      yield before + JSON.stringify(record, withoutKeys);
      before = ',\n';
    }
    yield before === ',\n' ? '\n]' : '[]';
  }
  yield '}\n';
}

/** Leaves out tokens, passwords and other secrets, so that nobody can use the file to get access. */
const withoutKeys = (name: string, value: unknown) =>
  /token|password|secret|credential/i.test(name) ? undefined : value;
