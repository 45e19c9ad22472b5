import { type ClipboardEvent, type KeyboardEvent, useState } from 'react';
import Plus from '~icons/ph/plus-bold';
import { IconButton } from '../buttons/IconButton.tsx';
import { Chip } from '../choices/Chip.tsx';
import { cx } from '../lib/cx.ts';
import { controlBoxClasses } from './controlClasses.ts';

/**
 * Separators between values. A comma between digits doesn't separate values, since it may be a decimal comma: "37,5",
 * "1,40 x 2,20".
 */
const separators = /[;\t\r\n]|(?<!\d),|,(?=\D)/;
/**
 * Matches a list of numbers separated by commas, such as "34,36,38" or "23/24,25/26". Two commas, or a comma between
 * two pairs of sizes, show that the text isn't a single value.
 */
const numberList = /\d,\d+,|[/-]\d+,\d+[/-]/;

export interface ChipsInputProps {
  value: readonly string[];
  onChange: (chips: string[]) => void;
  placeholder?: string | undefined;
  max?: number | undefined;
  /** Maximum length of a chip in characters. Longer texts are cut off. */
  maxLength?: number | undefined;
  /** Normalises each new chip, for example to lower case. */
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

/** Lets the user enter a list of short texts, typed one at a time or pasted together. */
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
    // Text with a comma may be a list, which can be longer than a single value.
    else setTyped(text.includes(',') ? text : text.slice(0, maxLength));
  }

  /** Adds a pasted list as separate chips. A single-line field would drop the line breaks between the values. */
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
    // A held Backspace stops once the text is empty, so that it doesn't go on to delete chips.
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
          // The field is empty again after each value, so it is only marked as required while there are no chips.
          aria-required={value.length === 0 ? isRequired : undefined}
          value={typed}
          placeholder={value.length === 0 ? placeholder : undefined}
          autoComplete="off"
          enterKeyHint="enter"
          // Scanned codes don't stay in this field: they would be added as a chip when it loses the focus.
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
          // Keeps the focus in the field, and so the on-screen keyboard open.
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

/**
 * Returns the chips with the new ones added, up to `max` in all. Skips duplicates, even if they differ in upper and
 * lower case.
 */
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
