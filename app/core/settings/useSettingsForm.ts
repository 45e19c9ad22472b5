import { useMutation } from '@tanstack/react-query';
import type { FieldMessages, PermissionKey } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { usePageForm } from '#core/form/usePageForm.ts';
import { type CacheArea, changedBy } from '#core/query/changedBy.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** What `SettingsScaffold` is told of the form in it. */
export interface SettingsFormState {
  canEdit: boolean;
  isDirty: boolean;
  isSaving: boolean;
  onSave: () => void;
  onDiscard: () => void;
}

interface SettingsFormOptions<Values> {
  /** Whoever lacks it may only look. */
  right?: PermissionKey | undefined;
  /**
   * Stores the values in place of what was saved, and answers what is stored now: `saved` itself when there
   * was nothing to send.
   */
  save: (values: Values, saved: Values) => Promise<Values>;
  /** What saving changes, where `save` doesn't say so itself. */
  changes?: readonly CacheArea[] | undefined;
  check?: ((values: Values, saved: Values) => FieldMessages) | undefined;
  /** Fields that tell their faults before the user has left them. */
  asked?: readonly (keyof Values & string)[] | undefined;
  savedText?: string | undefined;
}

/**
 * The form of a settings page over what is saved, `saved`, which others may change meanwhile:
 *
 *   const { form, state } = useSettingsForm(storeForm(company), { save });
 *   return <SettingsScaffold title="Dados da loja" {...state}>…
 */
export function useSettingsForm<Values extends object>(
  saved: Values,
  {
    save,
    right = 'settings.manage',
    changes = changedBy.company,
    check,
    asked,
    savedText = 'Alterações salvas!',
  }: SettingsFormOptions<Values>,
) {
  const canEdit = usePermission(right);
  const form = usePageForm(() => saved, check, { ...(asked && { asked }) });
  const saving = useMutation({
    async mutationFn(values: Values) {
      const before = form.get().saved;
      const stored = await save(values, before);
      return { stored, wasSent: stored !== before };
    },
    onSuccess({ stored, wasSent }) {
      form.restart(stored);
      if (wasSent) toast.success(savedText);
    },
    onError: (failure) => form.refuse(failure),
    meta: { changes },
  });

  // Not compared with the form later on: after a save that is ahead of what the page has read.
  const lastSeen = useRef(form.saved);
  useEffect(() => {
    if (deepEqual(saved, lastSeen.current)) return;
    lastSeen.current = saved;
    form.follow(saved);
  });

  const state: SettingsFormState = {
    canEdit,
    isDirty: !deepEqual(form.values, form.saved),
    isSaving: saving.isPending,
    onSave: form.submit((values) => saving.mutate(values)),
    onDiscard: () => form.restart(form.get().saved),
  };
  return { form, state };
}
