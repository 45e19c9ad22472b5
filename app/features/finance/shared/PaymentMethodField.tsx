import { type PaymentMethodType, paymentMethodLabels } from '@torvi/contracts';
import { SelectField } from '@torvi/ui';
import { entryPaymentMethods } from './entryTexts.ts';

interface PaymentMethodFieldProps {
  value: PaymentMethodType | null;
  onChange: (method: PaymentMethodType | null) => void;
}

/** How a bill is paid, which nobody has to tell. */
export function PaymentMethodField({ value, onChange }: PaymentMethodFieldProps) {
  // One that came with a sale stays, although it isn't offered for bills.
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
