import { formatInteger } from '@torvi/contracts';
import { cx } from '../lib/cx.ts';

const toneClasses = {
  primary: 'bg-primary',
  success: 'bg-success',
  warning: 'bg-warning',
  danger: 'bg-danger',
  accent: 'bg-accent',
};

export type ProgressTone = keyof typeof toneClasses;

interface ProgressBarProps {
  value: number;
  max: number;
  /**
   * Name of the bar, shown above it beside the numbers. Undefined: screen readers skip the bar, since a text next to it
   * says the same.
   */
  label?: string | undefined;
  /** Colour. Undefined: the primary colour, `warning` from 80 %, `danger` from 100 %. */
  tone?: ProgressTone | undefined;
  size?: 'sm' | 'md' | undefined;
  className?: string | undefined;
}

export function ProgressBar({ value, max, label, tone, size = 'md', className }: ProgressBarProps) {
  const percent = max ? Math.min(100, Math.round((value / max) * 100)) : 0;
  return (
    <div className={cx('k:flex k:flex-col k:gap-1.5', className)}>
      {label && (
        <div className="flex justify-between gap-3 text-caption">
          <span>{label}</span>
          <span className="text-ink-3 tabular-nums">
            {formatInteger(value)} / {formatInteger(max)}
          </span>
        </div>
      )}
      <div
        {...(label
          ? {
              role: 'progressbar',
              'aria-label': label,
              'aria-valuenow': value,
              'aria-valuemin': 0,
              'aria-valuemax': max,
            }
          : { 'aria-hidden': true })}
        className={cx('overflow-clip rounded-full bg-surface-3', size === 'sm' ? 'h-1.5' : 'h-2')}
      >
        {/* Moved by a transform, because animating the width would compute the layout again in every frame. */}
        <div
          className={cx(
            'h-full rounded-full transition-transform duration-500 ease-snappy motion-reduce:transition-none',
            toneClasses[tone ?? toneNearLimit(percent)],
          )}
          style={{ transform: `translateX(${Math.max(2, percent) - 100}%)` }}
        />
      </div>
    </div>
  );
}

function toneNearLimit(percent: number): ProgressTone {
  if (percent >= 100) return 'danger';
  return percent >= 80 ? 'warning' : 'primary';
}
