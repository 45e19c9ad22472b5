import { defaultPaymentMethods, type PaymentMethod } from '@torvi/contracts';
import { newLocalSlug } from '#core/settings/newLocalSlug.ts';

/**
 * Initial values of a new payment method. The type is credit card, because most stores use this form to add another
 * card reader.
 */
export const blankMethod: PaymentMethod = {
  id: '',
  type: 'credit_card',
  label: '',
  enabled: true,
  feePercent: 0,
  feeFixedCents: 0,
  maxInstallments: 1,
  daysToReceive: 30,
  accountId: null,
};

/**
 * Tells whether this is a payment method that every store has. It can be disabled, but not removed or given another
 * type.
 */
export const isBuiltIn = ({ id }: PaymentMethod) =>
  defaultPaymentMethods.some((method) => method.id === id);

/** Tells whether this is the only enabled payment method. It has to stay enabled, so that sales can be paid. */
export const isLastEnabled = (methods: readonly PaymentMethod[], { enabled }: PaymentMethod) =>
  enabled && methods.filter((method) => method.enabled).length <= 1;

/** Returns the payment method as it will be saved: with an id, and with instalments only for credit cards. */
export function finishedMethod(typed: PaymentMethod): PaymentMethod {
  const label = typed.label.trim();
  return {
    ...typed,
    id: typed.id || newLocalSlug(label, 'forma', 24),
    label,
    maxInstallments: typed.type === 'credit_card' ? typed.maxInstallments : 1,
  };
}
