/*
 * Renders a round or square button around an icon, with an optional badge at its corner. Two class
 * tables supply the looks, and their keys also define the values that `variant` and `size` accept.
 * A badge goes through `CornerBadge`, which shows either a dot or the text from `countText`.
 */
import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';

const variantClasses = {
  ghost: 'k:text-ink-2 hover:k:bg-surface-2 hover:k:text-ink',
  'on-dark': 'k:text-on-dark hover:k:bg-dark-2',
  soft: 'k:bg-primary-soft k:text-primary-strong hover:k:bg-primary-soft-2',
  primary: 'k:bg-primary k:text-on-primary hover:k:bg-primary-hover',
  outline: 'k:bg-surface k:text-ink k:inset-ring k:inset-ring-line-strong hover:k:bg-surface-2',
  danger: 'k:text-danger hover:k:bg-danger-soft',
  accent: 'k:bg-accent k:text-on-accent hover:k:bg-accent-hover',
};

/**
 * Applies to round buttons only. A `square` button ignores `size` and has its own fixed size
 * between `md` and `lg`.
 */
const sizeClasses = {
  sm: 'k:size-8 k:[&_svg]:size-4',
  md: 'k:size-10 k:[&_svg]:size-5',
  lg: 'k:size-12 k:[&_svg]:size-6',
};

export interface IconButtonProps extends ComponentProps<'button'> {
  variant?: keyof typeof variantClasses | undefined;
  size?: keyof typeof sizeClasses | undefined;
  /** Square shape with the height and corners of a text field, for a button beside one. */
  square?: boolean | undefined;
  /** Count at the corner of the button. True: a dot without a number. */
  badge?: number | boolean | undefined;
}

/** Shows a button with only an icon, round by default. Needs an `aria-label`. */
export function IconButton({
  variant = 'ghost',
  size = 'md',
  square,
  badge,
  className,
  children,
  ...rest
}: IconButtonProps) {
  // `type` stands before the spread props, so a caller can pass `submit`, while `className` comes
  // after them and is merged. The badge test uses a ternary because `badge && …` would print a
  // bare "0" for a count of zero.
  return (
    <button
      type="button"
      {...rest}
      className={cx(
        'k:touch-area k:inline-grid k:shrink-0 k:place-items-center k:transition-[background-color,scale] k:duration-fast active:k:scale-94 k:disabled:pointer-events-none k:disabled:opacity-45 motion-reduce:active:k:scale-100',
        variantClasses[variant],
        square
          ? 'k:size-11 k:rounded-lg k:[&_svg]:size-5'
          : cx('k:rounded-full', sizeClasses[size]),
        className,
      )}
    >
      {children}
      {badge ? <CornerBadge count={badge} /> : null}
    </button>
  );
}

/**
 * `IconButton` filters out 0, false and undefined first, so only true or a nonzero count arrives
 * here.
 */
function CornerBadge({ count }: { count: number | true }) {
  if (count === true) {
    return <span className="absolute top-2 right-2 size-2.5 rounded-full bg-danger-solid" />;
  }
  // The minimum width equals the height, so one digit gets a circle and longer text such as "99+"
  // stretches it to a pill.
  return (
    <span className="absolute top-0.5 right-px h-4.5 min-w-4.5 rounded-full bg-danger-solid px-1 text-center text-[0.6875rem]/4.5 font-bold tracking-normal text-on-danger tabular-nums">
      {countText(count)}
    </span>
  );
}

/**
 * Caps long counts to keep badges narrow: 99 gives "99", 100 gives "99+". `ToolbarButton` uses it
 * too, so both badges read the same.
 */
export function countText(count: number): string {
  return count > 99 ? '99+' : String(count);
}
