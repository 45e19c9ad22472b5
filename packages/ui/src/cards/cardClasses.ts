import { cx } from '../lib/cx.ts';

export interface CardLook {
  /** Hover and press effects, for a card that is a button or link as a whole. */
  interactive?: boolean | undefined;
  /** Hover effect only, for a card that isn't a button itself. */
  lift?: boolean | undefined;
}

/** Returns the classes of a card, for links and buttons that look like one. */
export function cardClasses({ interactive, lift }: CardLook = {}) {
  return cx(
    'k:overflow-clip k:rounded-2xl k:border k:border-line k:bg-surface k:shadow-card',
    (interactive || lift) &&
      'k:transition-[translate,scale,border-color,box-shadow] k:duration-fast k:ease-standard hover:k:border-line-strong hover:k:shadow-lift motion-safe:hover:k:-translate-y-px',
    interactive && 'k:cursor-pointer active:k:duration-press motion-safe:active:k:scale-[0.99]',
  );
}
