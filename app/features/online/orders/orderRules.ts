import {
  type CatalogPatch,
  type CatalogSettings,
  type DeliverySettings,
  joined,
  type PaymentMethodType,
  paymentMethodTypes,
} from '@torvi/contracts';

/**
 * Payment methods for online orders. Fiado and vouchers are left out, because the catalogue can't identify the
 * customer.
 */
export const catalogPaymentMethods: readonly PaymentMethodType[] = paymentMethodTypes.filter(
  (method) => method !== 'store_credit' && method !== 'voucher',
);

export const orderRulesOf = (catalog: CatalogSettings) => ({
  allowOrders: catalog.allowOrders,
  minOrderCents: catalog.minOrderCents,
  acceptedPaymentMethods: catalog.acceptedPaymentMethods.filter((method) =>
    catalogPaymentMethods.includes(method),
  ),
  requireAddress: catalog.requireAddress,
  orderMessage: catalog.orderMessage ?? '',
});
export type OrderRules = ReturnType<typeof orderRulesOf>;

export const requestOf = ({ orderMessage, ...changes }: Partial<OrderRules>): CatalogPatch => ({
  ...changes,
  ...(orderMessage !== undefined && { orderMessage: orderMessage.trim() || null }),
});

/** Adds or removes a payment method. The result is in the order in which customers see the methods. */
export const withMethod = (
  chosen: readonly PaymentMethodType[],
  method: PaymentMethodType,
  isAccepted: boolean,
) =>
  isAccepted
    ? catalogPaymentMethods.filter((other) => other === method || chosen.includes(other))
    : chosen.filter((other) => other !== method);

/** Lists the active delivery methods: "Retirada na loja · Envio". */
export function deliverySummary({ pickup, localDelivery, shipping }: DeliverySettings): string {
  const active = joined(' · ', [
    pickup.enabled && 'Retirada na loja',
    localDelivery.enabled && 'Entrega local',
    shipping.enabled && 'Envio',
  ]);
  return active || 'Nenhuma forma de entrega ativa';
}
