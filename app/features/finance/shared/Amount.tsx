import { roundHalfUp } from '@torvi/contracts';
import { AnimatedNumber, cx, MASKED_MONEY } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';

interface AmountProps {
  cents: number;
  /** Gains carry a "+". */
  plus?: boolean | undefined;
  /** Counts up to its value when it comes into view. */
  ticker?: boolean | undefined;
  /** Where the first count starts. A balance starts at itself: it stands at once, and only changes count. */
  from?: number | undefined;
  className?: string | undefined;
}

/** An amount that privacy mode hides. Losses always have their "−". */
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
