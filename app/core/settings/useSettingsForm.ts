import { useMutation } from '@tanstack/react-query';
import type { FieldMessages, PermissionKey } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { usePageForm } from '#core/form/usePageForm.ts';
import { type CacheArea, changedBy } from '#core/query/changedBy.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** State of a settings form, as props for `SettingsScaffold`. */
export interface SettingsFormState {
  canEdit: boolean;
  isDirty: boolean;
  isSaving: boolean;
  onSave: () => void;
  onDiscard: () => void;
}

interface SettingsFormOptions<Values> {
  /** Permission to change the settings. Users without it can only view them. */
  permission?: PermissionKey | undefined;
  /** Saves the values, and resolves to what is stored now. Resolves to `saved` itself if there was nothing to send. */
  save: (values: Values, saved: Values) => Promise<Values>;
  /** Cache areas that saving changes. Absent: those that depend on the store's record. */
  changes?: readonly CacheArea[] | undefined;
  check?: ((values: Values, saved: Values) => FieldMessages) | undefined;
  /** Fields whose errors are shown before the user has left them. */
  asked?: readonly (keyof Values & string)[] | undefined;
  savedText?: string | undefined;
}

/**
 * Manages the form of a settings page. `saved` holds the stored values, which others may change meanwhile:
 *
 *   const { form, state } = useSettingsForm(storeForm(company), { save });
 *   return <SettingsScaffold title="Dados da loja" {...state}>…
 */
export function useSettingsForm<Values extends object>(
  saved: Values,
  {
    save,
    permission = 'settings.manage',
    changes = changedBy.company,
    check,
    asked,
    savedText = 'Alterações salvas!',
  }: SettingsFormOptions<Values>,
) {
  const canEdit = usePermission(permission);
  const form = usePageForm(() => saved, check, { isStored: true, ...(asked && { asked }) });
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

  // Compares `saved` with its own previous value, not with `form.saved`. After saving, `form.saved` may be newer than
  // `saved`, and must not be replaced by the older data.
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
