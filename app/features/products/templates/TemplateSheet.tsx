/*
 * Creates or edits one variation template in a form sheet. The form starts with the given draft
 * and checks the typed values against the shared schema, and submitting leads to `send`, which
 * picks the mutation. Success shows a toast and closes the sheet. A failure is handed to the form,
 * and the sheet isn't closed.
 */
import {
  faultsIn,
  maxTemplateNameLength,
  optionValueLimits,
  variationTemplateSchema,
} from '@torvi/contracts';
import { ChipsInput, FormSheet, remountOnOpen, toast } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useVariationTemplateMutations } from '../api/variationTemplates.ts';
import type { TemplateDraft } from './templateSuggestions.ts';

interface TemplateSheetProps {
  open: boolean;
  template: TemplateDraft;
  onClose: () => void;
}

/**
 * Builds the data to be sent. The id is left out, as an update passes it separately. A name of
 * spaces only would become empty here, which is why `canSubmit` below trims as well.
 */
const requestOf = ({ name, values }: TemplateDraft) => ({ name: name.trim(), values });

export const TemplateSheet = remountOnOpen(({ open, template, onClose }: TemplateSheetProps) => {
  const { create, update } = useVariationTemplateMutations();
  const form = useForm(
    () => template,
    (typed) => faultsIn(variationTemplateSchema, typed),
  );
  // No field edits `id`, but it is part of the form's values. Whether it is set decides between
  // creating and updating, and with that the title, the toast and the initial focus.
  const { id, name, values } = form.values;

  function send(typed: TemplateDraft) {
    const outcome = {
      onSuccess: () => {
        toast.success(id ? 'Modelo atualizado' : 'Modelo criado. Use no cadastro com 1 toque.');
        onClose();
      },
      onError: (failure: Error) => void form.refuse(failure),
    };
    if (!id) return create.mutate(requestOf(typed), outcome);
    // The changes aren't computed here but by a function that gets the stored template. It also
    // hands `requestOf` to the form, so that the changes are based on the trimmed name and leave
    // out the id.
    update.mutate({ id, changesOn: (stored) => form.changes(requestOf, stored) }, outcome);
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onClose}
      title={id ? 'Editar modelo' : 'Novo modelo'}
      description="Os valores aparecem na ordem em que você digitar."
      submitLabel="Salvar modelo"
      canSubmit={name.trim() !== '' && values.length > 0}
      isSending={create.isPending || update.isPending}
      onSubmit={form.submit(send)}
    >
      <TextField
        form={form}
        name="name"
        label="Nome do modelo"
        required
        hint="Ex.: Tamanhos (PP a GG). No produto, a variação vira “Tamanho”."
        // The field gets the focus only for a new template. Users may open a saved template just to look at it, and the
        // on-screen keyboard would cover the template.
        autoFocus={!id}
        maxLength={maxTemplateNameLength}
      />
      <FormField
        form={form}
        name="values"
        label="Valores"
        required
        hint="Digite e toque em + (ou separe por vírgula: P, M, G)."
      >
        {(control) => (
          <ChipsInput
            {...control}
            {...form.value('values')}
            {...optionValueLimits}
            placeholder="Ex.: P, M, G"
          />
        )}
      </FormField>
    </FormSheet>
  );
});
