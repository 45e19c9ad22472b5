import { cx, Input, Textarea } from '@torvi/ui';
import type { ChangeEvent, ReactNode } from 'react';
import { FormField, type FormFieldProps } from './FormField.tsx';
import type { Form, TextName } from './useForm.ts';

interface CountedFieldProps<Values extends object>
  extends Omit<FormFieldProps<Values>, 'children'> {
  form: Pick<Form<Values>, 'values' | 'set' | 'errors' | 'leave'>;
  name: TextName<Values>;
  max: number;
  /** For a text of several lines. */
  rows?: number;
  placeholder?: string;
  /** A long text that is pasted isn't cut: the form tells that it can't be saved. */
  takesMore?: boolean;
}

/** A text of a form with the room that is left: "24/200". */
export function CountedField<Values extends object>({
  form,
  name,
  max,
  rows,
  placeholder,
  takesMore = false,
  hint,
  ...field
}: CountedFieldProps<Values>) {
  const value = form.values[name] as string;
  const text = {
    value,
    placeholder,
    maxLength: takesMore ? undefined : max,
    onChange({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      form.set({ [name]: target.value } as Partial<Values>);
    },
  };
  return (
    <FormField
      {...field}
      form={form}
      name={name}
      hint={
        <CountedHint length={value.length} max={max}>
          {hint}
        </CountedHint>
      }
    >
      {(control) =>
        rows ? <Textarea {...control} {...text} rows={rows} /> : <Input {...control} {...text} />
      }
    </FormField>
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
