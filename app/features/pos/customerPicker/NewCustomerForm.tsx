import { Field, Form, Input, PhoneInput } from '@torvi/ui';
import type { RefObject } from 'react';
import type { Form as FormState } from '#core/form/useForm.ts';
import type { NewCustomerDraft } from './newCustomerDraft.ts';

interface NewCustomerFormProps {
  formId: string;
  nameField: RefObject<HTMLInputElement | null>;
  form: FormState<NewCustomerDraft>;
  isSaving: boolean;
  onSubmit: () => void;
}

export function NewCustomerForm({
  formId,
  nameField,
  form,
  isSaving,
  onSubmit,
}: NewCustomerFormProps) {
  return (
    <Form id={formId} onSubmit={onSubmit} isSending={isSaving}>
      <Field label="Nome" required error={form.errors['name']}>
        {(control) => (
          <Input
            {...control}
            {...form.text('name')}
            ref={nameField}
            autoFocus
            maxLength={120}
            autoComplete="off"
            autoCapitalize="words"
            enterKeyHint="done"
          />
        )}
      </Field>
      <Field label="WhatsApp" error={form.errors['phone']}>
        {(control) => (
          <PhoneInput
            {...control}
            {...form.value('phone')}
            autoComplete="off"
            enterKeyHint="done"
            placeholder="(11) 99999-9999"
          />
        )}
      </Field>
    </Form>
  );
}
