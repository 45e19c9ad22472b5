import {
  entryOf,
  formatOrderNumber,
  joined,
  type LiveEvents,
  paymentMethodLabels,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { playChime } from '#core/browser/playChime.ts';
import { emitOrderActivity } from '#core/live/orderActivity.ts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';
import { navigateFullPage } from '#core/navigation/navigateFullPage.ts';
import { paths } from '#core/navigation/paths.ts';

export interface AnnouncementSettings {
  userId: string;
  hasSound: boolean;
  /** Formats amounts, and masks them in privacy mode. */
  money: MoneyFormatter;
}

/**
 * Announces a new order from the online catalogue. Other orders aren't announced, because the person at the counter
 * already knows about them.
 */
export function announceCatalogOrder(
  order: LiveEvents['order.created'],
  telling: AnnouncementSettings | null,
) {
  if (order.source !== 'catalog') return;
  emitOrderActivity(order.orderId, 'created');
  if (!telling) return;

  const number = order.number ? `${formatOrderNumber(order.number)} ` : '';
  toast.success(`Novo pedido ${number}no catálogo!`, {
    action: { label: 'Ver', onClick: () => openOrder(order.orderId) },
  });
  if (telling.hasSound) playChime();
}

export function announcePayment(
  { orderId, number, method, amountCents, sound, takenBy }: LiveEvents['payment.received'],
  telling: AnnouncementSettings | null,
) {
  emitOrderActivity(orderId, 'paid');
  if (!telling || takenBy === telling.userId) return;

  const details = [
    entryOf(paymentMethodLabels, method),
    typeof amountCents === 'number' && telling.money(amountCents),
  ];
  const title = number
    ? `Pedido ${formatOrderNumber(number)}: pagamento recebido`
    : 'Pagamento recebido';
  toast.success(title, {
    description: joined(' · ', details) || undefined,
    action: { label: 'Ver pedido', onClick: () => openOrder(orderId) },
  });
  if (telling.hasSound && sound !== false) playChime();
}

function openOrder(orderId: string | undefined) {
  navigateFullPage(orderId ? paths.order(orderId) : paths.orders);
}
