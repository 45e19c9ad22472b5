import { cx } from '@torvi/ui';

/** One of a few amounts or numbers to choose with a thumb. */
export function pillClasses(isChosen: boolean): string {
  return cx(
    'font-semibold tabular-nums transition-[background-color,box-shadow,scale] duration-fast active:scale-97 active:duration-press motion-reduce:active:scale-100',
    isChosen
      ? 'bg-primary-soft text-primary-strong inset-ring-2 inset-ring-primary'
      : 'bg-surface inset-ring inset-ring-line-strong hover:bg-surface-2',
  );
}
