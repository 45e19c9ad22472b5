import type { PermissionKey } from '@torvi/contracts';
import { paths, withQuery } from './paths.ts';

/** Screen that is missing in the menu, but that the command palette finds. */
interface NavExtra {
  key: string;
  /** URL of the screen. May have a query, such as the tab to show. */
  to: string;
  label: string;
  /** Area that the screen belongs to. */
  hint: string;
  /** Permissions of which the user needs at least one. Absent: the screen is visible to everyone. */
  perm?: readonly PermissionKey[];
  /** Other words that users may search for. */
  keywords?: readonly string[];
}

export const NAV_EXTRAS: readonly NavExtra[] = [
  {
    key: 'notificacoes',
    to: paths.notifications,
    label: 'Notificações',
    hint: 'Avisos',
    keywords: ['avisos', 'alertas'],
  },
  {
    key: 'caixa',
    to: paths.cashRegister,
    label: 'Caixa',
    hint: 'Finanças',
    perm: ['cash.operate', 'finance.view'],
    keywords: ['abrir caixa', 'fechar caixa', 'sangria'],
  },
  {
    key: 'lancamentos',
    to: paths.entries,
    label: 'Lançamentos',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['contas a pagar', 'despesas', 'receitas'],
  },
  {
    key: 'fin-contas',
    to: paths.accounts,
    label: 'Contas e saldos',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['banco', 'saldo', 'carteira', 'nubank'],
  },
  {
    key: 'fin-transferencias',
    to: paths.transfers,
    label: 'Transferências entre contas',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['transferir', 'sangria'],
  },
  {
    key: 'fin-dre',
    to: paths.incomeStatement,
    label: 'DRE: resultado do mês',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['lucro', 'resultado', 'demonstrativo', 'cmv', 'ponto de equilíbrio'],
  },
  {
    key: 'fin-fluxo',
    to: paths.cashFlow,
    label: 'Fluxo de caixa',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['previsão', 'projeção', 'saldo futuro'],
  },
  {
    key: 'fin-recorrentes',
    to: paths.recurringEntries,
    label: 'Despesas fixas',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['aluguel', 'salário', 'recorrente', 'mensal'],
  },
  {
    key: 'fin-conciliacao',
    to: paths.reconciliation,
    label: 'Conciliação bancária',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['extrato', 'ofx', 'csv', 'banco'],
  },
  {
    key: 'fin-metas',
    to: paths.goals,
    label: 'Metas do mês',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['objetivo', 'meta de vendas'],
  },
  {
    key: 'fin-categorias',
    to: paths.financeCategories,
    label: 'Categorias financeiras',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['plano de contas', 'dre'],
  },
  {
    key: 'int-matriz',
    to: withQuery(paths.intelligence, { aba: 'matriz' }),
    label: 'Matriz de produtos',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['estrela', 'encalhe', 'margem', 'mais vendidos'],
  },
  {
    key: 'int-ranking',
    to: withQuery(paths.intelligence, { aba: 'ranking' }),
    label: 'Ranking de lucro',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['lucro por produto'],
  },
  {
    key: 'int-juntos',
    to: withQuery(paths.intelligence, { aba: 'juntos' }),
    label: 'Compram juntos',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['complete o look', 'combinações', 'kit'],
  },
  {
    key: 'int-estoque',
    to: withQuery(paths.intelligence, { aba: 'estoque' }),
    label: 'Previsão de estoque e reposição',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['acaba em', 'repor', 'capital parado', 'ruptura'],
  },
  {
    key: 'int-grade',
    to: withQuery(paths.intelligence, { aba: 'grade' }),
    label: 'Grade ideal por tamanho e cor',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['tamanho', 'proporção', 'P M G'],
  },
  {
    key: 'categorias',
    to: paths.productCategories,
    label: 'Categorias de produtos',
    hint: 'Produtos',
    perm: ['products.manage'],
  },
  {
    key: 'loja',
    to: paths.storeSettings,
    label: 'Dados da loja',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['logo', 'endereço', 'cnpj'],
  },
  {
    key: 'horario',
    to: `${paths.catalogSection('dados-da-loja')}#horario`,
    label: 'Horário de funcionamento',
    hint: 'Catálogo online',
    perm: ['catalog.manage'],
    keywords: ['aberto', 'fechado', 'dias da semana'],
  },
  {
    key: 'pagamentos',
    to: paths.paymentSettings,
    label: 'Formas de pagamento e Pix',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['pix', 'taxas', 'cartão'],
  },
  {
    key: 'entrega',
    to: paths.shippingSettings,
    label: 'Frete e entrega',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: [
      'frete',
      'retirada',
      'correios',
      'motoboy',
      'frete grátis',
      'regras de frete',
      'cep',
    ],
  },
  {
    key: 'pagamentos-online',
    to: paths.onlinePaymentSettings,
    label: 'Pagamento online',
    hint: 'Configurações',
    perm: ['payments.manage'],
    keywords: ['mercado pago', 'asaas', 'pix no site', 'cartão no site', 'boleto'],
  },
  {
    key: 'precos',
    to: paths.priceSettings,
    label: 'Formação de preço',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: [
      'margem',
      'markup',
      'impostos',
      'calculadora de preço',
      'precificação',
      'parâmetros de preço',
    ],
  },
  {
    key: 'recibo',
    to: paths.receiptSettings,
    label: 'Recibo',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['impressora', 'cupom'],
  },
  {
    key: 'seguranca',
    to: paths.security,
    label: 'Minha conta e segurança',
    hint: 'Conta',
    keywords: ['senha', 'perfil', 'duas etapas'],
  },
];
