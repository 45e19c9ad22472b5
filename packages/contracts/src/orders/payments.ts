export const paymentMethodLabels = {
  cash: 'Dinheiro',
  credit_card: 'Cartão de crédito',
  debit_card: 'Cartão de débito',
  pix: 'Pix',
  store_credit: 'Fiado',
  voucher: 'Vale',
  bank_transfer: 'Transferência',
  boleto: 'Boleto',
  other: 'Outro',
} as const;

export type PaymentMethodType = keyof typeof paymentMethodLabels;
export const paymentMethodTypes = Object.keys(paymentMethodLabels) as readonly PaymentMethodType[];

/** Returns the payments of an order without the reversed ones. */
export const paymentsInForce = <Payment extends { canceledAt: string | null }>(order: {
  payments: readonly Payment[];
}): Payment[] => order.payments.filter(({ canceledAt }) => canceledAt === null);

/** Returns the name that the store used for the method at the time of payment, or else the method's usual name. */
export function paymentName(payment: { label: string | null; method: PaymentMethodType }): string {
  return payment.label || paymentMethodLabels[payment.method];
}

/** Payment providers for online payment of catalogue orders. */
export const paymentProviderLabels = { mercadopago: 'Mercado Pago', asaas: 'Asaas' } as const;
export type PaymentProvider = keyof typeof paymentProviderLabels;
export const paymentProviders = Object.keys(paymentProviderLabels) as readonly PaymentProvider[];

export const onlineMethodLabels = {
  pix: 'Pix',
  credit_card: 'Cartão de crédito',
  boleto: 'Boleto',
} as const;

export type OnlinePaymentMethod = keyof typeof onlineMethodLabels;
export const onlineMethods = Object.keys(onlineMethodLabels) as readonly OnlinePaymentMethod[];

export const chargeStatuses = [
  'pending',
  'paid',
  'failed',
  'expired',
  'canceled',
  'refunded',
] as const;
export type ChargeStatus = (typeof chargeStatuses)[number];

export const pixKeyTypes = ['cpf', 'cnpj', 'email', 'phone', 'random'] as const;
export type PixKeyType = (typeof pixKeyTypes)[number];

/** Longest Pix key, name and city, in characters, that the Pix standard allows. */
export const maxPixKeyLength = 77;
export const maxPixNameLength = 25;
export const maxPixCityLength = 15;
