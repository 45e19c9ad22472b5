import { randomUUID } from 'node:crypto';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCategory {
  id: string;
  companyId: string;
  name: string;
  color: string | null;
  sortOrder: number;
  showInCatalog: boolean;
  isActive: boolean;
}

export const categories = new Collection<StoredCategory>('categories', {
  store: (category) => category.companyId,
});

/** A new category goes behind the others. */
export function addCategory(db: Db, companyId: string, name: string): StoredCategory {
  const orders = categories.ofStore(db, companyId).map((category) => category.sortOrder);
  return categories.put(db, {
    id: randomUUID(),
    companyId,
    name,
    color: null,
    sortOrder: Math.max(-1, ...orders) + 1,
    showInCatalog: true,
    isActive: true,
  });
}
