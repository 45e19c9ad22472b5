import { randomUUID } from 'node:crypto';
import type { ProductCategory } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCategory extends Omit<ProductCategory, 'productsCount'> {
  companyId: string;
}

export const categories = new Collection('categories', {
  columns: ({ companyId, sortOrder }: StoredCategory) => ({ companyId, sortOrder }),
  indexes: [['companyId', 'sortOrder']],
});

/** Returns the categories in the order in which the counter and the catalogue show them. */
export function categoriesInOrder(db: Db, companyId: string): StoredCategory[] {
  return categories.find(db, { companyId }, { order: 'sortOrder' });
}

/** Adds a category after all others. */
export function addCategory(db: Db, companyId: string, name: string): StoredCategory {
  const last = categories.first(db, { companyId }, { order: '-sortOrder' });
  return categories.put(db, {
    id: randomUUID(),
    companyId,
    name,
    color: null,
    sortOrder: (last?.sortOrder ?? -1) + 1,
    showInCatalog: true,
    isActive: true,
  });
}
