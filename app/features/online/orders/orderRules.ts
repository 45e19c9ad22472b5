import {
  type CatalogPatch,
  type CatalogSettings,
  type DeliverySettings,
  joined,
  type PaymentMethodType,
  paymentMethodTypes,
} from '@torvi/contracts';

/** Who orders online is not known to the store: fiado and vouchers are left to the counter. */
export const catalogPaymentMethods: readonly PaymentMethodType[] = paymentMethodTypes.filter(
  (method) => method !== 'store_credit' && method !== 'voucher',
);

/** How the catalogue takes orders, as its form holds it. */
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

/** In the order in which customers find them. */
export const withMethod = (
  chosen: readonly PaymentMethodType[],
  method: PaymentMethodType,
  isAccepted: boolean,
) =>
  isAccepted
    ? catalogPaymentMethods.filter((other) => other === method || chosen.includes(other))
    : chosen.filter((other) => other !== method);

/** "Retirada na loja · Envio". */
export function deliverySummary({ pickup, localDelivery, shipping }: DeliverySettings): string {
  const active = joined(' · ', [
    pickup.enabled && 'Retirada na loja',
    localDelivery.enabled && 'Entrega local',
    shipping.enabled && 'Envio',
  ]);
  return active || 'Nenhuma forma de entrega ativa';
}
