import { maxEmailLength } from '@torvi/contracts';
import { Input } from '@torvi/ui';
import { FormField, type FormFieldProps } from './FormField.tsx';
import type { Form, TextName } from './useForm.ts';

interface EmailFieldProps<Values extends object> extends Omit<FormFieldProps<Values>, 'children'> {
  form: Pick<Form<Values>, 'values' | 'set' | 'errors' | 'leave'>;
  name: TextName<Values>;
  placeholder: string;
  /** Whether the e-mail address is the user's own, so that the browser may fill it in. */
  isOwn?: boolean;
  autoFocus?: boolean;
}

export function EmailField<Values extends object>({
  placeholder,
  isOwn = false,
  autoFocus,
  ...field
}: EmailFieldProps<Values>) {
  const { form, name } = field;
  return (
    <FormField {...field}>
      {(control) => (
        <Input
          {...control}
          type="email"
          maxLength={maxEmailLength}
          autoFocus={autoFocus}
          autoComplete={isOwn ? 'email' : 'off'}
          placeholder={placeholder}
          value={form.values[name] as string}
          onChange={({ target }) => form.set({ [name]: target.value } as Partial<Values>)}
        />
      )}
    </FormField>
  );
}
