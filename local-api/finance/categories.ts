import { randomUUID } from 'node:crypto';
import type { FinanceCategory } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCategory extends Omit<FinanceCategory, 'isSystem'> {
  companyId: string;
  /** Key of the built-in category, which stays the same when the category is renamed. Null: created by a user. */
  builtIn: BuiltInCategory | null;
}

export const financeCategories = new Collection('finance_categories', {
  columns: ({ companyId, builtIn, dreGroup }: StoredCategory) => ({
    companyId,
    builtIn,
    dreGroup,
  }),
  indexes: [['companyId', 'builtIn', 'dreGroup']],
});

type BuiltIn = Pick<StoredCategory, 'name' | 'type' | 'color' | 'dreGroup'>;

/** Categories that every store has from the start. Some entries get one of them automatically. */
const builtInCategories = {
  // Purchases are no expense in the income statement: goods become a cost when they are sold.
  suppliers: { name: 'Fornecedores', type: 'expense', color: '#475569', dreGroup: null },
  rent: { name: 'Aluguel', type: 'expense', color: '#7C3AED', dreGroup: 'occupancy' },
  utilities: {
    name: 'Luz, água e internet',
    type: 'expense',
    color: '#0891B2',
    dreGroup: 'occupancy',
  },
  salaries: {
    name: 'Salários e encargos',
    type: 'expense',
    color: '#2563EB',
    dreGroup: 'personnel',
  },
  taxes: { name: 'Impostos', type: 'expense', color: '#CF2E36', dreGroup: 'deductions' },
  packaging: {
    name: 'Embalagens',
    type: 'expense',
    color: '#A86200',
    dreGroup: 'variable_expenses',
  },
  marketing: { name: 'Divulgação', type: 'expense', color: '#DB2777', dreGroup: 'marketing' },
  bankFees: { name: 'Tarifas e juros', type: 'expense', color: '#EA580C', dreGroup: 'financial' },
  withdrawals: { name: 'Retirada dos sócios', type: 'expense', color: '#475569', dreGroup: null },
  // Refunds are no expense in the income statement, since they already reduce the revenue.
  refunds: { name: 'Devoluções', type: 'expense', color: '#475569', dreGroup: null },
  otherExpenses: {
    name: 'Outras despesas',
    type: 'expense',
    color: '#475569',
    dreGroup: 'administrative',
  },
  services: { name: 'Serviços', type: 'income', color: '#0A875D', dreGroup: 'gross_revenue' },
  // Card payments that still arrive for sales from before the store used Torvi. The income statement leaves them out.
  earlierSales: {
    name: 'Vendas de antes do Torvi',
    type: 'income',
    color: '#475569',
    dreGroup: null,
  },
  contributions: { name: 'Aporte dos sócios', type: 'income', color: '#475569', dreGroup: null },
  otherIncome: { name: 'Outras receitas', type: 'income', color: '#0D9488', dreGroup: 'other' },
} as const satisfies Record<string, BuiltIn>;
export type BuiltInCategory = keyof typeof builtInCategories;
const builtIns = Object.keys(builtInCategories) as BuiltInCategory[];

/** Returns the categories of a store, after adding the built-in ones that it doesn't have yet. */
export function ensureCategories(db: Db, companyId: string): StoredCategory[] {
  const kept = financeCategories.find(db, { companyId });
  const known = new Set(kept.map(({ builtIn }) => builtIn));
  const missing = builtIns.filter((builtIn) => !known.has(builtIn));
  const added = missing.map((builtIn) =>
    financeCategories.put(db, {
      ...builtInCategories[builtIn],
      id: randomUUID(),
      companyId,
      builtIn,
    }),
  );
  return [...kept, ...added];
}

export function builtInCategory(
  db: Db,
  companyId: string,
  builtIn: BuiltInCategory,
): StoredCategory {
  const category = ensureCategories(db, companyId).find((each) => each.builtIn === builtIn);
  if (!category) throw new Error(`There is no category ${builtIn}`);
  return category;
}
