import {
  type AuditAction,
  type AuditChanges,
  entryOf,
  type ProductVariant,
} from '@torvi/contracts';

/** Action to log for an endpoint, or a function that chooses it by the changed fields. */
type Deed = AuditAction | ((changes: AuditChanges | null) => AuditAction) | null;

/**
 * Action that the store's log shows for each endpoint that writes. User, record and changed fields are added
 * automatically. An endpoint can choose another action with `call.auditAction`. Null: nothing is logged automatically,
 * but the endpoint may call `log`.
 */
export const endpointActions = {
  'POST /auth/login': null,
  'POST /auth/mfa': null,
  'POST /auth/logout': null,
  'POST /auth/signup': null,
  'POST /auth/switch-company': 'auth.switch_company',
  'POST /auth/reauth': null,
  'POST /auth/forgot-password': null,
  'POST /auth/reset-password': null,
  'POST /auth/verify-email': null,
  'POST /auth/resend-verification': null,
  'POST /auth/invites/accept': null,
  'POST /auth/impersonate': null,
  // Logs a change of the name, in all of the user's stores.
  'PATCH /auth/profile': null,
  'POST /auth/change-password': 'auth.password_changed',
  'POST /auth/mfa/setup': null,
  'POST /auth/mfa/enable': 'auth.mfa_enabled',
  'POST /auth/mfa/disable': 'auth.mfa_disabled',
  'DELETE /auth/sessions/:id': 'auth.session_revoked',
  'POST /auth/sessions/revoke-others': 'auth.sessions_revoked',

  'PATCH /company': 'company.updated',
  'POST /company/logo': 'company.logo_updated',
  'PATCH /company/onboarding': null,
  'PATCH /company/support-access': 'company.support_access_changed',
  'GET /company/data-export': 'data.full_export',
  'POST /company/deletion': 'company.deletion_scheduled',
  'DELETE /company/deletion': 'company.deletion_canceled',
  'PATCH /company/settings/:section': 'settings.general_updated',

  'PATCH /team/members/:id': 'team.member_updated',
  'DELETE /team/members/:id': 'team.member_removed',
  'POST /team/invites': null,
  'DELETE /team/invites/:id': 'team.invite_revoked',

  'POST /products': 'product.created',
  'POST /products/import': 'product.imported',
  'PATCH /products/:id': (changes) =>
    hasNewPrice(changes) ? 'product.price_changed' : 'product.updated',
  'DELETE /products/:id': 'product.deleted',
  'POST /products/:id/restore': 'product.restored',
  'POST /products/:id/duplicate': 'product.created',
  'POST /products/:id/favorite': (changes) =>
    changes?.['isFeatured']?.to ? 'product.featured' : 'product.unfeatured',
  'POST /products/:id/stock-movements': 'stock.adjustment',
  'PATCH /products/:id/stock-settings': 'stock.settings_updated',
  'POST /categories': 'category.created',
  'PUT /categories/reorder': 'category.reordered',
  'PATCH /categories/:id': 'category.updated',
  'DELETE /categories/:id': 'category.deleted',
  'POST /variation-templates': 'variation_template.created',
  'PATCH /variation-templates/:id': 'variation_template.updated',
  'DELETE /variation-templates/:id': 'variation_template.deleted',
  'POST /uploads/images': 'media.uploaded',
  'DELETE /uploads/:id': null,
  'POST /ai/product-suggestion': 'ai.used',
  'POST /intelligence/ai-summary': 'intelligence.summarized',
  'POST /intelligence/refresh': null,

  // Orders are logged one by one, since a device that was offline sends several at once.
  'POST /orders': null,
  'POST /orders/sync': null,
  'PATCH /orders/:id': 'order.updated',
  'PATCH /orders/:id/shipping': 'order.tracking_updated',
  'POST /orders/:id/status': 'order.status_changed',
  'POST /orders/:id/payments': 'order.payment_added',
  'POST /orders/:id/cancel': 'order.canceled',
  'POST /orders/:id/returns': 'sale.items_returned',
  'POST /orders/:id/conditional/close': 'order.conditional_closed',
  'PATCH /catalog': 'catalog.updated',
  'POST /catalog/logo': 'catalog.logo_updated',
  'POST /catalog/banners': 'catalog.banner_added',
  'POST /catalog/custom-domain/verify': null,
  'POST /coupons': 'coupon.created',
  'PATCH /coupons/:id': 'coupon.updated',
  'DELETE /coupons/:id': 'coupon.deleted',
  'POST /coupons/validate': null,
  'POST /payments/gateways': 'payment.gateway_connected',
  'PATCH /payments/gateways/:id': (changes) =>
    changes?.['accountName'] ? 'payment.gateway_reconnected' : 'payment.gateway_updated',
  'POST /payments/gateways/:id/test': 'payment.gateway_tested',
  'DELETE /payments/gateways/:id': 'payment.gateway_disconnected',
  'POST /payments/charges/:id/refresh': 'payment.charge_refreshed',
  'POST /payments/charges/:id/refund': 'payment.charge_refunded',

  'POST /customers': 'customer.created',
  'POST /customers/import': 'customer.imported',
  'PATCH /customers/:id': 'customer.updated',
  'DELETE /customers/:id': 'customer.deleted',
  'POST /customers/:id/account': 'customer.account_charge',
  'POST /customers/:id/account/:entryId/cancel': 'customer.account_reversed',
  'POST /customers/:id/statement-link': 'customer.statement_link_shared',

  'POST /suppliers': 'supplier.created',
  'PATCH /suppliers/:id': 'supplier.updated',
  'DELETE /suppliers/:id': 'supplier.deleted',
  'POST /suppliers/:id/restore': 'supplier.restored',

  'POST /inventory': 'inventory.created',
  'PATCH /inventory/:id': 'inventory.updated',
  // Logged by the endpoints, with one entry for each user who takes part in the count.
  'PATCH /inventory/:id/items': null,
  'POST /inventory/:id/scan': null,
  'POST /inventory/:id/apply': 'inventory.applied',
  'POST /inventory/:id/cancel': 'inventory.canceled',

  'POST /purchases': 'purchase.created',
  // The endpoint logs the import. If it also creates the supplier, it logs this as a second entry.
  'POST /purchases/import-nfe': null,
  'PATCH /purchases/:id': 'purchase.updated',
  'DELETE /purchases/:id': 'purchase.deleted',
  'POST /purchases/:id/confirm': 'purchase.confirmed',
  // Logged by the endpoint with the received items, if there are any.
  'POST /purchases/:id/receive': null,
  'POST /purchases/:id/cancel': 'purchase.canceled',
  // Logged by the endpoint, with an entry for each new price.
  'POST /purchases/:id/apply-prices': null,

  'POST /finance/cash/open': 'cash.opened',
  'POST /finance/cash/movements': 'cash.withdrawal',
  'POST /finance/cash/close': 'cash.closed',
  'PUT /finance/goals/:month': 'finance_goal.saved',
  'POST /finance/recurrences': 'finance_recurrence.created',
  'PATCH /finance/recurrences/:id': 'finance_recurrence.updated',
  'DELETE /finance/recurrences/:id': 'finance_recurrence.deleted',
  // Logged with one entry for each recurrence that gets new bills.
  'POST /finance/recurrences/generate': null,
  'POST /finance/accounts': 'finance_account.created',
  'PATCH /finance/accounts/:id': 'finance_account.updated',
  'DELETE /finance/accounts/:id': 'finance_account.deleted',
  'PUT /finance/accounts/:id/routing': 'finance_account.routing_updated',
  'POST /finance/categories': 'finance_category.created',
  'PATCH /finance/categories/:id': 'finance_category.updated',
  'DELETE /finance/categories/:id': 'finance_category.deleted',
  'POST /finance/entries': 'finance_entry.created',
  'PATCH /finance/entries/:id': (changes) =>
    isUnpaid(changes) ? 'finance_entry.unpaid' : 'finance_entry.updated',
  // Logged with one entry for each bill of a series.
  'DELETE /finance/entries/:id': null,
  'POST /finance/entries/:id/pay': 'finance_entry.paid',
  'POST /finance/entries/:id/unpay': 'finance_entry.unpaid',
  // Logged with one entry for each bill.
  'POST /finance/entries/batch': null,
  'POST /finance/accounts/:id/statements': 'finance_statement.imported',
  'DELETE /finance/statements/:id': 'finance_statement.deleted',
  'POST /finance/statement-lines/:id/match': 'finance_statement.matched',
  'POST /finance/statement-lines/:id/create': 'finance_statement.entry_created',
  'POST /finance/statement-lines/:id/ignore': 'finance_statement.ignored',
  'POST /finance/statement-lines/:id/unmatch': 'finance_statement.unmatched',
  'POST /finance/transfers': 'finance_transfer.created',
  'DELETE /finance/transfers/:id': 'finance_transfer.deleted',

  'POST /shipping/simulate': null,
  'POST /shipping/geocode-store': null,

  'POST /events/ticket': null,
  'POST /feedback': 'feedback.sent',
  'POST /notifications/:id/read': null,
  'POST /notifications/read-all': null,
} satisfies Record<string, Deed>;

/** Method and path of an endpoint. Endpoints that only read needn't be listed in `endpointActions`. */
export type MethodAndPath = `GET /${string}` | keyof typeof endpointActions;

export function endpointActionOf(address: string): Deed {
  return entryOf<Deed>(endpointActions, address) ?? null;
}

function isUnpaid(changes: AuditChanges | null): boolean {
  const { from, to } = changes?.['paidAt'] ?? {};
  return from != null && to == null;
}

/** Tells whether the price of a product or of one of its variants has changed. New variants don't count. */
function hasNewPrice(changes: AuditChanges | null): boolean {
  if (changes?.['priceCents'] || changes?.['promoPriceCents']) return true;
  const { from, to } = changes?.['variants'] ?? {};
  if (!isVariantList(from) || !isVariantList(to)) return false;
  return to.some(({ id, priceCents }) =>
    from.some((before) => before.id === id && before.priceCents !== priceCents),
  );
}

const isVariantList = (value: unknown): value is Pick<ProductVariant, 'id' | 'priceCents'>[] =>
  Array.isArray(value);
