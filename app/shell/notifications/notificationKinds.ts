import { entryOf, type NotificationKind, type StatusTone } from '@torvi/contracts';
import type { ComponentType } from 'react';
import Info from '~icons/ph/info-fill';
import Megaphone from '~icons/ph/megaphone-fill';
import Receipt from '~icons/ph/receipt-fill';
import Storefront from '~icons/ph/storefront-fill';
import TrendDown from '~icons/ph/trend-down-bold';

interface NotificationLook {
  label: string;
  tone: StatusTone;
  Icon: ComponentType;
}

const NOTIFICATION_KINDS: Readonly<Record<NotificationKind, NotificationLook>> = {
  new_order: { label: 'Novo pedido', tone: 'primary', Icon: Storefront },
  order_update: { label: 'Pedido', tone: 'info', Icon: Receipt },
  low_stock: { label: 'Estoque baixo', tone: 'warning', Icon: TrendDown },
  system: { label: 'Aviso', tone: 'neutral', Icon: Info },
  announcement: { label: 'Novidade', tone: 'info', Icon: Megaphone },
};

/**
 * Returns the label, colour and icon for a kind of notification. Unknown kinds, which a newer server may send, look
 * like `system`.
 */
export function notificationLook(type: string): NotificationLook {
  return entryOf(NOTIFICATION_KINDS, type) ?? NOTIFICATION_KINDS.system;
}
