import { entryOf, formatDayMonthYear, formatMoney, isDayKey, percentText } from '@torvi/contracts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import { financeCategories } from '../finance/categories.ts';
import { entries } from '../finance/entries.ts';
import { categories } from '../products/categories.ts';
import { products } from '../products/products.ts';
import { suppliers } from '../suppliers/suppliers.ts';

interface NamedRecords {
  get: (db: Db, id: string) => { name: string } | { description: string } | undefined;
}

/** Fields that contain ids, each with the collections in which the records with these ids are stored. */
const holders: Readonly<Record<string, readonly NamedRecords[]>> = {
  accountId: [financeAccounts],
  asaas: [financeAccounts],
  categoryId: [categories, financeCategories],
  categoryIds: [categories],
  customerId: [customers],
  entryId: [entries],
  mercadopago: [financeAccounts],
  productId: [products],
  productIds: [products],
  supplierId: [suppliers],
};

/** Fields with an amount in cents or a percentage. Another field of the same record tells which of the two it is. */
const typeFields = { discountValue: 'discountType', value: 'effect' };

type Fields = Readonly<Record<string, unknown>>;

/**
 * Converts a value for the activity log into what users understand even weeks later: names instead of ids, because the
 * records may be deleted by then, and dates and amounts as text. Ids of records without a name become null. `record` is
 * the record that contains the field.
 */
export function inWords(db: Db, record: Fields, field: string, value: unknown): unknown {
  if (Array.isArray(value)) {
    return value.map((each) => inWords(db, record, field, each)).filter((each) => each !== null);
  }
  if (typeof value === 'object' && value !== null) {
    const inner: Fields = { ...value };
    return Object.fromEntries(
      Object.entries(inner).map(([name, each]) => [name, inWords(db, inner, name, each)]),
    );
  }
  if (typeof value === 'number') {
    const type = record[entryOf(typeFields, field) ?? ''];
    if (type === 'percent') return percentText(value, 3);
    return type === 'fixed' || type === 'fixed_price' ? formatMoney(value) : value;
  }
  if (typeof value !== 'string') return value;
  if (/(Date|On)$/.test(field) && isDayKey(value)) return formatDayMonthYear(value);
  if (field === 'variantId') return variantName(db, record['productId'], value) ?? null;
  return entryOf(holders, field) ? (nameOfId(db, field, value) ?? null) : value;
}

/** Returns the current name of the record whose id is in the field. */
export function nameOfId(db: Db, field: string, id: unknown): string | undefined {
  if (typeof id !== 'string') return undefined;
  for (const records of entryOf(holders, field) ?? []) {
    const record = records.get(db, id);
    if (record) return 'name' in record ? record.name : record.description;
  }
  return undefined;
}

function variantName(db: Db, productId: unknown, id: string): string | undefined {
  const product = typeof productId === 'string' ? products.get(db, productId) : undefined;
  return product?.variants.find((variant) => variant.id === id)?.name;
}
