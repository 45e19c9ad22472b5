import { formatMoney } from '@torvi/contracts';
import { BottomBar, Button, isAppleDevice, Kbd, useIsDesktop } from '@torvi/ui';
import type { Payment } from './usePayment.ts';

/** The one step that is left, at the thumb. */
export function PaymentBar({ payment }: { payment: Payment }) {
  const { action, amounts, isBusy, concludeIfReady } = payment;
  const { totalCents, paidCents, remainingCents } = amounts;
  const isDesktop = useIsDesktop();
  const button = (
    <Button
      size="xl"
      block={!isDesktop}
      loading={isBusy}
      disabled={action.disabled}
      onClick={concludeIfReady}
      rightIcon={isDesktop && !action.disabled && <ConcludeKeys />}
      className="tabular-nums max-lg:px-3"
    >
      <span className="cut">{action.label}</span>
    </Button>
  );
  if (!isDesktop) return <BottomBar>{button}</BottomBar>;
  return (
    <BottomBar wide>
      <p className="grow whitespace-nowrap text-ink-2 tabular-nums">
        {paidCents > 0 && remainingCents > 0
          ? `Pago ${formatMoney(paidCents)} · falta ${formatMoney(remainingCents)}`
          : `Total ${formatMoney(totalCents)}`}
      </p>
      {button}
    </BottomBar>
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
