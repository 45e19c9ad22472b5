import { formatMoney, withNonBreakingSpaces } from '@torvi/contracts';
import { BottomBar, Button, isAppleDevice, Kbd, useIsDesktop } from '@torvi/ui';
import { useEffect, useState } from 'react';
import { addButtonId, mainButtonId } from './paymentButtons.ts';
import type { Payment } from './usePayment.ts';

/** Shows the main button, which completes the payment, at the bottom of the screen. */
export function PaymentBar({ payment }: { payment: Payment }) {
  const { action, amounts, isAddable, isDebtorMissing, isBusy, isSubmitting, conclude } = payment;
  const { totalCents, paidCents, remainingCents } = amounts;
  const isDesktop = useIsDesktop();
  // While something is missing, the main button looks disabled but can still be clicked. A click moves the focus to the
  // button for a partial payment, or opens the customer list.
  const leadsToPart = action.disabled && isAddable;
  const isResting = action.disabled && (isAddable || isDebtorMissing);
  const button = (
    <Button
      id={mainButtonId}
      size="xl"
      block={!isDesktop}
      loading={isBusy}
      disabled={action.disabled && !isResting}
      aria-disabled={isResting}
      onClick={leadsToPart ? () => document.getElementById(addButtonId)?.focus() : conclude}
      rightIcon={isDesktop && !action.disabled && <ConcludeKeys />}
      className="tabular-nums max-lg:px-3"
    >
      {action.label.replace(/R\$ | ·/g, withNonBreakingSpaces)}
    </Button>
  );
  const slowAnswer = isSubmitting && <SlowAnswer />;
  if (!isDesktop) {
    return (
      <BottomBar>
        <div className="grid min-w-0 grow grid-cols-1">
          {slowAnswer}
          {button}
        </div>
      </BottomBar>
    );
  }
  return (
    <BottomBar wide>
      <p className="grow whitespace-nowrap text-ink-2 tabular-nums">
        {paidCents > 0 && remainingCents > 0
          ? `Pago ${formatMoney(paidCents)} · falta ${formatMoney(remainingCents)}`
          : `Total ${formatMoney(totalCents)}`}
      </p>
      {slowAnswer}
      {button}
    </BottomBar>
  );
}

const answerUsuallyComesMs = 4_000;

/**
 * Tells the user after 4 seconds of waiting that the sale will be saved on this device if the server doesn't answer.
 */
function SlowAnswer() {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), answerUsuallyComesMs);
    return () => clearTimeout(timer);
  }, []);
  return (
    <p role="status" className="text-label text-balance text-ink-2 not-empty:max-lg:pb-2">
      {isSlow && 'O servidor está demorando. Se ele não responder, tudo fica salvo neste aparelho.'}
    </p>
  );
}

function ConcludeKeys() {
  const keyClasses = 'border-0 bg-primary-press text-on-primary';
  return (
    <span aria-hidden="true" className="ml-1 flex gap-1.5">
      <Kbd className={keyClasses}>{isAppleDevice() ? '⌘' : 'Ctrl'}</Kbd>
      <Kbd className={keyClasses}>Enter</Kbd>
    </span>
  );
}
