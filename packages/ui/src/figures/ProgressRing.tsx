/*
 * Draws progress as an arc over a full circular track, with the percentage or other content in the
 * middle. Value and maximum first become one fraction between 0 and 1. The arc and the percentage
 * text both derive from it, so they can't disagree. The wrapper carries the progress role and
 * numbers for screen readers, and the SVG is hidden from them.
 */
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import type { ProgressTone } from './ProgressBar.tsx';

const toneClasses: Record<ProgressTone, string> = {
  primary: 'stroke-primary',
  success: 'stroke-success',
  warning: 'stroke-warning',
  danger: 'stroke-danger',
  accent: 'stroke-accent',
};

interface ProgressRingProps {
  value: number;
  max?: number | undefined;
  /** Diameter in pixels. */
  size?: number | undefined;
  strokeWidth?: number | undefined;
  tone?: ProgressTone | undefined;
  /** Content of the middle. Null or undefined: the percentage. */
  label?: ReactNode;
  /**
   * False hides `label` as well, not only the percentage.
   */
  showValue?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

export function ProgressRing({
  value,
  max = 100,
  size = 56,
  strokeWidth = 6,
  tone = 'primary',
  label,
  showValue = true,
  className,
  'aria-label': name,
}: ProgressRingProps) {
  // Keeps the arc within one turn: 150 of 100 gives 1, and -5 gives 0. A maximum of 0 counts as
  // empty, since 5 / 0 would be infinite and fill the ring.
  const fraction = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0;
  // A stroke lies half on each side of its path, so the radius is reduced by half the stroke. With
  // size 56 and stroke 6 it is 25, and the outer edge just touches the box at 28.
  const circle = {
    cx: size / 2,
    cy: size / 2,
    r: (size - strokeWidth) / 2,
    fill: 'none',
    strokeWidth,
  };
  return (
    <div
      role="progressbar"
      aria-label={name}
      aria-valuenow={value}
      aria-valuemin={0}
      aria-valuemax={max}
      className={cx('k:relative k:grid k:shrink-0 k:place-items-center', className)}
      style={{ width: size, height: size }}
    >
      <svg width={size} height={size} aria-hidden="true" className="absolute inset-0 -rotate-90">
        <circle {...circle} className="stroke-surface-3" />
        <circle
          {...circle}
          pathLength={1}
          strokeDasharray="1 2"
          // At 0 %, the arc ends just before its start. Otherwise its round end would show as a dot.
          strokeDashoffset={fraction > 0 ? 1 - fraction : 1.01}
          strokeLinecap="round"
          className={cx(
            toneClasses[tone],
            'ease-snappy motion-safe:transition-[stroke-dashoffset] motion-safe:duration-900 motion-safe:starting:[stroke-dashoffset:1]',
          )}
        />
      </svg>
      {showValue && (
        <span
          className="relative font-bold tabular-nums"
          style={{ fontSize: Math.max(11, size * 0.23) }}
        >
          {label ?? `${Math.round(fraction * 100)}%`}
        </span>
      )}
    </div>
  );
}
