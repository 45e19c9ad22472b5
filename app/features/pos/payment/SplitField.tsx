import { formatCentsDecimal, formatMoney, withNonBreakingSpaces } from '@torvi/contracts';
import { Field, MoneyInput } from '@torvi/ui';
import type { RefObject } from 'react';
import type { Payment } from './usePayment.ts';

interface SplitFieldProps {
  payment: Payment;
  fieldRef: RefObject<HTMLInputElement | null>;
}

/** Asks how much of the remaining amount is paid with the chosen method. */
export function SplitField({ payment, fieldRef }: SplitFieldProps) {
  const { draft, amounts, change, add } = payment;
  const { remainingCents, amountCents } = amounts;
  const restCents = remainingCents - amountCents;
  return (
    <Field
      className="w-full lg:w-3/5"
      label="Valor nesta forma"
      error={payment.methodRefusal}
      hint={
        restCents > 0
          ? `Depois você escolhe a forma para os ${withNonBreakingSpaces(formatMoney(restCents))} restantes.`
          : 'Vazio cobra tudo nesta forma. Digite um valor menor para dividir.'
      }
    >
      {(control) => (
        <MoneyInput
          {...control}
          ref={fieldRef}
          allowEmpty
          inputSize="lg"
          placeholder={formatCentsDecimal(remainingCents)}
          value={Math.min(draft.splitCents, remainingCents)}
          onKeyDown={({ key, ctrlKey, metaKey }) => {
            // Ctrl + Enter completes the sale instead.
            if (key === 'Enter' && !ctrlKey && !metaKey) add();
          }}
          onChange={(splitCents) => change({ splitCents: Math.min(splitCents, remainingCents) })}
        />
      )}
    </Field>
  );
}
