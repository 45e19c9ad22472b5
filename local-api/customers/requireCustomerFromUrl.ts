import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { customers, type StoredCustomer } from './customers.ts';

/** Returns the customer whose id is in the URL. Fails if the customer doesn't exist or was deleted. */
export function requireCustomerFromUrl(call: Call): StoredCustomer {
  const missing = 'Cliente não encontrado.';
  const customer = call.named(customers, missing);
  if (customer.deletedAt) throw refuse.notFound(missing);
  return customer;
}
