import { coupons } from '../coupons/coupons.ts';
import { accountEntries } from '../customers/account.ts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { entries } from '../finance/entries.ts';
import { orders } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';
import { purchases } from '../purchases/purchases.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { companyOf, type StoredStore } from './stores.ts';

/** Everything that a shop has written down, for its owner to keep or to take elsewhere. */
export function exportStore(db: Db, store: StoredStore) {
  const { id } = store;
  const records = {
    loja: companyOf(store),
    produtos: products.ofStore(db, id),
    categorias: categories.ofStore(db, id),
    movimentacoesDeEstoque: movements.ofStore(db, id),
    clientes: customers.ofStore(db, id),
    fiado: accountEntries.ofStore(db, id),
    vendas: orders.ofStore(db, id),
    cobrancasOnline: charges.ofStore(db, id),
    contasFinanceiras: financeAccounts.ofStore(db, id),
    lancamentosFinanceiros: entries.ofStore(db, id),
    cupons: coupons.ofStore(db, id),
    fornecedores: suppliers.ofStore(db, id),
    compras: purchases.ofStore(db, id),
  };
  return JSON.stringify({ geradoEm: new Date().toISOString(), ...records }, withoutKeys, 2);
}

/** Whoever reads the file must not be able to open anything with it. */
const withoutKeys = (name: string, value: unknown) =>
  /token|password|secret|credential/i.test(name) ? undefined : value;
