import type { Form } from '#core/form/useForm.ts';
import type { CustomerFormValues } from './customerForm.ts';

/** Props that all cards of the customer form share. */
export interface CustomerCardProps {
  form: Form<CustomerFormValues>;
}
