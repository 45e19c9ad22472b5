import { Input, type InputProps, Textarea } from '@torvi/ui';
import type { ChangeEvent } from 'react';
import { FormField, type FormFieldProps } from './FormField.tsx';
import type { Form, TextName } from './useForm.ts';

/** Props that single-line and multi-line text fields have in common. */
type TextAttributes = Pick<
  InputProps,
  | 'autoCapitalize'
  | 'autoComplete'
  | 'autoFocus'
  | 'disabled'
  | 'enterKeyHint'
  | 'inputMode'
  | 'maxLength'
  | 'placeholder'
  | 'spellCheck'
>;

export interface TextFieldProps<Values extends object>
  extends Omit<FormFieldProps<Values>, 'children'>,
    TextAttributes {
  form: Pick<Form<Values>, 'values' | 'set' | 'errors' | 'leave'>;
  name: TextName<Values>;
  /** Number of lines. Absent: a single-line field. */
  rows?: number | undefined;
}

/** Shows a text field of a form. Autofill is off by default, because the text is rarely about the user. */
export function TextField<Values extends object>({
  form,
  name,
  label,
  hint,
  required,
  className,
  rows,
  ...attributes
}: TextFieldProps<Values>) {
  const text = {
    autoComplete: 'off',
    ...attributes,
    value: form.values[name] as string,
    onChange({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      form.set({ [name]: target.value } as Partial<Values>);
    },
  };
  return (
    <FormField {...{ form, name, label, hint, required, className }}>
      {(control) =>
        rows ? <Textarea {...control} {...text} rows={rows} /> : <Input {...control} {...text} />
      }
    </FormField>
  );
}
