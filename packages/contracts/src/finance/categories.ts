import type { EntryType } from './entryTypes.ts';

/** Groups of the income statement. Categories can belong to all of them except `cogs`, the cost of the goods sold. */
export const dreGroupLabels = {
  gross_revenue: 'Receita de vendas e serviços',
  deductions: 'Impostos sobre vendas',
  cogs: 'Custo das mercadorias vendidas',
  variable_expenses: 'Despesas variáveis',
  personnel: 'Pessoal',
  occupancy: 'Ocupação (aluguel e contas)',
  administrative: 'Administrativas',
  marketing: 'Marketing',
  financial: 'Financeiro (juros e tarifas)',
  investments: 'Investimentos (fora do resultado)',
  other: 'Outras receitas e despesas',
} as const;
export type DreGroup = keyof typeof dreGroupLabels;
export const dreGroups = Object.keys(dreGroupLabels) as readonly DreGroup[];

/** Groups to choose from for a category. `cogs` is missing, because the server calculates this group from the sales. */
export const dreGroupsByType: Readonly<Record<EntryType, readonly DreGroup[]>> = {
  income: ['gross_revenue', 'financial', 'other', 'investments'],
  expense: [
    'deductions',
    'variable_expenses',
    'personnel',
    'occupancy',
    'administrative',
    'marketing',
    'financial',
    'other',
    'investments',
  ],
};

/** Default groups for new categories. */
export const usualDreGroups: Readonly<Record<EntryType, DreGroup>> = {
  income: 'other',
  expense: 'administrative',
};

export function dreGroupLabel(group: DreGroup | null | undefined): string {
  if (group) return dreGroupLabels[group];
  return 'Fora do resultado (compras para estoque, aportes e retiradas)';
}

/** Category of an entry, such as rent or taxes. */
export interface FinanceCategory {
  id: string;
  name: string;
  type: EntryType;
  color: string | null;
  /** Group in the income statement. Null: entries of this category aren't part of the statement. */
  dreGroup: DreGroup | null;
  /** True for a built-in category, which can't be deleted. */
  isSystem: boolean;
  /** True for the category of money from sales that were made before the store used this app. */
  isForEarlierSales?: boolean;
}
