import type { PaymentMethod } from '@torvi/contracts';
import { OptionCards } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';

interface PaymentMethodPickerProps {
  methods: readonly PaymentMethod[];
  /** Id of the chosen payment method. Undefined: none is chosen. */
  value: string | undefined;
  onChange: (id: string) => void;
  /** Reason why fiado can't be chosen. False: fiado can be chosen. */
  fiadoRefusal: string | false;
}

export function PaymentMethodPicker({
  methods,
  fiadoRefusal,
  ...choice
}: PaymentMethodPickerProps) {
  if (methods.length === 0) {
    return (
      <p className="text-ink-2">
        Nenhuma forma de pagamento ativa. Ative em Configurações › Formas de pagamento e Pix.
      </p>
    );
  }
  return (
    <OptionCards
      {...choice}
      aria-label="Forma de pagamento"
      options={methods.map(({ id, label, type }) => {
        const Icon = paymentMethodIcons[type];
        const refusal = type === 'store_credit' && fiadoRefusal;
        return {
          value: id,
          label,
          icon: <Icon aria-hidden="true" />,
          description: refusal || undefined,
          disabled: Boolean(refusal),
        };
      })}
    />
  );
}
