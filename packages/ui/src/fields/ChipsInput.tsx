import { type ClipboardEvent, type KeyboardEvent, useState } from 'react';
import Plus from '~icons/ph/plus-bold';
import { IconButton } from '../buttons/IconButton.tsx';
import { Chip } from '../choices/Chip.tsx';
import { cx } from '../lib/cx.ts';
import { controlBoxClasses } from './controlClasses.ts';

/** A comma between digits may come before decimals: "37,5", "1,40 x 2,20". */
const separators = /[;\t\r\n]|(?<!\d),|,(?=\D)/;
/** No number has two of them, nor one between pairs of sizes: "34,36,38", "23/24,25/26". */
const numberList = /\d,\d+,|[/-]\d+,\d+[/-]/;

export interface ChipsInputProps {
  value: readonly string[];
  onChange: (chips: string[]) => void;
  placeholder?: string | undefined;
  /** The most chips there can be. */
  max?: number | undefined;
  /** The longest chip; longer texts are cut. */
  maxLength?: number | undefined;
  /** Brings each new chip into its form, for example to lower case. */
  transform?: ((text: string) => string) | undefined;
  disabled?: boolean | undefined;
  id?: string | undefined;
  invalid?: boolean | undefined;
  'aria-invalid'?: true | undefined;
  'aria-required'?: true | undefined;
  'aria-describedby'?: string | undefined;
  'aria-label'?: string | undefined;
  className?: string | undefined;
  autoFocus?: boolean | undefined;
}

/** A short list of texts, typed one by one or pasted all at once. */
export function ChipsInput({
  value,
  onChange,
  placeholder = 'Digite e toque em +',
  max = 50,
  maxLength = 40,
  transform = (text) => text,
  disabled = false,
  invalid = false,
  'aria-invalid': isMarked = invalid || undefined,
  'aria-required': isRequired,
  className,
  ...field
}: ChipsInputProps) {
  const [typed, setTyped] = useState('');
  const isFull = value.length >= max;

  function add(text: string) {
    const pieces = valuesIn(text)
      .map((piece) => transform(piece.trim().slice(0, maxLength)))
      .filter((piece) => piece !== '');
    if (pieces.length === 0) return;
    onChange(withChips(value, pieces, max));
    setTyped('');
  }

  function type(text: string) {
    if (separators.test(text)) add(text);
    // A list may be longer than one value.
    else setTyped(text.includes(',') ? text : text.slice(0, maxLength));
  }

  /** A field of one line would glue pasted lines together. */
  function paste(event: ClipboardEvent<HTMLInputElement>) {
    const { value: before, selectionStart, selectionEnd } = event.currentTarget;
    const pasted = event.clipboardData.getData('text');
    if (valuesIn(pasted).length < 2) return;
    event.preventDefault();
    add(before.slice(0, selectionStart ?? 0) + pasted + before.slice(selectionEnd ?? 0));
  }

  function press(event: KeyboardEvent) {
    if (event.key === 'Enter') {
      event.preventDefault();
      add(typed);
    }
    // Held down to clear the text, the key stops there.
    if (event.key === 'Backspace' && typed === '' && !event.repeat && value.length > 0) {
      onChange(value.slice(0, -1));
    }
  }

  return (
    <div
      data-disabled={disabled || undefined}
      className={cx(
        controlBoxClasses,
        'k:flex k:min-h-11 k:flex-wrap k:items-center k:gap-1.5 k:px-1.5 k:py-1.25',
        className,
      )}
    >
      {value.map((chip, place) => (
        <Chip
          key={chip}
          className="max-w-full shrink"
          onRemove={disabled ? undefined : () => onChange(value.filter((_, at) => at !== place))}
          removeLabel={`Remover ${chip}`}
        >
          <span className="cut">{chip}</span>
        </Chip>
      ))}
      {!disabled && isFull && <span className="px-2 text-caption text-ink-3">Limite de {max}</span>}
      {!disabled && !isFull && (
        <input
          {...field}
          aria-invalid={isMarked}
          // Empty again after each value, it still has what it asks for.
          aria-required={value.length === 0 ? isRequired : undefined}
          value={typed}
          placeholder={value.length === 0 ? placeholder : undefined}
          autoComplete="off"
          enterKeyHint="enter"
          // It would be added as the field is left.
          data-takes-codes={false}
          onChange={(event) => type(event.target.value)}
          onPaste={paste}
          onKeyDown={press}
          onBlur={() => add(typed)}
          className="h-8 min-w-24 flex-1 bg-transparent px-2 text-input text-ellipsis outline-none placeholder:text-ink-3"
        />
      )}
      {typed.trim() !== '' && !isFull && (
        <IconButton
          size="sm"
          variant="soft"
          aria-label="Adicionar"
          // Keeps the focus, and with it the on-screen keyboard, in the field.
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => add(typed)}
        >
          <Plus />
        </IconButton>
      )}
    </div>
  );
}

function valuesIn(text: string): string[] {
  return text
    .split(separators)
    .flatMap((part) => (numberList.test(part) ? part.split(',') : part.replace(/,$/, '')));
}

/** Adds what is new, whatever its case, for as long as there is room. */
function withChips(chips: readonly string[], pieces: readonly string[], max: number): string[] {
  const list = [...chips];
  const present = new Set(list.map((chip) => chip.toLowerCase()));
  for (const piece of pieces) {
    if (list.length >= max) break;
    if (present.has(piece.toLowerCase())) continue;
    present.add(piece.toLowerCase());
    list.push(piece);
  }
  return list;
}
