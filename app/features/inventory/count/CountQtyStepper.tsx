import { isFractionalUnit } from '@torvi/contracts';
import { cx, replacedByTyping } from '@torvi/ui';
import type { MouseEvent } from 'react';
import { parseMeasured, parsePieces } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';
import Minus from '~icons/ph/minus-bold';
import Plus from '~icons/ph/plus-bold';

interface CountQtyStepperProps {
  lineId: string;
  /** Counted quantity. Null: the line isn't counted. */
  value: number | null;
  onChange: (quantity: number | null) => void;
  onStep: (pieces: 1 | -1) => void;
  unit: string;
  /** Expected stock. Decides whether a typed "1.250" means 1.25 kg or 1250 kg. */
  balance: number;
  label: string;
  className?: string | undefined;
}

const buttonClasses =
  'touch-area grid size-9 shrink-0 place-items-center rounded-full hover:bg-surface-2 active:bg-surface-3 disabled:pointer-events-none disabled:opacity-45 [&>svg]:size-4';

/** Lets the user type the counted quantity or change it by one piece. An empty field means "not counted". */
export function CountQtyStepper({
  lineId,
  value,
  onChange,
  onStep,
  unit,
  balance,
  label,
  className,
}: CountQtyStepperProps) {
  const fractional = isFractionalUnit(unit);
  const read = (typed: string) =>
    fractional ? parseMeasured(typed, unit, balance) : parsePieces(typed);
  const { text, setText, settle } = useQtyText(value, read);
  const isCounted = value !== null;

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    setText(kept);
    if (kept === '') return onChange(null);
    const quantity = read(kept);
    if (quantity !== null) onChange(quantity);
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset cannot lie in a line of text.
    <div
      role="group"
      aria-label={label}
      className={cx(
        'inline-flex shrink-0 items-center rounded-full inset-ring transition-colors duration-fast',
        isCounted
          ? 'bg-primary-soft text-primary-strong inset-ring-primary'
          : 'bg-surface text-ink-2 inset-ring-line-strong',
        className,
      )}
    >
      <button
        type="button"
        aria-label="Diminuir"
        disabled={!isCounted || value <= 0}
        onMouseDown={keepFocus}
        onClick={() => onStep(-1)}
        className={cx(buttonClasses, !isCounted && 'invisible')}
      >
        <Minus aria-hidden="true" />
      </button>
      <input
        {...replacedByTyping}
        data-line={lineId}
        aria-label={label}
        value={text}
        placeholder="–"
        inputMode={fractional ? 'decimal' : 'numeric'}
        autoComplete="off"
        onChange={(event) => type(event.target.value)}
        onBlur={settle}
        // `contain-strict` keeps typing from triggering a new layout of the whole list.
        className="h-9 w-14 contain-strict bg-transparent text-center text-input font-semibold tabular-nums outline-offset-0 placeholder:text-ink-3"
      />
      <button
        type="button"
        aria-label="Aumentar"
        onMouseDown={keepFocus}
        onClick={() => onStep(1)}
        className={buttonClasses}
      >
        <Plus aria-hidden="true" />
      </button>
    </div>
  );
}

/** Keeps the focus in the scan field when the user clicks plus or minus, so that the next scan arrives there. */
const keepFocus = (event: MouseEvent) => event.preventDefault();
