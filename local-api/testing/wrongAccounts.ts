import { accountEntries } from '../customers/account.ts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';

/** Returns the names of customers whose balance differs from the sum of their account entries. Must always be empty. */
export function wrongAccounts(db: Db): string[] {
  return customers.all(db).flatMap(({ id, name, balanceCents }) => {
    let sumCents = 0;
    const isRight = accountEntries
      .find(db, { customerId: id })
      .every(({ deltaCents, balanceAfterCents }) => {
        sumCents += deltaCents;
        return sumCents === balanceAfterCents;
      });
    return isRight && sumCents === balanceCents ? [] : [name];
  });
}
