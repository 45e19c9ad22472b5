import {
  addDays,
  type DayKey,
  formatMoney,
  formatOrderNumber,
  formatPhone,
  formatQuantity,
  goodsName,
  joined,
  paymentProviderLabels,
  supplierPaymentReason,
  truncate,
  withFinalPeriod,
} from '@torvi/contracts';
import { itemsPreview } from '../orders/orderFacts.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import type { StoredGateway } from '../payments/gateways.ts';
import type { StockedItem } from '../products/stockedItems.ts';
import type { StoredPurchase } from '../purchases/purchases.ts';
import type { NewNotification } from './notify.ts';

export function newOrderNotification(order: StoredOrder): NewNotification {
  return {
    type: 'new_order',
    title: `Novo pedido ${formatOrderNumber(order.number)} no catálogo`,
    body: joined(' · ', [order.customerName, itemsPreview(order)]),
    link: `/pedidos/${order.id}`,
  };
}

/**
 * Asks the team to check a payment, for example because the order was paid twice or the provider made a refund. The
 * order shows the reason.
 */
export function paymentProblemNotification({
  id,
  number,
  customerName,
}: StoredOrder): NewNotification {
  return {
    type: 'order_update',
    title: `Confira o pagamento do pedido ${formatOrderNumber(number)}`,
    body: customerName,
    link: `/pedidos/${id}`,
  };
}

interface Refund {
  /** Name of the payment method, such as "Pix". */
  payment: string;
  amountCents: number;
  link: string;
}

/** Asks the team to send the payment of a canceled order back to the customer. */
export function refundNotification(
  { number, customerName }: StoredOrder,
  { payment, amountCents, link }: Refund,
): NewNotification {
  return {
    type: 'order_update',
    title: `Devolva o ${payment} do pedido ${formatOrderNumber(number)}, que foi cancelado`,
    body: joined(' para ', [formatMoney(amountCents), customerName]),
    link,
  };
}

/** Maximum length of the customer's name in `pixRefundNotification`. */
const maxShownName = 24;

/**
 * Asks the team to send back a Pix that the customer had sent to the store's own key. The text includes the customer's
 * phone number, because some of the recipients can't open the order. Phones show only four lines of the text, so a long
 * name is shortened, and the reason comes last.
 */
export function pixRefundNotification(
  order: StoredOrder,
  { amountCents, phone }: { amountCents: number; phone: string | null },
): NewNotification {
  const recipient = joined(', ', [
    truncate(order.customerName ?? '', maxShownName),
    formatPhone(phone),
  ]);
  const payment = joined(' para ', [formatMoney(amountCents), recipient]);
  return {
    type: 'order_update',
    title: `Pix do pedido ${formatOrderNumber(order.number)}, que foi cancelado`,
    link: `/pedidos/${order.id}`,
    body: joined(' ', [
      `${payment}. Chegou e ninguém devolveu ainda? Envie pelo app do banco.`,
      order.cancelReason && `Motivo: ${withFinalPeriod(order.cancelReason)}`,
    ]),
  };
}

/** Warns that a payment account no longer works, so customers may be unable to pay online. */
export function lostGatewayNotification({ provider }: StoredGateway): NewNotification {
  return {
    type: 'system',
    title: `Confira sua conta do ${paymentProviderLabels[provider]}`,
    body: 'Ela parou de responder, e seus clientes podem não conseguir pagar pelo site.',
    link: '/configuracoes/pagamentos-online',
  };
}

/** Asks the team to check sale prices, because a purchase has cost more than before. */
export function pricesNotification(
  { id, number }: StoredPurchase,
  isBelowCost: boolean,
): NewNotification {
  return {
    type: 'system',
    title: `Confira os preços da Compra #${number}`,
    body: isBelowCost ? 'Há preço abaixo do custo.' : 'O custo subiu.',
    link: `/estoque/compras/${id}#precos-da-compra`,
  };
}

/**
 * Asks whether cash taken from the drawer has paid a supplier's bill. The bill must then be marked as paid, or somebody
 * may pay it again.
 */
export function supplierCashNotification(
  userName: string,
  amountCents: number,
  today: DayKey,
): NewNotification {
  const period = `de=${addDays(today, -30)}&ate=${addDays(today, 30)}`;
  return {
    type: 'system',
    title: `${userName} tirou dinheiro do caixa`,
    body: `${formatMoney(amountCents)} · ${supplierPaymentReason}. Se foi para pagar uma conta já lançada, marque essa conta como paga.`,
    link: `/financas/lancamentos?tipo=despesa&situacao=abertas&${period}`,
  };
}

export function lowStockNotification(item: StockedItem): NewNotification {
  const { product, variant, stock, minStock } = item;
  const name = goodsName({ name: product.name, variantName: variant?.name });
  const amount = (quantity: number | null) => formatQuantity(quantity ?? 0, product.unit);
  return {
    type: 'low_stock',
    title: stock > 0 ? `${name} está acabando` : `${name} esgotou`,
    body: stock > 0 ? `Saldo de ${amount(stock)}. O mínimo é ${amount(minStock)}.` : null,
    link: `/produtos/${product.id}?aba=estoque`,
    about: variant?.id ?? product.id,
  };
}
