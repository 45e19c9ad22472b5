import { randomUUID } from 'node:crypto';
import { addDays, rolePresets, todayInZone } from '@torvi/contracts';
import { makeOwner, members } from '../accounts/members.ts';
import { hashPassword } from '../accounts/passwords.ts';
import { users } from '../accounts/users.ts';
import { customers } from '../customers/customers.ts';
import { type Db, inTransaction } from '../database/database.ts';
import { addCategory } from '../products/categories.ts';
import { createStore } from '../stores/createStore.ts';
import { stores } from '../stores/stores.ts';
import { addProduct } from './addProduct.ts';
import { beachProducts, demoCategories, demoProducts } from './catalog.ts';
import { demoCustomers, demoTeam } from './people.ts';

export const demoSignIns = [
  { email: 'dona@loja.example', who: 'dona de duas lojas' },
  { email: 'gerente@loja.example', who: 'gerente' },
  { email: 'vendas@loja.example', who: 'vendedora' },
];

export const demoPassword = () => process.env['TORVI_DEMO_PASSWORD'] || 'torvi-demo';

/** Fills an empty database with a shop that looks as if it had been open for a while. */
export function fillDemoShop(db: Db) {
  if (stores.all(db).length > 0) return;
  inTransaction(db, () => {
    const shop = createStore(db, {
      name: 'Compasso Fitness',
      legalName: 'Compasso Comércio de Roupas Ltda.',
      document: '11222333000181',
      segment: 'moda_fitness',
      email: 'contato@loja.example',
      phone: '1133334444',
      whatsapp: '11988887777',
      zipCode: '01310100',
      street: 'Avenida Paulista',
      number: '1000',
      complement: 'Loja 12',
      district: 'Bela Vista',
      city: 'São Paulo',
      state: 'SP',
    });
    stores.change(db, shop.id, { catalog: { ...shop.catalog, isPublished: true } });
    const beachShop = createStore(db, {
      name: 'Compasso Praia',
      segment: 'moda',
      city: 'Santos',
      state: 'SP',
    });

    const ownerId = addTeam(db, shop.id);
    makeOwner(db, ownerId, beachShop.id);
    users.change(db, ownerId, { lastCompanyId: shop.id });

    for (const category of demoCategories) addCategory(db, shop.id, category);
    for (const [index, product] of demoProducts.entries()) {
      addProduct(db, shop.id, product, index + 1);
    }
    for (const [index, product] of beachProducts.entries()) {
      addProduct(db, beachShop.id, product, index + 1);
    }
    for (const [index, name] of demoCustomers.entries()) addCustomer(db, shop.id, name, index);
  });
}

/** Returns the owner's id. */
function addTeam(db: Db, companyId: string): string {
  const passwordHash = hashPassword(demoPassword());
  const ids = demoTeam.map(({ name, email, role, maxDiscountPercent }) => {
    const user = users.put(db, {
      id: randomUUID(),
      name,
      email,
      phone: null,
      passwordHash,
      emailVerified: true,
      mfaSecret: null,
      recoveryCodes: [],
      lastCompanyId: companyId,
    });
    members.put(db, {
      id: randomUUID(),
      companyId,
      userId: user.id,
      role,
      permissions: role === 'custom' ? [] : [...rolePresets[role]],
      maxDiscountPercent: maxDiscountPercent ?? null,
      isActive: true,
      createdAt: new Date().toISOString(),
    });
    return user.id;
  });
  return ids[0] ?? '';
}

/** The details differ from person to person, but are the same at every start. */
function addCustomer(db: Db, companyId: string, name: string, index: number) {
  const birthday = addDays(todayInZone(), index * 11 - 30);
  const birthYear = index % 4 === 0 ? 1900 : 1968 + ((index * 7) % 36);
  const [firstName = ''] = name
    .normalize('NFD')
    .replace(/[^\w ]/g, '')
    .toLowerCase()
    .split(' ');
  const hasAddress = index % 3 === 0;
  customers.put(db, {
    id: randomUUID(),
    companyId,
    name,
    phone: index % 7 === 5 ? null : `55119${String(80_000_000 + index * 1_234_567).slice(0, 8)}`,
    email: index % 3 === 1 ? `${firstName}${index}@cliente.example` : null,
    document: null,
    birthDate: index % 2 === 0 ? `${birthYear}${birthday.slice(4)}` : null,
    notes: index === 3 ? 'Prefere receber pelo portão lateral.' : null,
    zipCode: hasAddress ? '01310100' : null,
    street: hasAddress ? 'Avenida Paulista' : null,
    number: hasAddress ? String(200 + index * 13) : null,
    complement: null,
    district: hasAddress ? 'Bela Vista' : null,
    city: hasAddress ? 'São Paulo' : null,
    state: hasAddress ? 'SP' : null,
    tags: index % 9 === 0 ? ['VIP'] : [],
    allowCredit: true,
    creditLimitCents: index % 5 === 0 ? 300_00 : null,
    marketingConsent: index % 2 === 1,
    balanceCents: 0,
    source: index % 6 === 2 ? 'catalog' : 'manual',
    createdAt: new Date(Date.now() - (index + 3) * 5 * 24 * 60 * 60 * 1000).toISOString(),
  });
}
