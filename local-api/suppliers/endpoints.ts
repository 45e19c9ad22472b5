import { randomUUID } from 'node:crypto';
import {
  normalizeTaxId,
  supplierChangeSchema,
  supplierListQuerySchema,
  supplierSchema,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { saveSupplier } from './saveSupplier.ts';
import { supplierDetails, supplierRecord } from './supplierRecord.ts';
import { plainSupplier, type StoredSupplier, suppliers } from './suppliers.ts';

const access = 'purchases.manage';
/**
 * Each of these permissions allows reading suppliers. Users who manage products may read them, because a product can
 * have a usual supplier.
 */
const reading = { anyOf: ['purchases.manage', 'products.manage'] } as const;

export const supplierEndpoints = [
  endpoint('GET /suppliers', { access: reading, query: supplierListQuerySchema }, (call) => {
    const { q = '', document, active, deleted = false } = call.query;
    const ofStore = { companyId: call.storeId, isListed: !deleted };
    const asked = {
      ...ofStore,
      isActive: active,
      document: document ? normalizeTaxId(document) : undefined,
    };
    const search = {
      typed: q,
      exact: { text: { has: q } },
      among: [ofStore],
    };
    return suppliers.search(call.db, search, (found) =>
      suppliers.page(call.db, [asked, found], { ...call.query, order: 'name' }, (supplier) =>
        supplierRecord(call.db, supplier),
      ),
    );
  }),

  endpoint('POST /suppliers', { access, body: supplierSchema }, (call) => {
    const { name } = call.body;
    const supplier = { ...plainSupplier, id: randomUUID(), companyId: call.storeId, name };
    return supplierRecord(call.db, saveSupplier(call, supplier, call.body));
  }),

  endpoint('GET /suppliers/:id', { access: reading }, (call) =>
    supplierDetails(call.db, call.named(suppliers, missing)),
  ),

  endpoint('PATCH /suppliers/:id', { access, body: supplierChangeSchema }, (call) =>
    supplierRecord(call.db, saveSupplier(call, openSupplier(call), call.body)),
  ),

  // Suppliers are only marked as deleted, because products and purchases still refer to them.
  endpoint('DELETE /suppliers/:id', { access }, (call) => {
    suppliers.change(call.db, openSupplier(call).id, { deletedAt: new Date().toISOString() });
  }),

  endpoint('POST /suppliers/:id/restore', { access }, (call) => {
    const { id } = call.named(suppliers, missing);
    return supplierRecord(call.db, suppliers.change(call.db, id, { deletedAt: null }));
  }),
];

const missing = 'Fornecedor não encontrado.';

/** Returns the supplier whose id is in the URL. Throws if it was deleted. */
function openSupplier(call: Call): StoredSupplier {
  const supplier = call.named(suppliers, missing);
  if (supplier.deletedAt) throw refuse.notFound(missing);
  return supplier;
}
