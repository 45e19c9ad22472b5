import { PhoneInput } from '@torvi/ui';
import { FormField, type FormFieldProps } from './FormField.tsx';
import type { Form, TextName } from './useForm.ts';

interface PhoneFieldProps<Values extends object> extends Omit<FormFieldProps<Values>, 'children'> {
  form: Pick<Form<Values>, 'values' | 'set' | 'errors' | 'leave'>;
  name: TextName<Values>;
  isLandline?: boolean;
}

/** Shows a phone number field. Autofill is off, because the number is rarely the user's own. */
export function PhoneField<Values extends object>({
  isLandline = false,
  ...field
}: PhoneFieldProps<Values>) {
  const { form, name } = field;
  return (
    <FormField {...field}>
      {(control) => (
        <PhoneInput
          {...control}
          autoComplete="off"
          placeholder={isLandline ? '(11) 3333-4444' : '(11) 98888-7777'}
          value={form.values[name] as string}
          onChange={(phone) => form.set({ [name]: phone } as Partial<Values>)}
        />
      )}
    </FormField>
  );
}
