import { cx } from '../lib/cx.ts';

const variantClasses = {
  /** The next step: once per screen. */
  primary:
    'k:bg-primary k:text-on-primary k:shadow-primary hover:k:bg-primary-hover active:k:bg-primary-press',
  secondary:
    'k:bg-surface k:text-primary-strong k:inset-ring-[1.5px] k:inset-ring-primary hover:k:bg-primary-soft',
  /** A useful action inside a card. */
  soft: 'k:bg-primary-soft k:text-primary-strong hover:k:bg-primary-soft-2',
  /** The neutral neighbour of the main action. */
  outline: 'k:bg-surface k:text-ink k:inset-ring k:inset-ring-line-strong hover:k:bg-surface-2',
  /** A step back. */
  ghost: 'k:text-ink-2 hover:k:bg-surface-2 hover:k:text-ink',
  /** The confirmation of something destructive, and only there. */
  danger: 'k:bg-danger-solid k:text-on-danger hover:k:brightness-95',
  'danger-soft': 'k:bg-danger-soft k:text-danger hover:k:brightness-97',
  'danger-ghost': 'k:text-danger hover:k:bg-danger-soft',
  dark: 'k:bg-dark-button k:text-on-dark k:[&_svg]:text-accent hover:k:bg-dark-button-hover',
  'on-dark': 'k:bg-dark-2 k:text-on-dark hover:k:bg-dark-3',
  /** On ink only. */
  accent: 'k:bg-accent k:text-on-accent hover:k:bg-accent-hover',
  /** In running text and card heads. */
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

/** The one that a screen or a sheet leads to. */
export const isMainAction = (variant: ButtonVariant = 'primary') => mainActions.includes(variant);

/** An ink button is grey in the dark theme also when it can be pressed: there only its outline is left. */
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
  /** Takes the full width, and a second line where that is too little. On the narrowest phones all buttons do. */
  block?: boolean | undefined;
}

/** The look of a button, for links and other elements. */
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
