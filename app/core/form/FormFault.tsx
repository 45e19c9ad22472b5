import { Notice } from '@torvi/ui';
import type { Form } from './useForm.ts';

/** Shows the error that concerns a form as a whole. `form.refuse(failure, '')` sets it. */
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
