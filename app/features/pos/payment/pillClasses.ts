import { cx } from '@torvi/ui';

/** Returns the classes of the buttons for quick cash amounts and for the number of instalments. */
export function pillClasses(isChosen: boolean): string {
  return cx(
    'font-semibold tabular-nums transition-[background-color,box-shadow,scale] duration-fast active:scale-97 active:duration-press motion-reduce:active:scale-100',
    isChosen
      ? 'bg-primary-soft text-primary-strong inset-ring-2 inset-ring-primary'
      : 'bg-surface inset-ring inset-ring-line-strong hover:bg-surface-2',
  );
}
