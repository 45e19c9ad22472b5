import type { customerChangeSchema, OutputOf } from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { customers, customerWithPhone, type StoredCustomer } from './customers.ts';

type SentCustomer = OutputOf<typeof customerChangeSchema>;

/** Writes what was sent over a new or a saved customer, and nothing else. */
export function saveCustomer(
  call: Call,
  customer: StoredCustomer,
  received: SentCustomer,
): StoredCustomer {
  const change = call.can('customers.fiado') ? received : withoutCredit(received);
  demandFreePhone(call, customer.id, change.phone);
  return customers.put(call.db, changed(customer, change));
}

/** Who may not sell on credit does not allow it to others either. */
function withoutCredit({ allowCredit, creditLimitCents, ...sent }: SentCustomer): SentCustomer {
  return sent;
}

/** A phone stands for one customer: statements and receipts go to it. */
function demandFreePhone(call: Call, ownId: string, phone: string | null | undefined) {
  const owner = customerWithPhone(call.db, call.storeId, phone ?? null);
  if (!owner || owner.id === ownId) return;
  const message = `Este telefone já é de ${owner.name}.`;
  const existing = { existingId: owner.id, existingName: owner.name };
  throw refuse.conflict(message, { fields: { phone: message }, ...existing });
}
