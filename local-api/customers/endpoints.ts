import { randomUUID } from 'node:crypto';
import {
  birthdaysQuerySchema,
  contactsImportSchema,
  customerChangeSchema,
  customerListQuerySchema,
  customerSchema,
  pageQuerySchema,
} from '@torvi/contracts';
import { orderRows, visibleTo } from '../orders/orderList.ts';
import { orders } from '../orders/orders.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import { birthdaysInMonth } from './birthdays.ts';
import { customerPage } from './customerList.ts';
import { customerRecord } from './customerRecord.ts';
import { customers, plainCustomer } from './customers.ts';
import { importContacts } from './importContacts.ts';
import { requireCustomerFromUrl } from './requireCustomerFromUrl.ts';
import { saveCustomer } from './saveCustomer.ts';

const access = 'customers.manage';

export const customerEndpoints = [
  endpoint('GET /customers', { query: customerListQuerySchema }, (call) =>
    customerPage(call.db, zonedStore(call), call.query),
  ),

  endpoint('POST /customers', { access, body: customerSchema }, (call) => {
    const customer = {
      ...plainCustomer,
      id: randomUUID(),
      companyId: call.storeId,
      name: call.body.name,
      createdAt: new Date().toISOString(),
    };
    return customerRecord(saveCustomer(call, customer, call.body));
  }),

  endpoint('POST /customers/import', { access, body: contactsImportSchema }, importContacts),

  endpoint('GET /customers/birthdays', { query: birthdaysQuerySchema }, (call) =>
    birthdaysInMonth(call.db, zonedStore(call), call.query.month),
  ),

  endpoint('GET /customers/:id', { maxSeen: 1 }, (call) =>
    customerRecord(requireCustomerFromUrl(call)),
  ),

  endpoint('PATCH /customers/:id', { access, body: customerChangeSchema }, (call) => {
    call.outbox.publish(call.storeId, 'customer.updated', {});
    return customerRecord(saveCustomer(call, requireCustomerFromUrl(call), call.body));
  }),

  // The customer is only marked as deleted, since sales and account entries still refer to the record.
  endpoint('DELETE /customers/:id', { access }, (call) => {
    const { id, balanceCents } = requireCustomerFromUrl(call);
    if (balanceCents !== 0) throw refuse.unprocessable('Zere o saldo antes de excluir o cadastro.');
    const bags = { customerId: id, isConditional: true, status: 'open' } as const;
    if (orders.count(call.db, bags) > 0) {
      throw refuse.unprocessable(
        'Há peças com este cliente. Feche a condicional antes de excluir.',
      );
    }
    customers.change(call.db, id, { deletedAt: new Date().toISOString() });
  }),

  endpoint('GET /customers/:id/orders', { query: pageQuerySchema }, (call) => {
    const asked = [{ customerId: requireCustomerFromUrl(call).id }, visibleTo(call)];
    const toRow = orderRows(call.db, currentStore(call));
    return orders.page(call.db, asked, { ...call.query, order: '-createdAt' }, toRow);
  }),
];

function zonedStore(call: Call) {
  return { storeId: call.storeId, timezone: currentStore(call).timezone };
}
