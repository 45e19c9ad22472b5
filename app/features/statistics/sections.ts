/** Sections of the statistics page. `report` is the report that the export preselects. */
export const statsSections = [
  { value: 'vendas', label: 'Vendas', report: 'sales' },
  { value: 'clientes', label: 'Clientes', report: 'customers' },
  { value: 'vendedores', label: 'Vendedores', report: 'sales' },
  { value: 'produtos', label: 'Produtos', report: 'sales-items' },
  { value: 'estoque', label: 'Estoque', report: 'stock' },
  { value: 'caixa', label: 'Fluxo de caixa', report: 'finance-entries' },
] as const;

export type StatsSection = (typeof statsSections)[number]['value'];
