import type { Form } from '#core/form/useForm.ts';
import type { CustomerFormValues } from './customerForm.ts';

/** What every card of the form is given. */
export interface CustomerCardProps {
  form: Form<CustomerFormValues>;
}
