import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { customers, type StoredCustomer } from './customers.ts';

/** The customer that the address names. */
export function requireCustomerFromUrl(call: Call): StoredCustomer {
  const missing = 'Cliente não encontrado.';
  const customer = call.named(customers, missing);
  if (customer.deletedAt) throw refuse.notFound(missing);
  return customer;
}
