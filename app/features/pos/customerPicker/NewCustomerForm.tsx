import { maxNameLength } from '@torvi/contracts';
import { Form, Input, PhoneInput, useOnlineStatus } from '@torvi/ui';
import type { RefObject } from 'react';
import { FormField } from '#core/form/FormField.tsx';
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
  const isOnline = useOnlineStatus();
  return (
    <Form id={formId} onSubmit={onSubmit} isSending={isSaving}>
      <FormField
        form={form}
        name="name"
        label="Nome"
        // Only a hint: saving stays possible, because the browser may be wrong about being offline.
        hint={!isOnline && 'Só dá para cadastrar com internet.'}
        required
      >
        {(control) => (
          <Input
            {...control}
            {...form.text('name')}
            ref={nameField}
            autoFocus
            maxLength={maxNameLength}
            autoComplete="off"
            autoCapitalize="words"
            enterKeyHint="done"
          />
        )}
      </FormField>
      <FormField form={form} name="phone" label="WhatsApp">
        {(control) => (
          <PhoneInput
            {...control}
            {...form.value('phone')}
            autoComplete="off"
            enterKeyHint="done"
            placeholder="(11) 99999-9999"
          />
        )}
      </FormField>
    </Form>
  );
}
