/*
 * Turns the technical name of an audit action, such as "order.created", into Portuguese text for
 * people. An exact label is looked up first. If there is none, the name is split at its dot: the
 * first part leads to an area's label and the second to a translated verb, so an action that
 * nobody has labelled still gets a text. The area list is also exported, because its prefixes
 * serve as filters for the log. The tables are constants and the functions keep no state, so calls
 * can come in any order.
 */
import { entryOf } from '../entryOf.ts';

/** Areas of the audit log. All actions of an area begin with its prefix. */
export const auditAreas = [
  { prefix: 'sale.', label: 'Vendas (PDV)' },
  { prefix: 'order.', label: 'Pedidos' },
  { prefix: 'cash.', label: 'Caixa' },
  { prefix: 'product.', label: 'Produtos' },
  { prefix: 'stock.', label: 'Estoque' },
  { prefix: 'category.', label: 'Categorias' },
  { prefix: 'customer.', label: 'Clientes e fiado' },
  { prefix: 'coupon.', label: 'Cupons' },
  { prefix: 'catalog.', label: 'Catálogo online' },
  { prefix: 'payment.', label: 'Pagamento online' },
  { prefix: 'shipping.', label: 'Frete' },
  { prefix: 'purchase.', label: 'Compras' },
  { prefix: 'supplier.', label: 'Fornecedores' },
  { prefix: 'inventory.', label: 'Inventário' },
  // No dot at the end, so that finance_entry, finance_account and similar actions are included.
  { prefix: 'finance', label: 'Finanças' },
  { prefix: 'intelligence.', label: 'Inteligência' },
  { prefix: 'team.', label: 'Equipe' },
  { prefix: 'settings.', label: 'Configurações' },
  { prefix: 'company.', label: 'Dados da loja' },
  { prefix: 'auth.', label: 'Acesso e segurança' },
  { prefix: 'data.', label: 'Exportações' },
  { prefix: 'support.', label: 'Acesso do suporte' },
] as const;

/**
 * Full sentences for known actions, keyed by the whole action name. A key must match the logged
 * name letter by letter, because the lookup is exact. Some keys, such as "media.uploaded" and
 * "ai.used", belong to areas that `auditAreas` doesn't list, so this table is the only source of a
 * specific text for them. Removing a key has two effects: the name leaves `AuditAction`, and old
 * entries fall back to the general form. Without its key, "order.canceled" would read "Pedidos:
 * cancelado".
 */
const actionLabels = {
  'auth.login': 'Entrou no sistema',
  'auth.login_failed': 'Tentativa de login com senha errada',
  'auth.mfa_enabled': 'Ativou a verificação em duas etapas',
  'auth.mfa_disabled': 'Desativou a verificação em duas etapas',
  'auth.mfa_recovery_used': 'Entrou com um código de recuperação',
  'auth.name_changed': 'Trocou o próprio nome',
  'auth.password_changed': 'Trocou a senha',
  'auth.password_reset': 'Redefiniu a senha',
  'auth.password_reset_requested': 'Pediu para redefinir a senha',
  'auth.session_revoked': 'Encerrou uma sessão',
  'auth.sessions_revoked': 'Encerrou outras sessões',
  'auth.switch_company': 'Trocou de loja',

  'cash.opened': 'Abriu o caixa',
  'cash.closed': 'Fechou o caixa',
  'cash.deposit': 'Registrou um suprimento no caixa',
  'cash.withdrawal': 'Registrou uma sangria no caixa',

  'catalog.published': 'Publicou o catálogo',
  'catalog.unpublished': 'Tirou o catálogo do ar',
  'catalog.updated': 'Alterou o catálogo',
  'catalog.banner_added': 'Adicionou um banner ao catálogo',
  'catalog.created': 'Criou o catálogo',
  'catalog.custom_domain_verified': 'Domínio próprio verificado',
  'catalog.logo_updated': 'Trocou o logotipo do catálogo',

  'coupon.activated': 'Ativou um cupom',
  'coupon.deactivated': 'Desativou um cupom',
  'coupon.created': 'Criou um cupom',
  'coupon.deleted': 'Excluiu um cupom',
  'coupon.updated': 'Alterou um cupom',

  'customer.statement_link_shared': 'Enviou o extrato do fiado',
  'customer.account_charge': 'Lançou compra no fiado',
  'customer.account_payment': 'Recebeu um pagamento do fiado',
  'customer.account_adjustment': 'Ajustou o saldo do fiado',
  'customer.account_reversed': 'Estornou um lançamento do fiado',
  'customer.created': 'Cadastrou um cliente',
  'customer.deleted': 'Excluiu um cliente',
  'customer.imported': 'Importou clientes',
  'customer.updated': 'Alterou um cliente',
  'customer.statement_link_regenerated': 'Trocou o link do extrato do fiado',

  'order.conditional_opened': 'Abriu uma condicional',
  'order.conditional_closed': 'Fechou uma condicional',
  'order.created': 'Registrou uma venda/pedido',
  'order.payment_added': 'Registrou um pagamento do pedido',
  'order.status_changed': 'Mudou a situação de um pedido',
  'order.updated': 'Alterou um pedido',
  'order.canceled': 'Cancelou uma venda',
  'order.tracking_updated': 'Informou o rastreio de um pedido',

  'product.featured': 'Destacou um produto',
  'product.unfeatured': 'Tirou o destaque de um produto',
  'product.created': 'Cadastrou um produto',
  'product.deleted': 'Excluiu um produto',
  'product.imported': 'Importou produtos',
  'product.restored': 'Restaurou um produto',
  'product.updated': 'Alterou um produto',
  'product.price_changed': 'Alterou o preço de um produto',

  'sale.completed': 'Registrou uma venda',
  'sale.canceled': 'Cancelou uma venda',
  'sale.items_returned': 'Registrou uma troca/devolução',

  'audit.chain_verified': 'Integridade do registro verificada',

  'category.created': 'Criou uma categoria',
  'category.deleted': 'Excluiu uma categoria',
  'category.reordered': 'Mudou a ordem das categorias',
  'category.updated': 'Alterou uma categoria',

  'company.created': 'Loja criada',
  'company.deletion_canceled': 'Cancelou a exclusão da loja',
  'company.deletion_scheduled': 'Agendou a exclusão da loja',
  'company.logo_updated': 'Trocou o logotipo da loja',
  'company.support_access_changed': 'Alterou o acesso do suporte',
  'company.updated': 'Alterou os dados da loja',

  'data.exported': 'Exportou um relatório',
  'data.full_export': 'Baixou todos os dados da loja',

  'feedback.sent': 'Enviou uma mensagem pela Ajuda',

  'finance_category.created': 'Criou uma categoria financeira',
  'finance_category.deleted': 'Excluiu uma categoria financeira',
  'finance_category.updated': 'Alterou uma categoria financeira',
  'finance_entry.created': 'Lançou uma conta',
  'finance_entry.deleted': 'Excluiu uma conta',
  'finance_entry.paid': 'Marcou uma conta como paga',
  'finance_entry.unpaid': 'Desfez o pagamento de uma conta',
  'finance_entry.updated': 'Alterou uma conta',

  'media.uploaded': 'Enviou uma imagem',

  'settings.general_updated': 'Alterou as configurações gerais',
  'settings.receipt_updated': 'Alterou o recibo',
  'settings.sales_updated': 'Alterou as configurações de venda',
  'settings.delivery_updated': 'Alterou as opções de entrega',
  'settings.payment_updated': 'Alterou as formas de pagamento',
  'settings.pricing_updated': 'Alterou a formação de preço',

  'stock.entry': 'Entrada de estoque',
  'stock.exit': 'Saída de estoque',
  'stock.adjustment': 'Ajuste de estoque',
  'stock.settings_updated': 'Alterou o controle de estoque',

  'store.reported': 'Loja denunciada',

  'support.impersonation_requested': 'Suporte pediu acesso à loja',
  'support.impersonation_started': 'Suporte acessou a loja',

  'team.invite_accepted': 'Aceitou o convite para a equipe',
  'team.invite_revoked': 'Cancelou um convite para a equipe',
  'team.invite_sent': 'Convidou alguém para a equipe',
  'team.member_removed': 'Removeu alguém da equipe',
  'team.member_updated': 'Alterou o acesso de alguém da equipe',

  'variation_template.created': 'Criou um modelo de variação',
  'variation_template.deleted': 'Excluiu um modelo de variação',
  'variation_template.updated': 'Alterou um modelo de variação',

  'ai.used': 'Usou a IA para cadastrar produto',

  'payment.charge_alert': 'Alerta em uma cobrança online',
  'payment.charge_create_failed': 'Falha ao gerar uma cobrança online',
  'payment.charge_created': 'Gerou uma cobrança online',
  'payment.charge_paid': 'Cobrança online paga',
  'payment.charge_refreshed': 'Consultou uma cobrança online',
  'payment.charge_refunded': 'Cobrança online estornada',
  'payment.gateway_connected': 'Conectou uma conta de pagamento online',
  'payment.gateway_reconnected': 'Reconectou uma conta de pagamento online',
  'payment.gateway_disconnected': 'Desconectou uma conta de pagamento online',
  'payment.gateway_tested': 'Testou uma conta de pagamento online',
  'payment.gateway_updated': 'Alterou uma conta de pagamento online',
  'payment.order_expired': 'Pedido cancelado por falta de pagamento',
  'payment.received': 'Pagamento recebido',
  'payment.refund_requested': 'Pediu o estorno de uma cobrança online',
  'payment.updated': 'Alterou um pagamento',

  'shipping.store_geocoded': 'Localização da loja calculada para o frete',

  'supplier.created': 'Cadastrou um fornecedor',
  'supplier.updated': 'Alterou um fornecedor',
  'supplier.deleted': 'Excluiu um fornecedor',
  'supplier.restored': 'Restaurou um fornecedor',

  'purchase.created': 'Registrou uma compra',
  'purchase.imported_nfe': 'Importou uma compra da NF-e',
  'purchase.updated': 'Alterou uma compra',
  'purchase.confirmed': 'Confirmou uma compra',
  'purchase.canceled': 'Cancelou uma compra',
  'purchase.deleted': 'Excluiu uma compra',
  'purchase.nfe_matched': 'Ligou os itens da NF-e aos produtos',
  'purchase.payables_created': 'Lançou as contas a pagar de uma compra',
  'purchase.partially_received': 'Recebeu parte de uma compra',
  'purchase.received': 'Recebeu uma compra',
  'purchase.receipt_finished': 'Encerrou o recebimento de uma compra',

  'inventory.created': 'Abriu um inventário',
  'inventory.counted': 'Contou itens de um inventário',
  'inventory.updated': 'Alterou um inventário',
  'inventory.applied': 'Aplicou os ajustes de um inventário',
  'inventory.canceled': 'Cancelou um inventário',

  'finance.setup': 'Configurou as finanças',
  'finance_account.created': 'Criou uma conta financeira',
  'finance_account.updated': 'Alterou uma conta financeira',
  'finance_account.archived': 'Arquivou uma conta financeira',
  'finance_account.deleted': 'Excluiu uma conta financeira',
  'finance_account.routing_updated': 'Alterou em que conta cada pagamento cai',
  'finance_transfer.created': 'Registrou uma transferência entre contas',
  'finance_transfer.deleted': 'Excluiu uma transferência entre contas',
  'finance_recurrence.created': 'Criou uma despesa fixa',
  'finance_recurrence.updated': 'Alterou uma despesa fixa',
  'finance_recurrence.paused': 'Pausou uma despesa fixa',
  'finance_recurrence.deleted': 'Excluiu uma despesa fixa',
  'finance_recurrence.generated': 'Despesa fixa lançada',
  'finance_goal.saved': 'Definiu as metas do mês',
  'finance_goal.deleted': 'Excluiu as metas do mês',
  'finance_statement.imported': 'Importou um extrato bancário',
  'finance_statement.deleted': 'Excluiu um extrato bancário',
  'finance_statement.matched': 'Conciliou um lançamento do extrato',
  'finance_statement.unmatched': 'Desfez uma conciliação',
  'finance_statement.ignored': 'Ignorou um lançamento do extrato',
  'finance_statement.entry_created': 'Lançou uma conta a partir do extrato',

  'intelligence.refreshed': 'Recalculou a inteligência',
  'intelligence.summarized': 'Gerou o resumo da inteligência com IA',
};

/**
 * Union of the labelled names, derived from the table, so a new label extends it without a second
 * edit. This works only while `actionLabels` has no wider annotation: as a `Record<string,
 * string>`, its keys would be plain `string` and misspelled names would compile.
 */
export type AuditAction = keyof typeof actionLabels;

/**
 * Endings for actions without a label of their own. They are masculine singular whatever the area
 * is, so "category.restored" gives "Categorias: restaurado". The annotation allows a lookup with
 * any text, since the verb comes from an unchecked action name. A key stands for the whole part
 * after the dot, not for the end of it.
 */
const verbLabels: Readonly<Record<string, string>> = {
  created: 'criado',
  updated: 'alterado',
  deleted: 'excluído',
  canceled: 'cancelado',
  imported: 'importado',
  restored: 'restaurado',
};

/**
 * Describes an action in Portuguese. For unknown actions, returns the area and the technical name: "Pedidos: refunded".
 */
export function auditActionLabel(action: string): string {
  // The parameter is a plain string rather than `AuditAction`, because log entries carry their
  // action as a string and may hold names that the table doesn't have. The lookup must not find
  // inherited members: "constructor" has to count as unknown.
  const known = entryOf(actionLabels, action);
  // A known label is already complete, so it gets no area in front. "customer.deleted" returns
  // "Excluiu um cliente" here, where the steps below would give "Clientes e fiado: excluído".
  if (known !== undefined) return known;

  // A name without a dot leaves the verb empty: "login" gives the area "login" and the verb "".
  // The default for the area only satisfies the type checker, because `split` with a separator
  // returns at least one part. Parts after a second dot are dropped, so "order.item.deleted" would
  // keep only "order" and "item".
  const [area = '', verb = ''] = action.split('.');
  // "Atividade" stands in for areas that aren't in the list. "media.deleted" has no label and no
  // listed area, so it becomes "Atividade: excluído".
  const label = areaLabel(area) ?? 'Atividade';
  // The verb is translated only if all of it is a key. "member_created" isn't one, although
  // "created" is, so "team.member_created" becomes "Equipe: member created", with underscores
  // turned into spaces. An empty verb stays empty, and the text then ends after the colon and
  // space, as in "Atividade: " for "login".
  return `${label}: ${entryOf(verbLabels, verb) ?? verb.replaceAll('_', ' ')}`;
}

/**
 * Finds the label for the part of an action before its first dot. Returns undefined if no prefix
 * fits, and leaves the choice of a general word to the caller.
 */
function areaLabel(area: string): string | undefined {
  // The dot was lost in the split, so it is put back before comparing. The whole area has to
  // match: "order" finds "order.", but "orders" finds nothing.
  const own = auditAreas.find(({ prefix }) => prefix === `${area}.`);
  // Prefixes without a final dot cover a family of areas, so here the beginning of the area is
  // enough. "finance_account" and "finance_goal" both begin with "finance" and get "Finanças".
  // Plain "finance" also ends up here, because the list has no "finance." for the exact comparison
  // to find.
  const wider = auditAreas.find(({ prefix }) => !prefix.endsWith('.') && area.startsWith(prefix));
  // The exact area goes first. If the list gained a prefix such as "finance_goal.", its label
  // would win over the general "Finanças", wherever it stood in the list.
  return (own ?? wider)?.label;
}
