import { Field, Input, ignoreScannedEnter, PhoneInput } from '@torvi/ui';
import type { RefObject, SubmitEvent } from 'react';
import type { NewCustomerDraft } from './newCustomerDraft.ts';

interface NewCustomerFormProps {
  formId: string;
  nameField: RefObject<HTMLInputElement | null>;
  draft: NewCustomerDraft;
  onChange: (draft: NewCustomerDraft) => void;
  error: string;
  isSaving: boolean;
  onSubmit: () => void;
}

export function NewCustomerForm({
  formId,
  nameField,
  draft,
  onChange,
  error,
  isSaving,
  onSubmit,
}: NewCustomerFormProps) {
  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (draft.name.trim().length >= 2) onSubmit();
  }

  return (
    <form
      id={formId}
      onSubmit={submit}
      onKeyDown={ignoreScannedEnter}
      className="grid grid-cols-1 gap-4"
    >
      <Field label="Nome" required>
        {(control) => (
          <Input
            {...control}
            ref={nameField}
            autoFocus
            maxLength={120}
            readOnly={isSaving}
            autoComplete="off"
            autoCapitalize="words"
            enterKeyHint="done"
            value={draft.name}
            onChange={(event) => onChange({ ...draft, name: event.target.value })}
          />
        )}
      </Field>
      <Field label="WhatsApp" error={error}>
        {(control) => (
          <PhoneInput
            {...control}
            readOnly={isSaving}
            autoComplete="off"
            enterKeyHint="done"
            placeholder="(11) 99999-9999"
            value={draft.phone}
            onChange={(phone) => onChange({ ...draft, phone })}
          />
        )}
      </Field>
    </form>
  );
}
