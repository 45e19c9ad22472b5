/*
 * Draws one colour as a round swatch with its name below, in the role of a radio button. The
 * parent owns the choice: the chosen, disabled and focus states come in as props, and a click is
 * only passed on to `onClick`. A check marks the chosen colour, and a diagonal stroke marks an
 * unchosen one that is out of stock or disabled.
 */
import { cx } from '@torvi/ui';
import type { MouseEventHandler } from 'react';
import Check from '~icons/ph/check-bold';
import { isLightColor } from './colorSwatch.ts';

interface ColorChipProps {
  value: string;
  /** CSS background that shows the colour or pattern. */
  swatch: string;
  isChosen: boolean;
  /**
   * Doesn't block the button, which only `disabled` does. It changes the spoken label and adds the
   * stroke, unless the colour is chosen and shows its check.
   */
  isOutOfStock: boolean;
  disabled: boolean;
  tabIndex: number;
  onClick: MouseEventHandler;
}

export function ColorChip({
  value,
  swatch,
  isChosen,
  isOutOfStock,
  disabled,
  tabIndex,
  onClick,
}: ColorChipProps) {
  // Sets the text colour, which the check and the stroke both inherit, so that they stand out from
  // the swatch.
  const isLight = isLightColor(swatch);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
    <button
      type="button"
      role="radio"
      aria-checked={isChosen}
      aria-label={isOutOfStock ? `${value}, sem estoque` : value}
      disabled={disabled}
      tabIndex={tabIndex}
      onClick={onClick}
      className="group flex max-w-22 min-w-12 flex-col items-center gap-1.5 rounded-lg py-1 disabled:opacity-35"
    >
      <span
        className={cx(
          'relative grid size-11 place-items-center overflow-hidden rounded-full inset-ring inset-ring-control transition-[scale] duration-press group-active:scale-94 motion-reduce:group-active:scale-100',
          isLight ? 'text-on-accent' : 'text-on-primary',
          isChosen && 'outline-2 outline-offset-2 outline-primary',
        )}
        style={{ background: swatch }}
      >
        {isChosen && <Check aria-hidden="true" className="size-5" />}
        {!isChosen && (isOutOfStock || disabled) && (
          <span className="absolute h-0.5 w-12 -rotate-45 bg-current" />
        )}
      </span>
      <span
        className={cx(
          'line-clamp-2 max-w-full text-caption wrap-anywhere',
          isChosen ? 'chosen-text' : 'text-ink-2',
        )}
      >
        {value}
      </span>
    </button>
  );
}
