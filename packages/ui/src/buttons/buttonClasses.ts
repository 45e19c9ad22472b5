import { cx } from '../lib/cx.ts';

const variantClasses = {
  /** Main action, at most one per screen. */
  primary:
    'k:bg-primary k:text-on-primary k:shadow-primary hover:k:bg-primary-hover active:k:bg-primary-press',
  secondary:
    'k:bg-surface k:text-primary-strong k:inset-ring-[1.5px] k:inset-ring-primary hover:k:bg-primary-soft',
  /** Secondary action inside a card. */
  soft: 'k:bg-primary-soft k:text-primary-strong hover:k:bg-primary-soft-2',
  /** Neutral action beside the main one. */
  outline: 'k:bg-surface k:text-ink k:inset-ring k:inset-ring-line-strong hover:k:bg-surface-2',
  /** Less important action, such as going back or skipping a step. */
  ghost: 'k:text-ink-2 hover:k:bg-surface-2 hover:k:text-ink',
  /** Confirmation of a destructive action, such as a deletion. */
  danger: 'k:bg-danger-solid k:text-on-danger hover:k:brightness-95',
  'danger-soft': 'k:bg-danger-soft k:text-danger hover:k:brightness-97',
  'danger-ghost': 'k:text-danger hover:k:bg-danger-soft',
  dark: 'k:bg-dark-button k:text-on-dark k:[&_svg]:text-accent hover:k:bg-dark-button-hover',
  'on-dark': 'k:bg-dark-2 k:text-on-dark hover:k:bg-dark-3',
  /** Main action on a dark background. */
  accent: 'k:bg-accent k:text-on-accent hover:k:bg-accent-hover',
  /** Action in running text or in the header of a card. */
  link: 'k:text-primary-strong k:underline-offset-3 hover:k:underline',
};

const sizeClasses = {
  sm: 'k:h-9 k:gap-1.5 k:rounded-md k:px-3.25 k:text-label k:[&_svg]:size-4',
  md: 'k:h-11 k:gap-2 k:rounded-lg k:px-4.5 narrow:k:px-3 k:text-body k:[&_svg]:size-4.5',
  lg: 'k:h-12 k:gap-2 k:rounded-lg k:px-5.5 narrow:k:px-3 k:text-input k:[&_svg]:size-5',
  xl: 'k:h-14 k:gap-2 k:rounded-2xl k:px-6 narrow:k:px-3 k:text-title k:[&_svg]:size-5',
};

const boxClasses =
  'k:transition-[background-color,color,scale] k:duration-fast k:ease-standard active:k:scale-[0.975] active:k:duration-press motion-reduce:k:transition-none motion-reduce:active:k:scale-100';

const mainActions: readonly ButtonVariant[] = ['primary', 'accent', 'danger', 'dark'];

/**
 * Tells whether the variant is for the main action of a screen or sheet. Such buttons stay focusable while disabled.
 */
export const isMainAction = (variant: ButtonVariant = 'primary') => mainActions.includes(variant);

/**
 * Returns the classes of a disabled main button. In the dark theme, `dark` buttons are grey even when enabled, so an
 * outline marks the disabled ones.
 */
const restingClasses = (variant: ButtonVariant) =>
  cx(
    'aria-disabled:k:shadow-none',
    variant === 'dark'
      ? 'aria-disabled:k:bg-dark-button-resting aria-disabled:k:text-ink-3 aria-disabled:k:inset-ring aria-disabled:k:inset-ring-surface-3'
      : 'aria-disabled:k:bg-surface-3 aria-disabled:k:text-ink-2',
  );

export type ButtonVariant = keyof typeof variantClasses;
export type ButtonSize = keyof typeof sizeClasses;

export interface ButtonLook {
  variant?: ButtonVariant | undefined;
  size?: ButtonSize | undefined;
  /** Full width, with a label that may wrap. On the narrowest phones, the labels of all buttons may wrap. */
  block?: boolean | undefined;
}

/** Returns the classes of a button, for links and other elements that look like one. */
export function buttonClasses({ variant = 'primary', size = 'md', block }: ButtonLook = {}) {
  const isLink = variant === 'link';
  return cx(
    'k:inline-flex k:items-center k:justify-center k:font-semibold k:select-none k:[&_svg]:shrink-0 k:disabled:pointer-events-none k:disabled:not-aria-busy:opacity-45',
    variantClasses[variant],
    isMainAction(variant) && restingClasses(variant),
    isLink ? 'k:touch-area k:gap-1 k:[&_svg]:size-4' : cx(boxClasses, sizeClasses[size]),
    size === 'sm' && !isLink && 'k:touch-area',
    block
      ? 'k:w-full k:leading-tight k:text-balance'
      : cx(
          'k:whitespace-nowrap narrow:k:leading-tight narrow:k:whitespace-normal',
          !isLink && 'narrow:k:text-center',
        ),
  );
}
