import { Notice } from '@torvi/ui';
import type { Form } from './useForm.ts';

/** What is wrong with a form as a whole: `form.refuse(failure, '')` leaves it there. */
export function FormFault({ form }: { form: Pick<Form<object>, 'errors'> }) {
  const fault = form.errors[''];
  return (
    fault && (
      <Notice tone="danger" role="alert">
        {fault}
      </Notice>
    )
  );
}
