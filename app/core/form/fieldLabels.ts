import {
  type CatalogPatch,
  type CompanySettings,
  type CouponRequest,
  type CustomerChangeInput,
  type EntryUpdateRequest,
  entryOf,
  type FinanceAccountChange,
  type FinanceCategoryChange,
  type GatewayChangeRequest,
  type GoalTargets,
  type OrderChangeInput,
  type OrderShippingInput,
  type ProductChangeInput,
  type PurchaseSaveRequest,
  type RecurrenceChange,
  type StoreProfile,
  type SupplierInput,
  type TeamMemberChange,
} from '@torvi/contracts';

/** Types of all records whose changes are in the activity log. */
type Changed =
  | CatalogPatch
  | CompanySettings[keyof CompanySettings]
  | CouponRequest
  | CustomerChangeInput
  | FinanceAccountChange
  | FinanceCategoryChange
  | EntryUpdateRequest
  | GatewayChangeRequest
  | GoalTargets
  | OrderChangeInput
  | OrderShippingInput
  | ProductChangeInput
  | PurchaseSaveRequest
  | RecurrenceChange
  | StoreProfile
  | SupplierInput
  | TeamMemberChange;

/** Names of all fields of a type, including those of nested records. */
type FieldOf<T> = T extends readonly (infer Item)[]
  ? FieldOf<Item>
  : T extends object
    ? string extends keyof T
      ? never
      : { [Name in keyof T & string]-?: Name | FieldOf<T[Name]> }[keyof T & string]
    : never;

/** Fields that are never in the log, because they are secrets or only instructions to the server. */
type Unlogged =
  | 'accessToken'
  | 'allowDuplicate'
  | 'apiKey'
  | 'applyToPending'
  | 'credentials'
  | 'id'
  | 'rotateWebhook'
  | 'webhookSecret';

/** Labels of these fields, for the activity log and for messages about restored work. */
export const fieldLabels = {
  name: 'Nome',
  label: 'Nome',
  legalName: 'Razão social',
  document: 'CPF/CNPJ',
  stateRegistration: 'Inscrição estadual',
  email: 'E-mail',
  phone: 'Telefone',
  whatsapp: 'WhatsApp',
  contactName: 'Pessoa de contato',
  zipCode: 'CEP',
  street: 'Rua',
  number: 'Número',
  complement: 'Complemento',
  district: 'Bairro',
  city: 'Cidade',
  state: 'UF',
  segment: 'Segmento',
  logoUrl: 'Logotipo',

  priceCents: 'Preço',
  promoPriceCents: 'Preço promocional',
  costCents: 'Custo',
  stock: 'Estoque',
  minStock: 'Estoque mínimo',
  manageStock: 'Controla estoque',
  isActive: 'Ativo',
  isFeatured: 'Destaque',
  showInCatalog: 'Aparece no catálogo',
  categoryId: 'Categoria',
  description: 'Descrição',
  code: 'Código',
  barcode: 'Código de barras',
  sku: 'SKU',
  unit: 'Unidade',
  status: 'Situação',

  role: 'Papel',
  permissions: 'Permissões',
  maxDiscountPercent: 'Desconto máximo',
  commissionPercent: 'Comissão',
  allowSupportAccess: 'Acesso do suporte',

  timezone: 'Fuso horário',
  currency: 'Moeda',
  locale: 'Idioma',
  dateFormat: 'Formato de data',
  hideValuesByDefault: 'Ocultar valores ao abrir',
  soundOnNewOrder: 'Som ao chegar pedido',

  paperWidth: 'Papel',
  showLogo: 'Mostrar logotipo',
  headerText: 'Texto do cabeçalho',
  footerText: 'Texto do rodapé',
  showDocument: 'Mostrar CNPJ/CPF',
  showAddress: 'Mostrar endereço',
  showPhone: 'Mostrar telefone',
  showCustomer: 'Mostrar cliente',
  showSeller: 'Mostrar vendedor',
  autoPrint: 'Imprimir automaticamente',
  copies: 'Cópias',

  allowNegativeStock: 'Vender sem estoque',
  requireCustomer: 'Exigir cliente na venda',
  commissionEnabled: 'Comissão de vendas',
  defaultCommissionPercent: 'Comissão padrão',
  surchargeEnabled: 'Taxa de serviço',
  surchargeLabel: 'Nome da taxa',
  surchargePercent: 'Percentual da taxa',
  catalogStockMode: 'Baixa de estoque do catálogo',
  requireOpenCashSession: 'Exigir caixa aberto',
  defaultPosView: 'Visualização do PDV',

  methods: 'Formas de pagamento',
  enabled: 'Ativo',
  type: 'Tipo',
  feePercent: 'Taxa',
  feeFixedCents: 'Taxa fixa',
  maxInstallments: 'Máximo de parcelas',
  daysToReceive: 'Dias para receber',
  pix: 'Pix',
  keyType: 'Tipo de chave',
  key: 'Chave',
  merchantName: 'Nome do recebedor',
  merchantCity: 'Cidade do recebedor',

  pickup: 'Retirada na loja',
  address: 'Endereço',
  instructions: 'Instruções',
  localDelivery: 'Entrega própria',
  feeMode: 'Cobrança',
  feeCents: 'Taxa',
  zones: 'Regiões',
  freeAboveCents: 'Grátis acima de',
  estimate: 'Prazo',
  shipping: 'Envio',

  amountCents: 'Valor',
  totalCents: 'Total',
  discountCents: 'Desconto',
  dueDate: 'Vencimento',
  paidAt: 'Pago em',
  notes: 'Observações',
  tags: 'Etiquetas',
  balanceCents: 'Saldo',
  allowCredit: 'Permite fiado',
  creditLimitCents: 'Limite do fiado',
  birthDate: 'Nascimento',

  sortOrder: 'Ordem',
  color: 'Cor',
  values: 'Opções',
  discountType: 'Tipo de desconto',
  discountValue: 'Valor do desconto',
  startsAt: 'Início',
  endsAt: 'Fim',
  format: 'Formato',
  reason: 'Motivo',
  refund: 'Reembolso',
  cancelReason: 'Motivo do cancelamento',

  imageMediaIds: 'Fotos',
  aiGenerated: 'Textos da IA',
  options: 'Grade',
  variants: 'Variações',
  weightGrams: 'Peso (g)',
  lengthCm: 'Comprimento (cm)',
  widthCm: 'Largura (cm)',
  heightCm: 'Altura (cm)',

  deliveryType: 'Forma de entrega',
  deliveryFeeCents: 'Frete',
  deliveryAddress: 'Endereço de entrega',
  reference: 'Ponto de referência',
  zoneId: 'Região',
  deliveryNotes: 'Observações da entrega',
  scheduledFor: 'Entrega marcada para',
  carrier: 'Transportadora',
  trackingCode: 'Código de rastreio',

  slug: 'Endereço do catálogo',
  isPublished: 'No ar',
  theme: 'Visual do catálogo',
  primaryColor: 'Cor principal',
  accentColor: 'Cor de destaque',
  banners: 'Banners',
  imageUrl: 'Imagem',
  mediaId: 'Arquivo',
  title: 'Título',
  link: 'Link',
  headline: 'Frase de destaque',
  instagram: 'Instagram',
  facebook: 'Facebook',
  tiktok: 'TikTok',
  website: 'Site',
  showPrices: 'Mostrar preços',
  showOutOfStock: 'Mostrar produtos sem estoque',
  showSearch: 'Busca de produtos',
  showCategories: 'Filtros por categoria',
  showFeatured: 'Seção de destaques',
  defaultView: 'Visualização padrão',
  defaultSort: 'Ordenação padrão',
  allowOrders: 'Recebe pedidos',
  minOrderCents: 'Pedido mínimo',
  orderMessage: 'Mensagem para o cliente',
  requireAddress: 'Exigir endereço',
  acceptedPaymentMethods: 'Formas de pagamento aceitas',
  businessHours: 'Horário de funcionamento',
  weekday: 'Dia',
  open: 'Abre às',
  close: 'Fecha às',
  closedMessage: 'Mensagem de loja fechada',
  customDomain: 'Domínio próprio',
  seoTitle: 'Título no Google',
  seoDescription: 'Descrição no Google',
  metaPixelId: 'ID do Meta Pixel',
  gaMeasurementId: 'ID do Google Analytics 4',
  privacyPolicy: 'Política de privacidade',

  maxDiscountCents: 'Desconto máximo',
  maxRedemptions: 'Limite de usos',
  maxRedemptionsPerCustomer: 'Limite por cliente',
  channel: 'Canal de venda',
  scope: 'Onde vale',
  categoryIds: 'Categorias',
  productIds: 'Produtos',
  firstPurchaseOnly: 'Apenas na primeira compra',
  marketingConsent: 'Aceita promoções',

  supplierId: 'Fornecedor',
  customerId: 'Cliente',
  invoiceNumber: 'Número da nota',
  invoiceKey: 'Chave de acesso',
  issueDate: 'Emissão',
  expectedDate: 'Previsão de entrega',
  freightCents: 'Frete',
  otherCostsCents: 'Outras despesas',
  paymentMethod: 'Forma de pagamento',
  installments: 'Parcelas',
  paid: 'Paga',
  items: 'Itens',
  productId: 'Produto',
  variantId: 'Variação',
  supplierCode: 'Código do fornecedor',
  measures: 'Quantidade na nota',
  note: 'Observação na nota',
  quantity: 'Quantidade',
  unitCostCents: 'Custo por unidade',
  grossCents: 'Total dos itens',

  revenueCents: 'Meta de faturamento',
  profitCents: 'Meta de lucro',
  avgTicketCents: 'Meta de ticket médio',
  ordersCount: 'Meta de vendas',
  accountId: 'Conta',
  counterparty: 'Cliente ou fornecedor',
  frequency: 'Frequência',
  dayOfMonth: 'Dia do vencimento',
  startDate: 'Começa em',
  endDate: 'Termina em',
  competenceDate: 'Competência',
  documentNumber: 'Nº do documento',
  institution: 'Banco ou instituição',
  openingBalanceCents: 'Saldo inicial',
  openingDate: 'Data do saldo',
  isDefault: 'Conta padrão',
  dreGroup: 'Linha do DRE',

  online: 'Pagamento online',
  pixProvider: 'Pix recebido por',
  cardProvider: 'Cartão recebido por',
  boletoProvider: 'Boleto recebido por',
  pixDiscountPercent: 'Desconto no Pix',
  expireUnpaidAfterMinutes: 'Minutos para pagar',
  allowPayLater: 'Aceita pagar na entrega',
  providerAccounts: 'Contas que recebem',
  publicKey: 'Public Key',
  mercadopago: 'Mercado Pago',
  asaas: 'Asaas',
  pixExpirationMinutes: 'Validade do Pix (minutos)',

  taxPercent: 'Impostos',
  cardFeePercent: 'Taxa do cartão',
  otherPercent: 'Outros custos',
  targetMarginPercent: 'Margem alvo',
  marginMode: 'Margem calculada',
  rounding: 'Arredondamento',

  distance: 'Por distância',
  baseFeeCents: 'Taxa base',
  includedKm: 'Km incluídos',
  perKmCents: 'Por km a mais',
  maxKm: 'Raio máximo (km)',
  roundToCents: 'Arredondar para cima',
  roadFactor: 'Fator de rota',
  calculated: 'Frete calculado',
  services: 'Serviços',
  adjustPercent: 'Ajuste na tabela',
  handlingFeeCents: 'Embalagem e manuseio',
  extraDays: 'Dias para postar',
  declaredValue: 'Valor declarado (seguro)',
  defaultPackage: 'Embalagem padrão',
  rules: 'Regras de frete',
  active: 'Ativa',
  states: 'Estados',
  cities: 'Cidades',
  cepRanges: 'Faixas de CEP',
  from: 'De',
  to: 'Até',
  radiusKm: 'Raio da loja (km)',
  appliesTo: 'Vale para',
  effect: 'O que acontece com o frete',
  value: 'Valor',
  startsOn: 'Começa em',
  endsOn: 'Termina em',
  badge: 'Selo no catálogo',
} satisfies Record<Exclude<FieldOf<Changed>, Unlogged>, string> & Record<string, string>;

/** Labels in forms, where these fields have other names than in the activity log. */
const formLabels = {
  costCents: 'Custo médio',
  endsAt: 'Termina em',
  priceCents: 'Preço de venda',
};

/** Returns the label that a field has in its form. */
export const formFieldLabel = (field: string) =>
  entryOf(formLabels, field) ?? entryOf(fieldLabels, field) ?? field;
