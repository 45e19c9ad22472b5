import { cx, Field, type FieldProps } from '@torvi/ui';
import type { ProductFormContext } from '../ProductFormContext.ts';
import type { FieldName } from '../state/errorsToShow.ts';

interface FormFieldProps extends Omit<FieldProps, 'error'> {
  form: ProductFormContext['form'];
  name: FieldName;
}

/** A field of the form with its fault, which is told once the user has been there. */
export function FormField({ form, name, className, ...field }: FormFieldProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears of the focus going on
    <div className={cx('min-w-0', className)} onBlur={() => form.leave(name)}>
      <Field {...field} error={form.errors[name]} />
    </div>
  );
}
