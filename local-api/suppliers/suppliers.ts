import type { Supplier } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

/** The document is kept as its digits, and written out for whoever reads it. */
export interface StoredSupplier extends Omit<Supplier, 'documentFormatted'> {
  companyId: string;
  document: string | null;
}

export const suppliers = new Collection('suppliers', {
  columns: ({ companyId }: StoredSupplier) => ({ companyId }),
  indexes: [['companyId']],
});
