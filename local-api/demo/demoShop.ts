import { randomUUID } from 'node:crypto';
import { addDays, defaultPaymentMethods, monthOf, placeholderBirthYear } from '@torvi/contracts';
import { makeOwner, members, newMember } from '../accounts/members.ts';
import { hashPassword, hashPasswordSync, isPassword } from '../accounts/passwords.ts';
import { type StoredUser, users, userWithEmail } from '../accounts/users.ts';
import { customers, plainCustomer, type StoredCustomer } from '../customers/customers.ts';
import { type Db, inTransaction } from '../database/database.ts';
import { financeAccounts, plainAccount } from '../finance/accounts.ts';
import { goalId, goals } from '../finance/goals/goals.ts';
import { updateMoneyRoutes } from '../finance/moneyRoutes.ts';
import { keepSummary } from '../intelligence/aiSummary.ts';
import { findingsOf } from '../intelligence/findings.ts';
import { addCategory } from '../products/categories.ts';
import { variationTemplates } from '../products/variationTemplates.ts';
import { createStore } from '../stores/createStore.ts';
import { stores } from '../stores/stores.ts';
import { addProduct } from './addProduct.ts';
import { addTrade, fillShelves } from './addTrade.ts';
import { addStatement } from './bankStatement.ts';
import { addBills } from './bills.ts';
import { addCashSessions, addDeposits } from './cashDays.ts';
import { beachProducts, demoCategories, demoProducts, quietProducts } from './catalog.ts';
import { Chance } from './chance.ts';
import { addCoupons } from './coupons.ts';
import { momentOf, openedDaysAgo, today } from './moments.ts';
import { connectSimulator } from './onlinePayments.ts';
import { openCatalog } from './openCatalog.ts';
import { demoCustomers, demoTeam } from './people.ts';
import { addSuppliers } from './suppliers.ts';

export const demoSignIns = [
  { email: 'dona@loja.example', who: 'dona de duas lojas' },
  { email: 'gerente@loja.example', who: 'gerente' },
  { email: 'vendas@loja.example', who: 'vendedora' },
];

export const demoPassword = () => process.env['TORVI_DEMO_PASSWORD'] || 'torvi-demo';

/** Fills an empty database with a demo store that looks as if it had been open for nine weeks. */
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
    const bank = financeAccounts.put(db, {
      ...plainAccount,
      id: randomUUID(),
      companyId: shop.id,
      name: 'Conta da empresa',
      institution: 'Banco do Bairro',
      color: '#2563EB',
      openingBalanceCents: 18_500_00,
      sortOrder: 1,
    });

    stores.change(db, shop.id, {
      createdAt: momentOf(openedDaysAgo, 0),
      settings: {
        pricing: { taxPercent: 6 },
        delivery: {
          pickup: { address: 'Avenida Paulista, 1000, Loja 12' },
          localDelivery: { enabled: true, feeCents: 12_00 },
        },
        payment: {
          methods: defaultPaymentMethods.map((method) =>
            ['pix', 'debit_card', 'credit_card'].includes(method.type)
              ? { ...method, accountId: bank.id }
              : method,
          ),
          online: {
            enabled: true,
            pixProvider: 'mercadopago',
            cardProvider: 'mercadopago',
            boletoProvider: 'mercadopago',
            providerAccounts: { mercadopago: bank.id },
          },
          pix: {
            enabled: true,
            keyType: 'email',
            key: 'pix@loja.example',
            merchantName: 'COMPASSO FITNESS',
            merchantCity: 'SAO PAULO',
          },
        },
      },
    });
    updateMoneyRoutes(db, shop.id);
    connectSimulator(db, shop.id);
    openCatalog(db, shop);
    const beachShop = createStore(db, {
      name: 'Compasso Praia',
      segment: 'moda',
      city: 'Santos',
      state: 'SP',
    });

    const team = addTeam(db, shop.id);
    makeOwner(db, team[0]?.id ?? '', beachShop.id);

    for (const category of demoCategories) addCategory(db, shop.id, category);
    addSuppliers(db, shop.id);
    addBills(db, shop.id, bank.id);
    addCoupons(db, shop.id);
    variationTemplates.put(db, {
      id: randomUUID(),
      companyId: shop.id,
      name: 'Tamanhos (PP a GG)',
      values: ['PP', 'P', 'M', 'G', 'GG'],
    });
    const shelves = [...demoProducts, ...quietProducts].map((product, index) =>
      addProduct(db, shop.id, product, index + 1),
    );
    addTrade(db, {
      companyId: shop.id,
      sellers: [...team.slice(2), ...team.slice(0, 2)],
      customers: demoCustomers.map((name, index) => addCustomer(db, shop.id, name, index)),
      wanted: shelves.slice(0, demoProducts.length),
      shelves,
      whim: new Chance(),
    });
    addCashSessions(db, shop.id, team);
    addDeposits(db, shop, bank);
    addStatement(db, bank);
    addGoal(db, shop.id);
    summarizeNight(db, shop.id);
    fillShelves(
      db,
      beachProducts.flatMap((product, index) => addProduct(db, beachShop.id, product, index + 1)),
    );
  });
}

/**
 * Tells whether the demo users can sign in with `demoPassword()`. If `TORVI_DEMO_PASSWORD` is set, it first becomes the
 * password of all demo users who haven't chosen their own. If it isn't set, a password from an earlier start stays.
 */
export async function openWithAnnounced(db: Db): Promise<boolean> {
  // The last demo user's password tells which demo password was set last. Nobody signs in as this user and changes it,
  // because `demoSignIns` doesn't list the user.
  const known = userWithEmail(db, demoTeam.at(-1)?.email ?? '')?.passwordHash;
  if (!known) return false;
  if (await isPassword(demoPassword(), known, 'demo')) return true;
  if (!process.env['TORVI_DEMO_PASSWORD']) return false;
  const passwordHash = await hashPassword(demoPassword(), 'demo');
  inTransaction(db, () => {
    for (const { id } of users.all(db).filter((user) => user.passwordHash === known)) {
      users.change(db, id, { passwordHash });
    }
  });
  return true;
}

function addGoal(db: Db, companyId: string) {
  const month = monthOf(today());
  const targets = { revenueCents: 45_000_00, profitCents: null, avgTicketCents: null };
  goals.put(db, { ...targets, ordersCount: 270, id: goalId(companyId, month), companyId, month });
}

/** Adds an AI summary, as if it had been requested after last night's analysis. */
function summarizeNight(db: Db, storeId: string) {
  const call = { db, storeId, can: () => true };
  const findings = findingsOf(call);
  keepSummary(call, findings, { generatedAt: findings.generatedAt, askedAt: [] });
}

/** Adds the demo users and returns them, the owner first. */
function addTeam(db: Db, companyId: string): StoredUser[] {
  const passwordHash = hashPasswordSync(demoPassword());
  return demoTeam.map(({ name, email, role, maxDiscountPercent = null }, index) => {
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
      ...newMember({ companyId, userId: user.id, role }),
      maxDiscountPercent,
      lastAccessAt: momentOf(index, 0.9),
      createdAt: momentOf(openedDaysAgo - index * 14, 0),
    });
    return user;
  });
}

/** Adds a customer whose details depend on `index`, so that they differ between customers but not between starts. */
function addCustomer(db: Db, companyId: string, name: string, index: number): StoredCustomer {
  const birthday = addDays(today(), index * 11 - 30);
  const birthYear = index % 4 === 0 ? placeholderBirthYear : 1968 + ((index * 7) % 36);
  const [firstName = ''] = name
    .normalize('NFD')
    .replace(/[^\w ]/g, '')
    .toLowerCase()
    .split(' ');
  const hasAddress = index % 3 === 0;
  return customers.put(db, {
    ...plainCustomer,
    id: randomUUID(),
    companyId,
    name,
    phone: index % 7 === 5 ? null : `55119${String(80_000_000 + index * 1_234_567).slice(0, 8)}`,
    email: index % 3 === 1 ? `${firstName}${index}@cliente.example` : null,
    birthDate: index % 2 === 0 ? `${birthYear}${birthday.slice(4)}` : null,
    notes: index === 3 ? 'Prefere receber pelo portão lateral.' : null,
    zipCode: hasAddress ? '01310100' : null,
    street: hasAddress ? 'Avenida Paulista' : null,
    number: hasAddress ? String(200 + index * 13) : null,
    district: hasAddress ? 'Bela Vista' : null,
    city: hasAddress ? 'São Paulo' : null,
    state: hasAddress ? 'SP' : null,
    tags: index % 9 === 0 ? ['VIP'] : [],
    creditLimitCents: index % 5 === 0 ? 300_00 : null,
    marketingConsent: index % 2 === 1,
    source: index % 6 === 2 ? 'catalog' : 'manual',
    createdAt: momentOf((index + 3) * 5, 0),
  });
}
