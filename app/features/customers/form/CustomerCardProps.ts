/*
 * Gives the form's cards one prop type for sharing the same form object.
 */
import type { Form } from '#core/form/useForm.ts';
import type { CustomerFormValues } from './customerForm.ts';

export interface CustomerCardProps {
  form: Form<CustomerFormValues>;
}
