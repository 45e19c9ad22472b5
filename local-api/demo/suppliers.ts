import { randomUUID } from 'node:crypto';
import type { Db } from '../database/database.ts';
import { suppliers } from '../suppliers/suppliers.ts';

/** Who delivers the goods of which categories. */
const demoSuppliers = [
  {
    name: 'Malharia Serra Azul',
    document: '44332211000105',
    city: 'Brusque',
    state: 'SC',
    categories: ['Leggings', 'Tops', 'Camisetas e regatas', 'Shorts', 'Jaquetas'],
  },
  {
    name: 'Passo Certo Calçados',
    document: '55667788000186',
    city: 'Franca',
    state: 'SP',
    categories: ['Calçados'],
  },
  {
    name: 'Nutri do Vale',
    document: '66778899000186',
    city: 'Campinas',
    state: 'SP',
    categories: ['Suplementos'],
  },
];

export function addSuppliers(db: Db, companyId: string) {
  for (const { categories, ...supplier } of demoSuppliers) {
    suppliers.put(db, { ...supplier, id: randomUUID(), companyId, isActive: true });
  }
}

export function supplierOf(db: Db, companyId: string, category: string): string | null {
  const known = demoSuppliers.find(({ categories }) => categories.includes(category));
  return suppliers.find(db, { companyId }).find(({ name }) => name === known?.name)?.id ?? null;
}
