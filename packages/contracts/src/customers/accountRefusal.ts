import { creditMethod, type PaymentMethod } from '../company/paymentSettings.ts';
import { formatMoney } from '../format/money.ts';
import { sumOf } from '../lists/sumOf.ts';
import type { PaymentInput } from '../orders/requests.ts';
import type { Customer } from './customer.ts';

/** Customer who buys on fiado. Absent credit settings: the device doesn't know them, so they refuse nothing. */
type Buyer = Pick<Customer, 'name' | 'balanceCents'> &
  Partial<Pick<Customer, 'allowCredit' | 'creditLimitCents'>>;

/**
 * Returns why a customer may not buy on fiado for this amount. Undefined: she may. Her own credit at the store is used
 * first.
 */
export function fiadoRefusal(
  { name, balanceCents, allowCredit = true, creditLimitCents = null }: Buyer,
  amountCents: number,
): string | undefined {
  const debtCents = amountCents - balanceCents;
  if (debtCents <= 0) return undefined;
  if (!allowCredit) return `${name} não pode comprar fiado.`;
  if (creditLimitCents === null || debtCents <= creditLimitCents) return undefined;
  const available = formatMoney(Math.max(creditLimitCents + balanceCents, 0));
  return `Passa do limite de fiado de ${name}. Disponível: ${available}.`;
}

interface AccountPayments {
  customer: Buyer;
  /** All payments of the sale. Only those on the customer account are checked. */
  payments: readonly Pick<PaymentInput, 'method' | 'methodId' | 'amountCents'>[];
  /** Whether the user has the permission to sell on fiado. */
  maySellOnFiado: boolean;
  /** Payment methods of the store. */
  methods: readonly PaymentMethod[];
}

/**
 * Returns why payments can't be charged to the customer account. Undefined: they can. Payments by credit need enough
 * credit. A fiado payment beyond her credit becomes a debt, for which the user needs the permission, the store must
 * offer fiado, and the customer's limit must suffice.
 */
export function accountRefusal({
  customer,
  payments,
  maySellOnFiado,
  methods,
}: AccountPayments): string | undefined {
  const centsOf = (paid: AccountPayments['payments']) => sumOf(paid, (each) => each.amountCents);
  const onAccount = payments.filter(({ method }) => method === 'store_credit');
  const creditCents = Math.max(customer.balanceCents, 0);
  if (centsOf(onAccount.filter(({ methodId }) => methodId === creditMethod.id)) > creditCents) {
    const left = creditCents > 0 ? `só tem ${formatMoney(creditCents)} de` : 'não tem mais';
    return `${customer.name} ${left} crédito na loja.`;
  }
  const amountCents = centsOf(onAccount);
  if (amountCents <= creditCents) return undefined;
  if (!maySellOnFiado) return 'Você não tem permissão para vender fiado.';
  if (!methods.some(({ type, enabled }) => type === 'store_credit' && enabled)) {
    return 'Esta loja não vende fiado.';
  }
  return fiadoRefusal(customer, amountCents);
}
