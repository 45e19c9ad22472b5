import { cx, formatDelta } from '@torvi/ui';
import Minus from '~icons/ph/minus-bold';
import TrendDown from '~icons/ph/trend-down-bold';
import TrendUp from '~icons/ph/trend-up-bold';

export interface DeltaLineProps {
  /** Change in percent. Null: there is no earlier value to compare with. */
  value: number | null;
  /** Text that says what the figure is compared with: "vs. ontem". */
  label: string;
}

export function DeltaLine({ value, label }: DeltaLineProps) {
  if (value === null) {
    return (
      <p className="text-caption text-ink-3">
        Sem base de comparação ({label.replace('vs. ', '')})
      </p>
    );
  }
  const direction = Math.sign(Math.round(value));
  const Icon = direction === 0 ? Minus : direction > 0 ? TrendUp : TrendDown;
  return (
    <p className="flex flex-wrap items-center gap-x-1.5 text-caption text-ink-3">
      <span
        className={cx(
          'flex items-center gap-1 font-semibold tabular-nums',
          direction > 0 && 'text-success',
          direction < 0 && 'text-danger',
        )}
      >
        <Icon aria-hidden="true" className="size-3.5" />
        {direction === 0 ? 'Estável' : formatDelta(value)}
      </span>
      {label}
    </p>
  );
}
