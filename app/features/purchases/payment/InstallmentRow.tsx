/*
 * Shows one installment of a purchase, either as a row of inputs or as plain text. The editable
 * row keeps no state: every input reports a complete new installment to the parent, which has to
 * pass it back for the change to appear.
 */
import { formatMoney } from '@torvi/contracts';
import { Checkbox, IconButton, MoneyInput } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { formatDayKey } from '#core/stock/texts.ts';
import Trash from '~icons/ph/trash';
import type { DraftInstallment } from '../shared/purchaseDraft.ts';

interface ShownInstallment {
  /** Position in the list of installments, starting at 1. */
  number: number;
  /**
   * `amountCents` is in cents and `dueDate` is a day without a time.
   */
  installment: DraftInstallment;
}

interface InstallmentRowProps extends ShownInstallment {
  /**
   * Receives the whole installment, not just the changed field, so the parent can replace the old
   * one with it.
   */
  onChange: (installment: DraftInstallment) => void;
  /**
   * Gets no argument, so the parent must already know which installment the row stands for.
   */
  onRemove: () => void;
}

export function InstallmentRow({ number, installment, onChange, onRemove }: InstallmentRowProps) {
  // Copies the installment and replaces one field: ticking "Paga" keeps the date and the amount.
  // The object from the props isn't modified.
  const change = (changes: Partial<DraftInstallment>) => onChange({ ...installment, ...changes });
  // On phones, the amount and the checkbox move to a second line below the date. The number is
  // repeated in each label, because the inputs of several rows would otherwise sound the same in a
  // screen reader.
  return (
    <li className="grid grid-cols-[1.25rem_minmax(0,1fr)_auto] items-center gap-x-2.5 gap-y-2 sm:grid-cols-[1.25rem_10rem_10rem_minmax(0,1fr)_auto]">
      <span className="text-ink-3 tabular-nums">{number}</span>
      <DayInput
        aria-label={`Vencimento da parcela ${number}`}
        value={installment.dueDate}
        onChange={(dueDate) => change({ dueDate })}
      />
      <MoneyInput
        aria-label={`Valor da parcela ${number}`}
        value={installment.amountCents}
        onChange={(amountCents) => change({ amountCents })}
        className="max-sm:col-start-2 max-sm:row-start-2 [&_input]:text-right"
      />
      <Checkbox
        label="Paga"
        aria-label={`Paga, parcela ${number}`}
        checked={installment.paid}
        onCheckedChange={(paid) => change({ paid })}
        className="max-sm:col-start-3 max-sm:row-start-2"
      />
      <IconButton
        variant="danger"
        aria-label={`Tirar a parcela ${number}`}
        onClick={onRemove}
        className="justify-self-end max-sm:col-start-3 max-sm:row-start-1"
      >
        <Trash />
      </IconButton>
    </li>
  );
}

/** Shows an installment that can't be edited. */
export function FixedInstallment({ number, installment }: ShownInstallment) {
  // Only a paid installment is marked; an unpaid one has no text for its state.
  return (
    <li className="flex items-center gap-2.5 py-2.5">
      <span className="w-5 text-ink-3 tabular-nums">{number}</span>
      <span className="grow">{formatDayKey(installment.dueDate)}</span>
      {installment.paid && <span className="text-label font-medium text-success">Paga</span>}
      <span className="font-figures text-figure-md font-semibold tabular-nums">
        {formatMoney(installment.amountCents)}
      </span>
    </li>
  );
}
