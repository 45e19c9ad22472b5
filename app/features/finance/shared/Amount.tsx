import { roundHalfUp } from '@torvi/contracts';
import { AnimatedNumber, cx, MASKED_MONEY } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';

interface AmountProps {
  cents: number;
  /** Puts a "+" before positive amounts. */
  plus?: boolean | undefined;
  /** Animates the number when it becomes visible or changes. Absent: true. */
  ticker?: boolean | undefined;
  /** Value at which the first animation starts. If it equals `cents`, only later changes are animated. */
  from?: number | undefined;
  className?: string | undefined;
}

/** Shows an amount of money, which privacy mode hides. Negative amounts always have a minus sign. */
export function Amount({ cents, plus = false, ticker = true, from, className }: AmountProps) {
  const money = useMoney();
  const isHidden = usePrivacyHidden();
  const write = (value: number) => money(roundHalfUp(value), { signed: plus });
  const classes = cx('whitespace-nowrap tabular-nums', className);

  if (isHidden) {
    return (
      <span role="img" aria-label="Valor oculto" className={classes}>
        {MASKED_MONEY}
      </span>
    );
  }
  if (!ticker) return <span className={classes}>{write(cents)}</span>;
  return <AnimatedNumber value={cents} from={from} format={write} className={classes} />;
}
