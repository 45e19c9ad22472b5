import { randomUUID } from 'node:crypto';
import type { Db } from '../database/database.ts';
import { categories } from '../products/categories.ts';
import { plainSupplier, suppliers } from '../suppliers/suppliers.ts';

const demoSuppliers = [
  {
    name: 'Malharia Serra Azul',
    legalName: 'Malharia Serra Azul Ltda.',
    document: '44332211000105',
    contactName: 'Marlene Fischer',
    whatsapp: '5547900001234',
    phone: '554730001234',
    email: 'pedidos@serraazul.example',
    zipCode: '88350000',
    street: 'Rua das Malharias',
    number: '410',
    district: 'Centro',
    notes: 'Pedido mínimo de 30 peças. Entrega em 10 dias.',
    city: 'Brusque',
    state: 'SC',
    categories: [
      'Leggings',
      'Tops',
      'Camisetas e regatas',
      'Shorts',
      'Vestidos e macacões',
      'Jaquetas',
    ],
  },
  {
    name: 'Passo Certo Calçados',
    document: '55667788000186',
    contactName: 'Rogério',
    whatsapp: '5516900005678',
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
  {
    name: 'Ponto Fit Acessórios',
    contactName: 'Célia',
    whatsapp: '5511900009012',
    city: 'São Paulo',
    state: 'SP',
    categories: ['Acessórios'],
  },
];

export function addSuppliers(db: Db, companyId: string) {
  for (const { categories, ...supplier } of demoSuppliers) {
    suppliers.put(db, { ...plainSupplier, ...supplier, id: randomUUID(), companyId });
  }
}

export function supplierOf(db: Db, companyId: string, category: string): string | null {
  const known = demoSuppliers.find(({ categories }) => categories.includes(category));
  return suppliers.find(db, { companyId }).find(({ name }) => name === known?.name)?.id ?? null;
}

export function categoryNamesById(db: Db, companyId: string): ReadonlyMap<string, string> {
  return new Map(categories.find(db, { companyId }).map(({ id, name }) => [id, name]));
}
