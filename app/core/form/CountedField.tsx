import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { TextField, type TextFieldProps } from './TextField.tsx';

interface CountedFieldProps<Values extends object> extends TextFieldProps<Values> {
  maxLength: number;
  /**
   * Whether the user can enter more than `maxLength` characters. A long text that is pasted then isn't cut off, and the
   * form shows an error instead.
   */
  takesMore?: boolean;
}

/** Shows a text field with the number of characters used: "24/200". */
export function CountedField<Values extends object>({
  maxLength,
  takesMore = false,
  hint,
  ...field
}: CountedFieldProps<Values>) {
  const { length } = field.form.values[field.name] as string;
  return (
    <TextField
      {...field}
      maxLength={takesMore ? undefined : maxLength}
      hint={
        <CountedHint length={length} max={maxLength}>
          {hint}
        </CountedHint>
      }
    />
  );
}

interface CountedHintProps {
  length: number;
  max: number;
  children: ReactNode;
}

/** Shows the number of characters, in a warning colour from 90 % of the limit. */
function CountedHint({ length, max, children }: CountedHintProps) {
  return (
    <span className="flex gap-3">
      <span className="grow">{children}</span>
      <span
        className={cx(
          'shrink-0 tabular-nums',
          length > max ? 'font-bold text-danger' : length > 0.9 * max && 'text-warning',
        )}
      >
        {length}/{max}
      </span>
    </span>
  );
}
