import { formatCentsDecimal, formatMoney } from '@torvi/contracts';
import { cx, Field, MoneyInput, useIsDesktop } from '@torvi/ui';
import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';
import { fitAmount } from '#core/money/fitAmount.ts';
import { doubleTapMs } from '../shared/useIgnoreEarlyClicks.ts';
import { pressMainButton } from './paymentButtons.ts';
import { QuickCashButtons } from './QuickCashButtons.tsx';
import type { Payment } from './usePayment.ts';

export function CashFields({ payment }: { payment: Payment }) {
  const { mode, draft, amounts, receivedField, pickerClosedAt, change, canAdd, add } = payment;
  const { remainingCents, changeCents, shortCents } = amounts;
  const isDesktop = useIsDesktop();

  function takeNextStep(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.ctrlKey || event.metaKey) return;
    event.preventDefault();
    // When the customer list closes, this field gets the focus. If the user has pressed Enter twice in the list, the
    // second press arrives here and must do nothing.
    if (event.timeStamp - pickerClosedAt.current < doubleTapMs) return;
    // In an order without a received amount, Enter presses the main button, which asks whether the customer has already
    // paid.
    const isUntold = mode === 'pedido' && draft.receivedCents === 0;
    if (canAdd && !isUntold) add();
    else pressMainButton();
  }

  function pick(receivedCents: number) {
    // The new amount must be in the field before the focus selects its text.
    flushSync(() => change({ receivedCents, isKeypadFresh: true }));
    if (isDesktop) receivedField.current?.focus();
  }

  return (
    <div className="grid grid-cols-1 gap-2 lg:gap-2.5">
      <div className="relative grid grid-cols-[1.25fr_1fr] gap-2">
        <Field
          label="Valor recebido"
          error={shortCents > 0 && 'Menor que o valor a pagar.'}
          // The error appears next to the label, so that the fields below don't move while the user types.
          className="lg:relative [&>[role=alert]]:absolute [&>[role=alert]]:top-0.5 [&>[role=alert]]:right-0 [&>[role=alert]>svg]:hidden narrow:[&>[role=alert]]:sr-only"
        >
          {(control) => (
            <MoneyInput
              {...control}
              ref={receivedField}
              allowEmpty
              placeholder="Exato"
              // On phones, the app's own keypad replaces the on-screen keyboard.
              inputMode={isDesktop ? 'numeric' : 'none'}
              autoFocus={isDesktop}
              value={draft.receivedCents}
              onChange={(receivedCents) => change({ receivedCents, isKeypadFresh: false })}
              onKeyDown={takeNextStep}
              style={{ fontSize: fittingSize(draft.receivedCents) }}
              className="@container [&_input]:h-14 [&_input]:rounded-xl [&_input]:text-heading [&_input]:font-semibold"
            />
          )}
        </Field>
        <div
          className={cx(
            'mt-6.5 grid h-14 content-center rounded-xl px-3.5 narrow:px-2',
            changeCents > 0 ? 'bg-success-soft text-success' : 'bg-surface-2 text-ink-3',
          )}
        >
          <span className="text-caption/4 font-medium">Troco</span>
          <span className="@container font-figures text-figure-lg font-semibold whitespace-nowrap tabular-nums">
            <span style={fitAmount(formatMoney(changeCents))}>{formatMoney(changeCents)}</span>
          </span>
        </div>
      </div>
      <QuickCashButtons
        amountCents={draft.splitCents || remainingCents}
        receivedCents={draft.receivedCents}
        onPick={pick}
      />
    </div>
  );
}

/** Returns a font size at which the amount fits into the field, next to "R$". */
const fittingSize = (cents: number) =>
  `min(1.375rem, (100cqi - 3.5rem) * ${1.9 / formatCentsDecimal(cents).length})`;
