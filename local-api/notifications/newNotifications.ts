import {
  addDays,
  type DayKey,
  formatMoney,
  formatOrderNumber,
  formatQuantity,
  joined,
  paymentProviderLabels,
  supplierPaymentReason,
} from '@torvi/contracts';
import { itemsPreview } from '../orders/orderFacts.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import type { StoredGateway } from '../payments/gateways.ts';
import type { StoredProduct } from '../products/products.ts';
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

/** Money came that should not stay, or went without the shop's doing. The order says which. */
export function paymentNotification({ id, number, customerName }: StoredOrder): NewNotification {
  return {
    type: 'order_update',
    title: `Confira o pagamento do pedido ${formatOrderNumber(number)}`,
    body: customerName,
    link: `/pedidos/${id}`,
  };
}

interface Refund {
  /** What the customer paid with, "Pix". */
  payment: string;
  amountCents: number;
  link: string;
}

/** Asks for a payment of a canceled order to be sent back to the customer. */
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

/** Customers may be unable to pay on the site. */
export function lostGatewayNotification({ provider }: StoredGateway): NewNotification {
  return {
    type: 'system',
    title: `Confira sua conta do ${paymentProviderLabels[provider]}`,
    body: 'Ela parou de responder, e seus clientes podem não conseguir pagar pelo site.',
    link: '/configuracoes/pagamentos-online',
  };
}

/** Sale prices may no longer cover what the goods of a purchase cost. */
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

/** Asks whether cash taken from the drawer for a supplier has paid a bill, which would otherwise be paid again. */
export function supplierCashNotification(
  userName: string,
  amountCents: number,
  today: DayKey,
): NewNotification {
  const period = `de=${addDays(today, -30)}&ate=${addDays(today, 30)}`;
  return {
    type: 'system',
    title: `${userName} tirou dinheiro do caixa`,
    body: `${formatMoney(amountCents)} · ${supplierPaymentReason}. Se pagou uma conta, marque-a como paga.`,
    link: `/financas/lancamentos?tipo=despesa&situacao=abertas&${period}`,
  };
}

type Short = Pick<StoredProduct, 'id' | 'name' | 'stock' | 'minStock' | 'unit'>;

export function lowStockNotification({ id, name, stock, minStock, unit }: Short): NewNotification {
  const minimum = minStock === null ? '' : ` O mínimo é ${formatQuantity(minStock, unit)}.`;
  return {
    type: 'low_stock',
    title: stock > 0 ? `${name} está acabando` : `${name} esgotou`,
    body: stock > 0 ? `Saldo de ${formatQuantity(stock, unit)}.${minimum}` : null,
    link: `/produtos/${id}?aba=estoque`,
  };
}
