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
import { receipts } from '../finance/receipts.ts';
import { recurrences } from '../finance/recurrences/recurrences.ts';
import { statementLines, statements } from '../finance/statements/statements.ts';
import { countLines, inventoryCounts } from '../inventory/counts.ts';
import { orders } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { gateways } from '../payments/gateways.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';
import { variationTemplates } from '../products/variationTemplates.ts';
import { purchases } from '../purchases/purchases.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { companyOf, type StoredStore } from './stores.ts';

/** Everything that a shop has written down, for its owner to keep or to take elsewhere. */
export function exportStore(db: Db, store: StoredStore) {
  const { id } = store;
  const records = {
    loja: companyOf(store),
    catalogoOnline: store.catalog,
    equipe: members
      .ofStore(db, id)
      .map((member) => ({ name: users.get(db, member.userId)?.name, ...member })),
    produtos: products.ofStore(db, id),
    categorias: categories.ofStore(db, id),
    modelosDeVariacao: variationTemplates.ofStore(db, id),
    movimentacoesDeEstoque: movements.ofStore(db, id),
    clientes: customers.ofStore(db, id),
    fiado: accountEntries.ofStore(db, id),
    vendas: orders.ofStore(db, id),
    cobrancasOnline: charges.ofStore(db, id),
    provedoresDePagamento: gateways.ofStore(db, id),
    formasDePagamentoAntigas: store.formerMethods ?? [],
    contasFinanceiras: financeAccounts.ofStore(db, id),
    categoriasFinanceiras: financeCategories.ofStore(db, id),
    lancamentosFinanceiros: entries.ofStore(db, id),
    contasFixas: recurrences.ofStore(db, id),
    recebimentos: receipts.ofStore(db, id),
    destinosDoDinheiro: moneyRoutes.ofStore(db, id),
    extratosBancarios: statements.ofStore(db, id),
    linhasDosExtratos: statementLines.ofStore(db, id),
    metas: goals.ofStore(db, id),
    caixas: cashSessions.ofStore(db, id),
    cupons: coupons.ofStore(db, id),
    fornecedores: suppliers.ofStore(db, id),
    compras: purchases.ofStore(db, id),
    contagensDeEstoque: inventoryCounts.ofStore(db, id),
    itensContados: countLines.ofStore(db, id),
  };
  return JSON.stringify({ geradoEm: new Date().toISOString(), ...records }, withoutKeys, 2);
}

/** Whoever reads the file must not be able to open anything with it. */
const withoutKeys = (name: string, value: unknown) =>
  /token|password|secret|credential/i.test(name) ? undefined : value;
