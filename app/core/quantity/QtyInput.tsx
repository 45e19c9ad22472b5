import { roundQty } from '@torvi/contracts';
import { cx, IconButton, Input, replacedByTyping } from '@torvi/ui';
import Minus from '~icons/ph/minus-bold';
import Plus from '~icons/ph/plus-bold';
import { formatQtyInput, parsePieces, parseQty } from './quantities.ts';
import { useQtyText } from './useQtyText.ts';

const sizes = {
  sm: { box: 'k:w-32', field: 'h-9 rounded-md px-8', button: 'm-0.5' },
  md: { box: 'k:w-40', field: 'h-11 px-10.5 text-title', button: 'm-0.5' },
  lg: { box: 'k:w-52', field: 'h-14 rounded-xl px-13 text-heading', button: 'm-1' },
};

interface QtyInputProps {
  value: number;
  onChange: (quantity: number) => void;
  min?: number | undefined;
  /** Whether decimals are allowed, for goods sold by weight or length. */
  fractional?: boolean | undefined;
  /** Parses the typed text. Absent: the text is a plain quantity. */
  read?: ((text: string) => number | null) | undefined;
  size?: keyof typeof sizes | undefined;
  id?: string | undefined;
  form?: string | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
  'aria-invalid'?: true | undefined;
  'aria-describedby'?: string | undefined;
  autoFocus?: boolean | undefined;
}

/**
 * Shows a quantity field with buttons to add or subtract one. Valid quantities are reported while the user types,
 * anything else when the user leaves the field.
 */
export function QtyInput({
  value,
  onChange,
  min = 0,
  fractional = false,
  read = fractional ? parseQty : parsePieces,
  size = 'md',
  disabled,
  className,
  ...field
}: QtyInputProps) {
  const { text, setText, settle } = useQtyText(value, read);
  const look = sizes[size];

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.-]/g, '');
    const quantity = read(kept);
    setText(kept);
    if (quantity !== null && quantity >= min) onChange(quantity);
  }

  function leave() {
    // An untouched field must not change its value, even if the value has decimals that `read` would drop.
    if (text !== formatQtyInput(value)) onChange(Math.max(min, read(text) ?? min));
    settle();
  }

  const step = (by: number) => onChange(Math.max(min, roundQty(value + by)));

  return (
    <div className={cx('k:relative k:shrink-0', look.box, className)}>
      <Input
        {...replacedByTyping}
        {...field}
        value={text}
        disabled={disabled}
        inputMode={fractional ? 'decimal' : 'numeric'}
        autoComplete="off"
        onChange={(event) => type(event.target.value)}
        onBlur={leave}
        className={cx('text-center font-semibold tabular-nums', look.field)}
      />
      <IconButton
        size={size}
        aria-label="Diminuir"
        // Skipped by the Tab key, which goes from field to field.
        tabIndex={-1}
        disabled={disabled || value <= min}
        onClick={() => step(-1)}
        className={cx('absolute top-0 left-0', look.button)}
      >
        <Minus />
      </IconButton>
      <IconButton
        size={size}
        aria-label="Aumentar"
        tabIndex={-1}
        disabled={disabled}
        onClick={() => step(1)}
        className={cx('absolute top-0 right-0', look.button)}
      >
        <Plus />
      </IconButton>
    </div>
  );
}
