import type { PermissionKey } from '@torvi/contracts';

/** A screen below those of the menu, which the command palette also finds. */
export interface NavExtra {
  key: string;
  /** May carry a query, such as the tab to show. */
  to: string;
  label: string;
  /** Where the screen belongs. */
  hint: string;
  /** Visible to members who hold at least one of them; to everyone when absent. */
  perm?: readonly PermissionKey[];
  /** What people may type to find it. */
  keywords?: readonly string[];
}

export const NAV_EXTRAS: readonly NavExtra[] = [
  {
    key: 'notificacoes',
    to: '/notificacoes',
    label: 'Notificações',
    hint: 'Avisos',
    keywords: ['avisos', 'alertas'],
  },
  {
    key: 'caixa',
    to: '/financas/caixa',
    label: 'Caixa',
    hint: 'Finanças',
    perm: ['cash.operate', 'finance.view'],
    keywords: ['abrir caixa', 'fechar caixa', 'sangria'],
  },
  {
    key: 'lancamentos',
    to: '/financas/lancamentos',
    label: 'Lançamentos',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['contas a pagar', 'despesas', 'receitas'],
  },
  {
    key: 'fin-contas',
    to: '/financas/contas',
    label: 'Contas e saldos',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['banco', 'saldo', 'carteira', 'nubank'],
  },
  {
    key: 'fin-transferencias',
    to: '/financas/transferencias',
    label: 'Transferências entre contas',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['transferir', 'sangria'],
  },
  {
    key: 'fin-dre',
    to: '/financas/dre',
    label: 'DRE: resultado do mês',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['lucro', 'resultado', 'demonstrativo', 'cmv', 'ponto de equilíbrio'],
  },
  {
    key: 'fin-fluxo',
    to: '/financas/fluxo',
    label: 'Fluxo de caixa',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['previsão', 'projeção', 'saldo futuro'],
  },
  {
    key: 'fin-recorrentes',
    to: '/financas/recorrentes',
    label: 'Despesas fixas',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['aluguel', 'salário', 'recorrente', 'mensal'],
  },
  {
    key: 'fin-conciliacao',
    to: '/financas/conciliacao',
    label: 'Conciliação bancária',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['extrato', 'ofx', 'csv', 'banco'],
  },
  {
    key: 'fin-metas',
    to: '/financas/metas',
    label: 'Metas do mês',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['objetivo', 'meta de vendas'],
  },
  {
    key: 'fin-categorias',
    to: '/financas/categorias',
    label: 'Categorias financeiras',
    hint: 'Finanças',
    perm: ['finance.view'],
    keywords: ['plano de contas', 'dre'],
  },
  {
    key: 'int-matriz',
    to: '/inteligencia?aba=matriz',
    label: 'Matriz de produtos',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['estrela', 'encalhe', 'margem', 'mais vendidos'],
  },
  {
    key: 'int-ranking',
    to: '/inteligencia?aba=ranking',
    label: 'Ranking de lucro',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['lucro por produto'],
  },
  {
    key: 'int-juntos',
    to: '/inteligencia?aba=juntos',
    label: 'Compram juntos',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['complete o look', 'combinações', 'kit'],
  },
  {
    key: 'int-estoque',
    to: '/inteligencia?aba=estoque',
    label: 'Previsão de estoque e reposição',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['acaba em', 'repor', 'capital parado', 'ruptura'],
  },
  {
    key: 'int-grade',
    to: '/inteligencia?aba=grade',
    label: 'Grade ideal por tamanho e cor',
    hint: 'Inteligência',
    perm: ['intelligence.view'],
    keywords: ['tamanho', 'proporção', 'P M G'],
  },
  {
    key: 'categorias',
    to: '/produtos/categorias',
    label: 'Categorias de produtos',
    hint: 'Produtos',
    perm: ['products.manage'],
  },
  {
    key: 'loja',
    to: '/configuracoes/loja',
    label: 'Dados da loja',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['logo', 'endereço', 'cnpj'],
  },
  {
    key: 'pagamentos',
    to: '/configuracoes/pagamentos',
    label: 'Formas de pagamento e Pix',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['pix', 'taxas', 'cartão'],
  },
  {
    key: 'entrega',
    to: '/configuracoes/frete',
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
    to: '/configuracoes/pagamentos-online',
    label: 'Pagamento online',
    hint: 'Configurações',
    perm: ['payments.manage'],
    keywords: ['mercado pago', 'asaas', 'pix no site', 'cartão no site', 'boleto'],
  },
  {
    key: 'precos',
    to: '/configuracoes/precos',
    label: 'Parâmetros de preço',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['margem', 'markup', 'impostos', 'calculadora de preço', 'precificação'],
  },
  {
    key: 'recibo',
    to: '/configuracoes/recibo',
    label: 'Recibo',
    hint: 'Configurações',
    perm: ['settings.manage'],
    keywords: ['impressora', 'cupom'],
  },
  {
    key: 'seguranca',
    to: '/configuracoes/seguranca',
    label: 'Minha conta e segurança',
    hint: 'Conta',
    keywords: ['senha', 'perfil', 'duas etapas'],
  },
];
