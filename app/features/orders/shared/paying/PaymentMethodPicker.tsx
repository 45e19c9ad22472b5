import type { PaymentMethod } from '@torvi/contracts';
import { OptionCards } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';
import { creditHint } from './storeCredit.ts';

interface PaymentMethodPickerProps {
  methods: readonly PaymentMethod[];
  /** The chosen method's id. */
  value: string | null | undefined;
  onChange: (id: string) => void;
  /** Why a method can't be chosen now, by its id. */
  disabledReasons?: Readonly<Record<string, string>> | undefined;
  /** What the shop owes the customer. */
  creditCents?: number | undefined;
  className?: string | undefined;
}

/** The choice among the store's payment methods. */
export function PaymentMethodPicker({
  methods,
  disabledReasons = {},
  creditCents = 0,
  ...choice
}: PaymentMethodPickerProps) {
  return (
    <OptionCards
      {...choice}
      aria-label="Forma de pagamento"
      options={methods.map(({ id, label, type }) => {
        const Icon = paymentMethodIcons[type];
        const reason = disabledReasons[id];
        return {
          value: id,
          label,
          icon: <Icon aria-hidden="true" />,
          description: reason ?? (type === 'store_credit' ? creditHint(creditCents) : undefined),
          disabled: reason !== undefined,
        };
      })}
    />
  );
}
