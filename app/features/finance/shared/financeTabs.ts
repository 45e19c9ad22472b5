import { paths } from '#core/navigation/paths.ts';

/** Finance sections, in the order of their tabs. */
export const financeTabs = [
  { value: 'raio-x', label: 'Raio-X', to: paths.finance },
  { value: 'lancamentos', label: 'Lançamentos', to: paths.entries },
  { value: 'contas', label: 'Contas', to: paths.accounts },
  { value: 'transferencias', label: 'Transferências', to: paths.transfers },
  { value: 'dre', label: 'DRE', to: paths.incomeStatement },
  { value: 'fluxo', label: 'Fluxo de caixa', to: paths.cashFlow },
  { value: 'recorrentes', label: 'Despesas fixas', to: paths.recurringEntries },
  { value: 'conciliacao', label: 'Conciliação', to: paths.reconciliation },
  { value: 'caixa', label: 'Caixa', to: paths.cashRegister },
  { value: 'metas', label: 'Metas', to: paths.goals },
  { value: 'categorias', label: 'Categorias', to: paths.financeCategories },
] as const;

export type FinanceTab = (typeof financeTabs)[number]['value'];
