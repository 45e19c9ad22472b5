import { randomUUID } from 'node:crypto';
import type { FinanceCategory } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCategory extends Omit<FinanceCategory, 'isSystem'> {
  companyId: string;
  /** Which of the built-in ones it is, whatever it is called now. */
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

/** What every store begins with. The books file some entries under them by themselves. */
const builtInCategories = {
  // Goods are stock until they are sold, and only then a cost.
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
  // The sale itself already counts for less.
  refunds: { name: 'Devoluções', type: 'expense', color: '#475569', dreGroup: null },
  otherExpenses: {
    name: 'Outras despesas',
    type: 'expense',
    color: '#475569',
    dreGroup: 'administrative',
  },
  services: { name: 'Serviços', type: 'income', color: '#0A875D', dreGroup: 'gross_revenue' },
  // Cards pay them out for up to a year. They are no result of these books.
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

/** The built-in ones come with the first look into the books, also to stores from before there were such. */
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
