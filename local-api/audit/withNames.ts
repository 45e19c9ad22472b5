import { type AuditChanges, entryOf } from '@torvi/contracts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { financeCategories } from '../finance/categories.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { suppliers } from '../suppliers/suppliers.ts';

/** Fields that contain ids, each with the collections in which the records with these ids are stored. */
const holders = {
  accountId: [financeAccounts],
  categoryId: [categories, financeCategories],
  categoryIds: [categories],
  customerId: [customers],
  productId: [products],
  productIds: [products],
  supplierId: [suppliers],
} as const;

/** Replaces ids by the current names of their records, because the records may be deleted later. */
export function withNames(db: Db, changes: AuditChanges): AuditChanges {
  const named = Object.entries(changes).map(([field, { from, to }]) => [
    field,
    { from: nameIn(db, field, from), to: nameIn(db, field, to) },
  ]);
  return Object.fromEntries(named);
}

function nameIn(db: Db, field: string, value: unknown): unknown {
  if (Array.isArray(value)) return value.map((each) => nameIn(db, field, each));
  if (typeof value === 'object' && value !== null) {
    const inner = Object.entries(value).map(([name, each]) => [name, nameIn(db, name, each)]);
    return Object.fromEntries(inner);
  }
  if (typeof value !== 'string') return value;
  for (const records of entryOf<(typeof holders)[keyof typeof holders]>(holders, field) ?? []) {
    const name = records.get(db, value)?.name;
    if (name) return name;
  }
  return value;
}
