import type { EntryType } from './entryTypes.ts';

/** The lines of the income statement to which categories can belong, or which the goods sold make up. */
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

/** `cogs` is missing on purpose: it is worked out from what was sold. */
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

/** Where entries count whose category says nothing else. */
export const usualDreGroups: Readonly<Record<EntryType, DreGroup>> = {
  income: 'other',
  expense: 'administrative',
};

export function dreGroupLabel(group: DreGroup | null | undefined): string {
  if (group) return dreGroupLabels[group];
  return 'Fora do resultado (compras para estoque, aportes e retiradas)';
}

/** What an entry is for. */
export interface FinanceCategory {
  id: string;
  name: string;
  type: EntryType;
  color: string | null;
  /** Null: outside the result. */
  dreGroup: DreGroup | null;
  /** One that every store has: it cannot be deleted. */
  isSystem: boolean;
  /** The one for money of sales from before the shop's first day here. */
  isForEarlierSales?: boolean;
}
