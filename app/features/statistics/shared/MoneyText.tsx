import { fitAmount } from '#core/money/fitAmount.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';

/** Shows an amount. While amounts are hidden, screen readers say "Valor oculto" instead of reading out dots. */
export function MoneyText({ cents, compact }: { cents: number; compact?: boolean | undefined }) {
  const text = useMoney()(cents, { compact });
  if (!usePrivacyHidden()) return <span style={fitAmount(text)}>{text}</span>;
  return (
    <>
      <span aria-hidden="true">{text}</span>
      <span className="sr-only">Valor oculto</span>
    </>
  );
}
