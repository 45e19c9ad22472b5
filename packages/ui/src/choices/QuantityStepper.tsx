import { formatQuantity, roundQty } from '@torvi/contracts';
import { type MouseEvent, useRef, useState } from 'react';
import Minus from '~icons/ph/minus-bold';
import Plus from '~icons/ph/plus-bold';
import Trash from '~icons/ph/trash';
import { cx } from '../lib/cx.ts';

const buttonSizes = { sm: 'size-8', md: 'size-9' };

interface QuantityStepperProps {
  value: number;
  onChange: (value: number) => void;
  min?: number | undefined;
  max?: number | undefined;
  step?: number | undefined;
  size?: keyof typeof buttonSizes | undefined;
  className?: string | undefined;
  /** Name of the quantity for screen readers. */
  label?: string | undefined;
  /** Removes the item. When `value` is at `min`, a bin that calls this function takes the place of the minus button. */
  onRemove?: (() => void) | undefined;
  removeLabel?: string | undefined;
}

/**
 * Time in milliseconds after a press of the minus button during which Enter can't remove the item. Otherwise, users who
 * press Enter several times to get down to 1 could remove the item by mistake.
 */
const hurryMs = 600;

/**
 * Lets the user change a quantity with the buttons minus and plus. `value` may have decimals, as for goods sold by
 * weight.
 */
export function QuantityStepper({
  value,
  onChange,
  min = 0,
  max = Number.POSITIVE_INFINITY,
  step = 1,
  size = 'md',
  className,
  label = 'Quantidade',
  onRemove,
  removeLabel = 'Remover',
}: QuantityStepperProps) {
  const buttonClasses = cx(
    'touch-area grid shrink-0 place-items-center rounded-full transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3 aria-disabled:pointer-events-none aria-disabled:opacity-45 [&>svg]:size-4',
    buttonSizes[size],
  );
  const lastDown = useRef(Number.NEGATIVE_INFINITY);
  // A new quantity is announced only while the focus is on one of the buttons. If other code changes the quantity, that
  // code announces the change.
  const [isUsed, setUsed] = useState(false);

  const isLowest = value <= min;
  const isHighest = value >= max;

  function stepDown({ detail, timeStamp }: MouseEvent) {
    const isKey = detail === 0;
    const isHurried = isKey && timeStamp < lastDown.current + hurryMs;
    lastDown.current = timeStamp;
    if (!isLowest) onChange(Math.max(min, roundQty(value - step)));
    else if (!isHurried) onRemove?.();
  }

  const plainClasses = cx(buttonClasses, 'text-ink-2 hover:text-ink');
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset cannot lie in a line of text.
    <div
      role="group"
      aria-label={label}
      onFocus={() => setUsed(true)}
      onBlur={() => setUsed(false)}
      className={cx(
        'k:inline-flex k:shrink-0 k:items-center k:rounded-full k:bg-surface k:inset-ring k:inset-ring-line-strong',
        className,
      )}
    >
      {onRemove && isLowest ? (
        <button
          type="button"
          aria-label={removeLabel}
          onClick={stepDown}
          className={cx(buttonClasses, 'text-danger')}
        >
          <Trash aria-hidden="true" />
        </button>
      ) : (
        <button
          type="button"
          aria-label="Diminuir"
          aria-disabled={isLowest}
          onClick={stepDown}
          className={plainClasses}
        >
          <Minus aria-hidden="true" />
        </button>
      )}
      <span
        aria-live={isUsed ? 'polite' : 'off'}
        className="min-w-5 text-center text-label font-semibold tabular-nums"
      >
        {Number.isInteger(value) ? value : formatQuantity(value)}
      </span>
      <button
        type="button"
        aria-label="Aumentar"
        aria-disabled={isHighest}
        onClick={() => !isHighest && onChange(Math.min(max, roundQty(value + step)))}
        className={plainClasses}
      >
        <Plus aria-hidden="true" />
      </button>
    </div>
  );
}
