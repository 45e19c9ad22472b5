import { cx, Field, type FieldProps } from '@torvi/ui';
import type { Form } from './useForm.ts';

export interface FormFieldProps<Values extends object> extends Omit<FieldProps, 'error'> {
  form: Pick<Form<Values>, 'errors' | 'leave'>;
  name: keyof Values & string;
}

/** Shows a field of a form, with its error once the user has left the field or tried to save. */
export function FormField<Values extends object>({
  form,
  name,
  className,
  ...field
}: FormFieldProps<Values>) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears of the focus going on
    <div className={cx('min-w-0', className)} onBlur={() => form.leave(name)}>
      <Field {...field} error={form.errors[name]} />
    </div>
  );
}
