import { Button, ChipsInput, Field, Input, Sheet } from '@torvi/ui';
import { type FormEvent, useId, useRef } from 'react';
import type { TemplateDraft } from './templateSuggestions.ts';

interface TemplateSheetProps {
  open: boolean;
  draft: TemplateDraft;
  onChange: (draft: TemplateDraft) => void;
  onClose: () => void;
  onSave: () => void;
  isSaving: boolean;
}

export function TemplateSheet({
  open,
  draft,
  onChange,
  onClose,
  onSave,
  isSaving,
}: TemplateSheetProps) {
  const formId = useId();
  const nameField = useRef<HTMLInputElement>(null);
  const isComplete = draft.name.trim() !== '' && draft.values.length > 0;

  function submit(event: FormEvent) {
    event.preventDefault();
    if (isComplete) onSave();
  }

  return (
    <Sheet
      open={open}
      // Closes by itself once it is saved; until then the answer could still be a refusal.
      onOpenChange={() => !isSaving && onClose()}
      modalLocked={isSaving}
      title={draft.id ? 'Editar modelo' : 'Novo modelo'}
      // A saved one may only be looked at, without a keyboard over it.
      initialFocus={draft.id ? undefined : nameField}
      description="Os valores aparecem na ordem em que você digitar."
      footer={
        <Button type="submit" form={formId} disabled={!isComplete} loading={isSaving}>
          Salvar modelo
        </Button>
      }
    >
      <form id={formId} onSubmit={submit}>
        <fieldset disabled={isSaving} className="grid grid-cols-1 gap-4">
          <Field
            label="Nome do modelo"
            required
            hint="Ex.: Tamanhos (PP a GG). No produto, a variação vira “Tamanho”."
          >
            {(control) => (
              <Input
                {...control}
                ref={nameField}
                maxLength={40}
                value={draft.name}
                onChange={(event) => onChange({ ...draft, name: event.target.value })}
              />
            )}
          </Field>
          <Field
            label="Valores"
            required
            hint="Digite e toque em + (ou separe por vírgula: P, M, G)."
          >
            {(control) => (
              <ChipsInput
                {...control}
                max={50}
                maxLength={40}
                placeholder="Ex.: P, M, G"
                value={draft.values}
                onChange={(values) => onChange({ ...draft, values })}
              />
            )}
          </Field>
        </fieldset>
      </form>
    </Sheet>
  );
}
