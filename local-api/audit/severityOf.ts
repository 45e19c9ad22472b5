import { type AuditAction, type AuditSeverity, entryOf } from '@torvi/contracts';

const severities: { readonly [Action in AuditAction]?: AuditSeverity } = {
  'auth.mfa_disabled': 'critical',
  'company.deletion_scheduled': 'critical',
  'data.full_export': 'critical',

  'auth.login_failed': 'warning',
  'auth.mfa_recovery_used': 'warning',
  'auth.name_changed': 'warning',
  'auth.password_changed': 'warning',
  'auth.password_reset': 'warning',
  'company.support_access_changed': 'warning',
  'order.canceled': 'warning',
  'payment.charge_alert': 'warning',
  'payment.charge_refunded': 'warning',
  'payment.gateway_connected': 'warning',
  'payment.gateway_disconnected': 'warning',
  'payment.gateway_reconnected': 'warning',
  'sale.canceled': 'warning',
  'store.reported': 'warning',
  'support.impersonation_started': 'warning',
  'team.member_removed': 'warning',
  'team.member_updated': 'warning',

  'cash.withdrawal': 'notice',
  'catalog.unpublished': 'notice',
  'catalog.updated': 'notice',
  'company.deletion_canceled': 'notice',
  'company.updated': 'notice',
  'coupon.activated': 'notice',
  'coupon.created': 'notice',
  'coupon.updated': 'notice',
  'customer.account_adjustment': 'notice',
  'customer.account_reversed': 'notice',
  'data.exported': 'notice',
  'finance_account.routing_updated': 'notice',
  'finance_account.updated': 'notice',
  'finance_entry.unpaid': 'notice',
  'finance_statement.unmatched': 'notice',
  'inventory.applied': 'notice',
  'inventory.canceled': 'notice',
  'payment.gateway_updated': 'notice',
  'product.price_changed': 'notice',
  'purchase.canceled': 'notice',
  'sale.items_returned': 'notice',
  'stock.adjustment': 'notice',
  'stock.exit': 'notice',
  'stock.settings_updated': 'notice',
  'team.invite_accepted': 'notice',
  'team.invite_sent': 'notice',
};

/**
 * Returns how important an action is for the store's owner. Deletions, changed settings and cash that differs from the
 * expected amount are at least a notice.
 */
export function severityOf(
  action: string,
  metadata?: Readonly<Record<string, unknown>> | null,
): AuditSeverity {
  const isFarReaching = action.startsWith('settings.') || action.endsWith('.deleted');
  const hasDifference = Boolean(metadata?.['differenceCents']);
  return entryOf(severities, action) ?? (isFarReaching || hasDifference ? 'notice' : 'info');
}
