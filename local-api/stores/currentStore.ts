import { updateMoneyRoutes } from '../finance/moneyRoutes.ts';
import type { Call, StoreCall } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { companyOf, type StoredStore, stores } from './stores.ts';

export function currentStore(call: StoreCall): StoredStore {
  const store = stores.get(call.db, call.storeId);
  if (!store) throw refuse.notFound('Loja não encontrada.');
  return store;
}

/** Changes fields of the store for which the request is made, and notifies the store's open pages. */
export function changeStore(call: Call, values: Parameters<typeof stores.change>[2]) {
  const before = currentStore(call);
  call.subject ??= { records: stores, before };
  const store = stores.change(call.db, before.id, values);
  updateMoneyRoutes(call.db, store.id);
  call.outbox.publish(store.id, 'company.updated', {});
  return companyOf(store);
}
