import { cx, Input, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parsePieces } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';

interface GradeCellInputProps {
  /** Whole pieces. */
  value: number;
  onChange: (quantity: number) => void;
  label: string;
  disabled?: boolean | undefined;
  autoFocus?: boolean | undefined;
}

const maxPieces = 99_999;

/** None leave the cell empty. */
const read = (text: string) => parsePieces(text) || null;

/** How many pieces of one colour and size. */
export function GradeCellInput({ value, onChange, label, ...field }: GradeCellInputProps) {
  const { text, setText, settle } = useQtyText(value || null, read);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    const pieces = read(kept) ?? 0;
    if (pieces > maxPieces) return;
    setText(kept);
    onChange(pieces);
  }

  return (
    <Input
      {...replacedByTyping}
      {...field}
      aria-label={label}
      inputMode="numeric"
      enterKeyHint="next"
      autoComplete="off"
      placeholder="0"
      value={text}
      onChange={(event) => type(event.target.value)}
      onKeyDown={takeBackCode}
      onBlur={settle}
      className={cx(
        'w-12 px-1 sm:w-14 text-center font-semibold tabular-nums placeholder:font-normal',
        value > 0 && 'border-primary bg-primary-soft',
      )}
    />
  );
}
