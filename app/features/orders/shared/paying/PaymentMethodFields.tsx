import { formatMoney, type PaymentMethod } from '@torvi/contracts';
import { Chip, MoneyField, SelectField, Spoken, typingPauseMs } from '@torvi/ui';
import { cashSuggestions } from './cashSuggestions.ts';

interface PaymentMethodFieldsProps {
  method: PaymentMethod | undefined;
  amountCents: number;
  /** Cash that the customer hands over. 0: the exact amount. */
  receivedCents: number;
  onReceivedChange: (cents: number) => void;
  installments: number;
  onInstallmentsChange: (installments: number) => void;
}

/** Shows the fields of the chosen payment method: received cash and change, or the number of instalments. */
export function PaymentMethodFields({ method, ...fields }: PaymentMethodFieldsProps) {
  if (method?.type === 'cash') return <CashFields {...fields} />;
  if (method?.type === 'credit_card' && method.maxInstallments > 1) {
    return <InstallmentsField {...fields} max={method.maxInstallments} />;
  }
  return null;
}

type Fields = Omit<PaymentMethodFieldsProps, 'method'>;

function CashFields({ amountCents, receivedCents, onReceivedChange }: Fields) {
  const changeCents = Math.max(receivedCents - amountCents, 0);
  const isShort = receivedCents > 0 && receivedCents < amountCents;
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <MoneyField
        label="Valor recebido (para calcular o troco)"
        // The hint reserves space for the error message, which appears while the user types. Otherwise it would move
        // the buttons below.
        hint="Se ficar em branco, vale o valor exato."
        error={isShort && 'Valor recebido menor que o pagamento.'}
        allowEmpty
        placeholder="Opcional"
        value={receivedCents}
        onChange={onReceivedChange}
      />
      <div className="flex flex-wrap gap-2">
        <Chip onClick={() => onReceivedChange(amountCents)}>Valor exato</Chip>
        {cashSuggestions(amountCents).map((cents) => (
          <Chip
            key={cents}
            selected={cents === receivedCents}
            onClick={() => onReceivedChange(cents)}
          >
            {formatMoney(cents)}
          </Chip>
        ))}
      </div>
      {changeCents > 0 && (
        <p
          aria-hidden="true"
          className="flex items-baseline justify-between rounded-xl bg-success-soft px-3.5 py-2.5 font-medium text-success"
        >
          Troco
          <span className="font-figures text-figure-md font-semibold tabular-nums">
            {formatMoney(changeCents)}
          </span>
        </p>
      )}
      {/* Screen readers first announce the typed amount. After this delay, they announce the cash that the customer
          gets back. */}
      <Spoken pauseMs={typingPauseMs + 100}>
        {changeCents > 0 && `Troco ${formatMoney(changeCents)}`}
      </Spoken>
    </div>
  );
}

function InstallmentsField({
  amountCents,
  installments,
  onInstallmentsChange,
  max,
}: Fields & { max: number }) {
  const textOf = (count: number) =>
    count === 1
      ? `À vista (${formatMoney(amountCents)})`
      : `${count}x de ${formatMoney(Math.ceil(amountCents / count))}`;
  return (
    <SelectField
      label="Parcelas"
      value={installments}
      onChange={(event) => onInstallmentsChange(Number(event.target.value))}
    >
      {Array.from({ length: max }, (_, at) => at + 1).map((count) => (
        <option key={count} value={count}>
          {textOf(count)}
        </option>
      ))}
    </SelectField>
  );
}
