import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { TextField, type TextFieldProps } from './TextField.tsx';

interface CountedFieldProps<Values extends object> extends TextFieldProps<Values> {
  maxLength: number;
  /** A long text that is pasted isn't cut: the form tells that it can't be saved. */
  takesMore?: boolean;
}

/** A text of a form with the room that is left: "24/200". */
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

/** It warns as the room gets short. */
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
