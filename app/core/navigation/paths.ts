/** Paths of all screens. Filters and tabs are added as a query: withQuery(paths.entries, { tipo: 'despesa' }). */
export const paths = {
  home: '/inicio',
  help: '/ajuda',
  notifications: '/notificacoes',

  login: '/entrar',
  signup: '/cadastro',
  forgotPassword: '/recuperar-senha',
  terms: '/termos',
  privacyPolicy: '/privacidade',

  sell: '/vender',
  cart: '/vender/carrinho',
  payment: '/vender/pagamento',
  saleDone: (id: string) => inside('/vender/concluido', id),

  orders: '/pedidos',
  order: (id: string) => inside('/pedidos', id),
  charges: '/pedidos/cobrancas',
  salesHistory: '/historico',
  receipt: (orderId: string) => inside('/recibo', orderId),

  customers: '/clientes',
  newCustomer: '/clientes/novo',
  customer: (id: string) => inside('/clientes', id),
  customerEdit: (id: string) => `${inside('/clientes', id)}/editar`,

  products: '/produtos',
  productsWithoutCost: '/produtos?filtro=sem-custo',
  newProduct: '/produtos/novo',
  product: (id: string) => inside('/produtos', id),
  productStock: (id: string) => `${inside('/produtos', id)}?aba=estoque`,
  productMovements: (id: string) => `${inside('/produtos', id)}/movimentacoes`,
  productCategories: '/produtos/categorias',
  variations: '/produtos/variacoes',

  stock: '/estoque',
  purchases: '/estoque/compras',
  newPurchase: '/estoque/compras/nova',
  purchaseImport: '/estoque/compras/importar',
  purchase: (id: string) => inside('/estoque/compras', id),
  suppliers: '/estoque/fornecedores',
  stockCounts: '/estoque/inventarios',
  stockCount: (id: string) => inside('/estoque/inventarios', id),

  catalog: '/catalogo',
  catalogSection: (section: CatalogSectionName | CatalogSheetName) => inside('/catalogo', section),
  coupons: '/cupons',
  newCoupon: '/cupons/novo',
  coupon: (id: string) => inside('/cupons', id),

  finance: '/financas',
  entries: '/financas/lancamentos',
  accounts: '/financas/contas',
  account: (id: string) => inside('/financas/contas', id),
  transfers: '/financas/transferencias',
  incomeStatement: '/financas/dre',
  incomeStatementPrint: '/financas/dre/imprimir',
  cashFlow: '/financas/fluxo',
  recurringEntries: '/financas/recorrentes',
  reconciliation: '/financas/conciliacao',
  goals: '/financas/metas',
  financeCategories: '/financas/categorias',
  cashRegister: '/financas/caixa',
  cashSession: (id: string) => inside('/financas/caixa', id),
  cashSessionPrint: (id: string) => `${inside('/financas/caixa', id)}/imprimir`,

  statistics: '/estatisticas',
  intelligence: '/inteligencia',

  team: '/usuarios',
  member: (id: string) => inside('/usuarios', id),

  settings: '/configuracoes',
  generalSettings: '/configuracoes/geral',
  storeSettings: '/configuracoes/loja',
  productSettings: '/configuracoes/produtos',
  saleSettings: '/configuracoes/vendas',
  receiptSettings: '/configuracoes/recibo',
  paymentSettings: '/configuracoes/pagamentos',
  onlinePaymentSettings: '/configuracoes/pagamentos-online',
  priceSettings: '/configuracoes/precos',
  shippingSettings: '/configuracoes/frete',
  integrations: '/configuracoes/integracoes',
  exports: '/configuracoes/exportar',
  security: '/configuracoes/seguranca',
  activityLog: '/configuracoes/atividades',
  privacySettings: '/configuracoes/privacidade',
} as const;

/** Adds a query to a URL. Empty, null and undefined members are left out; lists are joined by commas. */
export function withQuery(url: string, query: object): string {
  const params = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value != null && value !== '') params.set(name, String(value));
  }
  const text = params.toString();
  return text ? `${url}?${text}` : url;
}

const inside = (path: string, id: string) => `${path}/${encodeURIComponent(id)}`;

/** Settings pages of the online catalogue. */
export type CatalogSectionName =
  | 'dados-da-loja'
  | 'identificacao'
  | 'exibicao'
  | 'redes-sociais'
  | 'dominio'
  | 'integracoes'
  | 'seo'
  | 'privacidade';

/** Sheets of the catalogue page that have a URL of their own. */
type CatalogSheetName = 'endereco' | 'versao' | 'pedidos' | 'compartilhar';
