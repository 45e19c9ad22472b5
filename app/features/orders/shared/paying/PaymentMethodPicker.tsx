import type { PaymentMethod } from '@torvi/contracts';
import { OptionCards } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';

interface PaymentMethodPickerProps {
  methods: readonly PaymentMethod[];
  /** The chosen method's id. */
  value: string | null | undefined;
  onChange: (id: string) => void;
  /** Why a method can't be chosen now, by its id. */
  disabledReasons?: Readonly<Record<string, string>> | undefined;
  className?: string | undefined;
}

/** The choice among the store's payment methods. */
export function PaymentMethodPicker({
  methods,
  disabledReasons = {},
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
          description: reason,
          disabled: reason !== undefined,
        };
      })}
    />
  );
}
