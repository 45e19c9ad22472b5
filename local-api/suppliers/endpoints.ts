import { randomUUID } from 'node:crypto';
import { formatTaxId, type Supplier, searchQuerySchema, supplierSchema } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { byName, paged, searchFor } from '../server/lists.ts';
import { type StoredSupplier, suppliers } from './suppliers.ts';

export const supplierEndpoints = [
  endpoint('GET /suppliers', { query: searchQuerySchema }, ({ db, storeId, query }) => {
    const isFound = searchFor(query.q);
    const found = suppliers
      .find(db, { companyId: storeId })
      .filter(({ name, city, document }) => isFound(name, city, document, formatTaxId(document)))
      .sort(byName);
    return paged(found, query, recordOf);
  }),

  endpoint('POST /suppliers', { access: 'purchases.manage', body: supplierSchema }, (call) =>
    recordOf(
      suppliers.put(call.db, {
        id: randomUUID(),
        companyId: call.storeId,
        name: call.body.name,
        document: null,
        city: null,
        state: null,
        isActive: true,
      }),
    ),
  ),
];

function recordOf({ companyId, document, ...supplier }: StoredSupplier): Supplier {
  return { ...supplier, documentFormatted: document && formatTaxId(document) };
}
