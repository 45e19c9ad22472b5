import { type PaymentMethodType, paymentMethodLabels } from '@torvi/contracts';
import { SelectField } from '@torvi/ui';
import { entryPaymentMethods } from './entryTexts.ts';

interface PaymentMethodFieldProps {
  value: PaymentMethodType | null;
  onChange: (method: PaymentMethodType | null) => void;
}

/** Selects how an entry was paid. The choice is optional. */
export function PaymentMethodField({ value, onChange }: PaymentMethodFieldProps) {
  // The current method is always an option, even if it is normally offered for sales only.
  const methods = new Set<PaymentMethodType>(entryPaymentMethods);
  if (value) methods.add(value);
  return (
    <SelectField
      label="Forma de pagamento"
      value={value ?? ''}
      onChange={({ target }) =>
        onChange([...methods].find((method) => method === target.value) ?? null)
      }
    >
      <option value="">Não informar</option>
      {[...methods].map((method) => (
        <option key={method} value={method}>
          {paymentMethodLabels[method]}
        </option>
      ))}
    </SelectField>
  );
}
