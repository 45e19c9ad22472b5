/*
 * Renders a small pill whose colours come from `tone` and whose height and text style come from
 * `size`. The class tables are the source of the prop types, so a new entry in one is at once a
 * valid value.
 */
import type { StatusTone } from '@torvi/contracts';
import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';

/**
 * Shared by the tones `new` and `accent`, which therefore look the same.
 */
const accentClasses = 'k:bg-accent k:text-on-accent';

/**
 * `satisfies` makes the type check fail if a `StatusTone` has no classes here, yet keeps the exact
 * keys for `BadgeTone`. The second `Record` admits further tones that aren't statuses.
 */
const toneClasses = {
  neutral: 'k:bg-surface-2 k:text-ink-2 k:inset-ring k:inset-ring-line',
  primary: 'k:bg-primary-soft k:text-primary-strong',
  success: 'k:bg-success-soft k:text-success',
  solid: 'k:bg-primary k:text-on-primary',
  warning: 'k:bg-warning-soft k:text-warning',
  'warning-solid': 'k:bg-warning k:text-surface',
  danger: 'k:bg-danger-soft k:text-danger',
  'danger-solid': 'k:bg-danger-solid k:text-on-danger',
  info: 'k:bg-info-soft k:text-info',
  new: accentClasses,
  accent: accentClasses,
  gold: 'k:bg-gold k:text-on-gold',
  dark: 'k:bg-dark k:text-on-dark k:inset-ring k:inset-ring-dark-line',
  outline: 'k:text-ink-2 k:inset-ring k:inset-ring-line-strong',
} satisfies Record<StatusTone, string> & Record<string, string>;

const sizeClasses = {
  sm: 'k:h-4.5 k:px-1.75 k:text-micro k:font-semibold k:uppercase',
  md: 'k:h-6 k:px-2.25 k:text-caption k:font-medium',
};

/**
 * Covers the tones of `StatusTone` and the extra keys of the table.
 */
export type BadgeTone = keyof typeof toneClasses;

export interface BadgeProps extends ComponentProps<'span'> {
  tone?: BadgeTone | undefined;
  size?: keyof typeof sizeClasses | undefined;
  /** Dot before the text, which marks the main status among several badges. */
  dot?: boolean | undefined;
}

/** Shows a status or another fact in one or two words. */
export function Badge({
  tone = 'neutral',
  size = 'md',
  dot,
  className,
  children,
  ...rest
}: BadgeProps) {
  // `className` follows the spread props and is merged, so a caller adds classes without losing
  // the badge's own. The dot takes the text colour of the tone and is hidden from screen readers,
  // as it adds no words.
  return (
    <span
      {...rest}
      className={cx(
        'k:inline-flex k:shrink-0 k:items-center k:gap-1.25 k:rounded-full k:whitespace-nowrap k:[&_svg]:-ml-0.5 k:[&_svg]:size-3.5',
        toneClasses[tone],
        sizeClasses[size],
        className,
      )}
    >
      {dot && <span aria-hidden="true" className="size-1.5 rounded-full bg-current" />}
      {children}
    </span>
  );
}
