import type { customerChangeSchema, OutputOf } from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { customers, customerWithPhone, type StoredCustomer } from './customers.ts';

type SentCustomer = OutputOf<typeof customerChangeSchema>;

/** Saves a new or changed customer. Fields that weren't sent keep their values. */
export function saveCustomer(
  call: Call,
  customer: StoredCustomer,
  received: SentCustomer,
): StoredCustomer {
  const change = call.can('customers.fiado') ? received : withoutCredit(received);
  demandFreePhone(call, customer.id, change.phone);
  return customers.put(call.db, changed(customer, change));
}

/** Removes the credit settings, which only users with the permission for customer accounts may change. */
function withoutCredit({ allowCredit, creditLimitCents, ...sent }: SentCustomer): SentCustomer {
  return sent;
}

/** Refuses a phone number that another customer has, because statements and receipts are sent to this number. */
function demandFreePhone(call: Call, ownId: string, phone: string | null | undefined) {
  const owner = customerWithPhone(call.db, call.storeId, phone ?? null);
  if (!owner || owner.id === ownId) return;
  const message = `Este telefone já é de ${owner.name}.`;
  const existing = { existingId: owner.id, existingName: owner.name };
  throw refuse.conflict(message, { fields: { phone: message }, ...existing });
}
