/*
 * Offers three ways to choose a colour, which all report through the same onChange. The parent
 * holds the colour; the swatches, the device's picker and CodeInput show it from value. The picker
 * and CodeInput put their codes in capitals first, because colours are compared as plain strings.
 * ColorField also measures the contrast with white and can propose a darker tone, while CodeInput
 * keeps unfinished typing to itself.
 */
import { Button, chooseWithArrows, cx, Fault, Input, Notice, tabStop } from '@torvi/ui';
import { useId, useState } from 'react';
import Check from '~icons/ph/check-bold';
import Eyedropper from '~icons/ph/eyedropper-fill';
import {
  contrastRatio,
  darkenUntilContrast,
  formatContrastRatio,
  isHexColor,
  MIN_TEXT_CONTRAST,
  readableTextColor,
  WHITE_HEX,
} from '../../shared/colors.ts';

interface ColorFieldProps {
  label: string;
  description: string;
  /** Hex code in capital letters: "#0A875D". */
  value: string;
  onChange: (color: string) => void;
  /**
   * Each hex must be in capitals like value, since "#0a875d" wouldn't match "#0A875D". It is also
   * the React key, so a colour may appear only once.
   */
  palette: readonly { hex: string; name: string }[];
  /** Whether the catalogue shows white text on this colour. If so, the field warns when the contrast is too low. */
  checkWhiteText?: boolean;
  error?: string | undefined;
}

/**
 * The invisible after element widens the area that reacts to a press by 4 px on each side: with
 * Tailwind's default spacing, a 36 px circle reacts over 44 px.
 */
const swatchClasses =
  'relative grid size-9 place-items-center rounded-full inset-ring inset-ring-ink/20 after:absolute after:-inset-1 [&_svg]:size-4';
const chosenClasses = 'outline-2 outline-primary outline-offset-2';

/**
 * Edits a colour of the store. The user picks a suggested colour, opens the device's colour picker or types a hex code.
 */
export function ColorField({
  label,
  description,
  value,
  onChange,
  palette,
  checkWhiteText = false,
  error,
}: ColorFieldProps) {
  const errorId = useId();
  // If false, the picker's circle is marked as chosen and filled with the colour itself instead of
  // the rainbow.
  const isProposed = palette.some(({ hex }) => hex === value);
  // The one swatch that the Tab key reaches. The others get tabIndex -1 and are reached with the
  // arrow keys, as is usual in a radio group.
  const reachable = tabStop(
    palette.map(({ hex }) => ({ value: hex })),
    value,
  );
  // With checkWhiteText the sample stays white even if it is hard to read, because that is how the
  // catalogue will look.
  const textColor = checkWhiteText ? WHITE_HEX : readableTextColor(value);
  const contrast = formatContrastRatio(contrastRatio(WHITE_HEX, value));
  // White on "#FFFFFF" has a ratio of 1, the lowest possible, so with checkWhiteText the warning
  // appears. It only advises: the colour has already been passed on.
  const isTooLight = checkWhiteText && contrastRatio(WHITE_HEX, value) < MIN_TEXT_CONTRAST;

  // A native colour input works with lowercase codes, so value is lowercased on the way in and
  // capitalised on the way out.
  return (
    <fieldset aria-describedby={error && errorId} className="grid min-w-0 gap-3">
      <legend className="font-semibold">{label}</legend>
      <p className="text-caption text-ink-3">{description}</p>
      <div className="flex flex-wrap gap-3">
        <div
          role="radiogroup"
          aria-label={`${label}: cores sugeridas`}
          onKeyDown={chooseWithArrows}
          className="contents"
        >
          {palette.map(({ hex, name }) => (
            // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
            <button
              key={hex}
              type="button"
              role="radio"
              aria-checked={hex === value}
              aria-label={name}
              title={name}
              tabIndex={hex === reachable ? 0 : -1}
              onClick={() => onChange(hex)}
              className={cx(swatchClasses, hex === value && chosenClasses)}
              style={{ backgroundColor: hex, color: readableTextColor(hex) }}
            >
              {hex === value && <Check />}
            </button>
          ))}
        </div>
        <label
          title="Escolher outra cor"
          className={cx(
            swatchClasses,
            'cursor-pointer has-focus-visible:outline-2 has-focus-visible:outline-focus has-focus-visible:outline-offset-2',
            !isProposed && chosenClasses,
          )}
          style={
            isProposed
              ? { backgroundImage: rainbow, color: WHITE_HEX }
              : { backgroundColor: value, color: readableTextColor(value) }
          }
        >
          <input
            type="color"
            aria-label="Escolher outra cor"
            value={value.toLowerCase()}
            onChange={({ target }) => onChange(target.value.toUpperCase())}
            className="absolute inset-0 size-full cursor-pointer opacity-0"
          />
          {isProposed ? <Eyedropper /> : <Check />}
        </label>
      </div>
      <div className="flex flex-wrap items-center gap-3">
        <CodeInput value={value} onChange={onChange} isRefused={error !== undefined} />
        <span
          aria-hidden="true"
          className="grid h-11 w-14 place-items-center rounded-lg font-semibold inset-ring inset-ring-ink/15"
          style={{ backgroundColor: value, color: textColor }}
        >
          Aa
        </span>
        {checkWhiteText && <span className="text-caption text-ink-2">Contraste {contrast}</span>}
      </div>
      <Fault id={errorId}>{error}</Fault>
      {isTooLight && (
        <Notice
          tone="warning"
          title="Contraste baixo com texto branco"
          action={
            <Button
              variant="outline"
              size="sm"
              onClick={() => onChange(darkenUntilContrast(value))}
            >
              Usar um tom mais escuro
            </Button>
          }
        >
          O texto branco dos botões fica difícil de ler sobre esta cor ({contrast}; o recomendado é
          4,5:1 ou mais).
        </Notice>
      )}
    </fieldset>
  );
}

/**
 * Starts and ends with the same colour, so the circle closes without a visible seam. It may stand
 * below the component because it is read only during rendering, after the module has loaded.
 */
const rainbow = 'conic-gradient(#e5484d, #c98a00, #2b9a66, #0e86a8, #6e56cf, #d6409f, #e5484d)';

interface CodeInputProps {
  value: string;
  onChange: (color: string) => void;
  /**
   * Marks the input as invalid even if the code itself is well formed.
   */
  isRefused: boolean;
}

/**
 * Shows an input for the hex code. The colour changes once the code is complete; an incomplete code is reset when the
 * input loses the focus.
 */
function CodeInput({ value, onChange, isRefused }: CodeInputProps) {
  // Keeps the text as typed, together with the colour that applied after typing it.
  const [typed, setTyped] = useState({ text: value, color: value });
  // The typed text counts only as long as its colour is still the current one. When a swatch
  // changes value, the two differ and the input shows the new code, with no effect needed to reset
  // it.
  const text = typed.color === value ? typed.text : value;

  function type(entry: string) {
    const trimmed = entry.trim();
    // Adds a missing "#" and capitalises: " 0a875d" becomes "#0A875D". An empty entry stays empty.
    const code = (trimmed && !trimmed.startsWith('#') ? `#${trimmed}` : trimmed).toUpperCase();
    // An unfinished code keeps the current colour, so onChange isn't called below.
    const color = isHexColor(code) ? code : value;
    // Stores the new colour, not the old value. Once the parent passes it back, the two match and
    // the text stays as typed, for example without the "#".
    setTyped({ text: entry, color });
    if (color !== value) onChange(color);
  }

  // Seven characters fit "#" and six digits. Leaving the input replaces the typed text with the
  // full code of the current colour.
  return (
    <Input
      aria-label="Código"
      value={text}
      maxLength={7}
      spellCheck={false}
      autoComplete="off"
      invalid={isRefused || !isHexColor(text.trim().replace(/^#?/, '#'))}
      onChange={({ target }) => type(target.value)}
      onBlur={() => setTyped({ text: value, color: value })}
      className="w-28 font-mono uppercase"
    />
  );
}
