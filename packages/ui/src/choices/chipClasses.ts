/*
 * Builds the class string of a chip from a shared base, a size and one set of colours. Called
 * without arguments, it gives a neutral chip of size `md`.
 */
import { cx } from '../lib/cx.ts';

const toneClasses = {
  neutral: 'k:bg-surface k:text-ink-2 k:inset-ring k:inset-ring-line-strong',
  primary: 'k:bg-primary-soft k:text-primary-strong',
  success: 'k:bg-success-soft k:text-success',
  warning: 'k:bg-warning-soft k:text-warning',
  danger: 'k:bg-danger-soft k:text-danger',
  info: 'k:bg-info-soft k:text-info',
  accent: 'k:bg-accent k:text-on-accent',
  ink: 'k:bg-ink k:text-bg',
};

const selectedClasses =
  'k:bg-primary-soft k:font-semibold k:text-primary-strong k:inset-ring-[1.5px] k:inset-ring-primary';

const sizeClasses = {
  sm: 'k:h-7 k:gap-1 k:px-2.5 k:text-caption k:[&_svg]:size-3.5',
  md: 'k:h-8 k:gap-1.5 k:px-3 k:text-label k:[&_svg]:size-4',
};

/**
 * Derived from the table's keys, so a tone added there is accepted here too.
 */
export type ChipTone = keyof typeof toneClasses;

export interface ChipLook {
  tone?: ChipTone | undefined;
  size?: keyof typeof sizeClasses | undefined;
  /** Selected state, with the same colours for every tone. */
  selected?: boolean | undefined;
}

/** Returns the classes of a chip, for links and other elements that look like one. */
export function chipClasses({ tone = 'neutral', size = 'md', selected }: ChipLook = {}) {
  // The selected colours replace the tone instead of joining it, so that two backgrounds don't
  // compete: `danger` with `selected` gets only the selected classes.
  return cx(
    'k:relative k:inline-flex k:shrink-0 k:items-center k:rounded-full k:font-medium k:whitespace-nowrap k:transition-[color,background-color,box-shadow,scale] k:duration-fast',
    sizeClasses[size],
    selected ? selectedClasses : toneClasses[tone],
  );
}
