import {
  entryOf,
  formatMonthYear,
  formatOrderNumber,
  joined,
  paymentProviderLabels,
} from '@torvi/contracts';
import { users } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import { nameOfId } from './inWords.ts';

/**
 * Returns the name under which users know a record, such as its name, its e-mail or the file it came from. Numbered
 * records and bills also name the customer or supplier: "#0012 · Rita Lima". Null: the record has no name.
 */
export function nameOf(db: Db, record: unknown): string | null {
  if (typeof record !== 'object' || record === null) return null;
  const fields: Record<string, unknown> = { ...record };
  const textIn = (...names: string[]) => names.map((name) => fields[name]).find(isText);
  const { number, amountCents, installment, installments } = fields;

  const name = textIn('name', 'label');
  if (typeof number === 'number') {
    return joined(' · ', [formatOrderNumber(number), name ?? partnerOf(db, fields)]);
  }
  const person = users.get(db, textIn('userId'))?.name;
  const known = name ?? person ?? textIn('email', 'code', 'fileName');
  if (known) return known;

  // Only bills and bank lines are known by their description.
  const description = amountCents === undefined ? undefined : textIn('description');
  if (description) {
    const isPart = typeof installment === 'number' && typeof installments === 'number';
    const part = isPart && `${installment} de ${installments}`;
    return joined(' · ', [description, part, partnerOf(db, fields)]);
  }
  const { month, provider, fromAccount, toAccount } = fields;
  if (isText(month)) return formatMonthYear(month);
  if (isText(provider)) return entryOf(paymentProviderLabels, provider) ?? null;
  return joined(' → ', [nameOf(db, fromAccount), nameOf(db, toAccount)]) || null;
}

/** Returns the name of the customer or supplier with whom the store deals in a record. */
function partnerOf(db: Db, fields: Record<string, unknown>): string | undefined {
  const { customerName, supplierName, counterparty, customerId, supplierId } = fields;
  const named = [customerName, supplierName, counterparty].find(isText);
  return named ?? nameOfId(db, 'customerId', customerId) ?? nameOfId(db, 'supplierId', supplierId);
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';
