import { defaultPaymentMethods, type PaymentMethod } from '@torvi/contracts';
import { newLocalSlug } from '#core/settings/newLocalSlug.ts';

/** What a new method starts with: most are one more card reader. */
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

/** Every store has these: they can be switched off, but neither taken away nor turned into another type. */
export const isBuiltIn = ({ id }: PaymentMethod) =>
  defaultPaymentMethods.some((method) => method.id === id);

/** A sale needs some way to be paid. */
export const isLastEnabled = (methods: readonly PaymentMethod[], { enabled }: PaymentMethod) =>
  enabled && methods.filter((method) => method.enabled).length <= 1;

/** The method as it is kept: named, and without instalments where there can be none. */
export function finishedMethod(typed: PaymentMethod): PaymentMethod {
  const label = typed.label.trim();
  return {
    ...typed,
    id: typed.id || newLocalSlug(label, 'forma', 24),
    label,
    maxInstallments: typed.type === 'credit_card' ? typed.maxInstallments : 1,
  };
}
