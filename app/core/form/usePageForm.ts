import { useState } from 'react';
import { useLocation } from 'react-router';
import { findInterrupted } from '../navigation/interruptedWork.ts';
import { forgetWrite } from '../query/unsureWrites.ts';
import { asStored } from './asStored.ts';
import { changesOf } from './changesOf.ts';
import { useConflictWarning } from './useConflictWarning.ts';
import { type FormDraft, type FormOptions, useForm } from './useForm.ts';
import { useKeptDraft } from './useKeptDraft.ts';

interface PageFormOptions<Values> extends FormOptions<Values> {
  /**
   * Whether the form changes a stored record. Its draft is then kept until the server has answered. The draft of a new
   * record isn't: if the user saved it again, the record would be created twice.
   */
  isStored: boolean;
  /**
   * Returns the values as they are sent, but without what the server assigns, such as the ids of new items. Used to
   * find out what others have changed. Absent: the form's values are sent as they are.
   */
  contentOf?: (values: Values) => object;
  /** Adjusts a restored draft whose values are no longer valid, such as files chosen before the page was closed. */
  revive?: (draft: FormDraft<Values>) => FormDraft<Values>;
}

/**
 * Does the same as `useForm` for the form of a whole page, and also restores unsaved work: after the browser has closed
 * the page in the background, or after the same user has signed in again. The work is stored in plain text, so forms
 * with passwords, codes or keys must use `useForm`.
 */
export function usePageForm<Values extends object>(
  start: () => Values,
  check: Parameters<typeof useForm<Values>>[1],
  {
    saved = start,
    isStored,
    contentOf = (values) => values,
    revive = (draft) => draft,
    ...options
  }: PageFormOptions<Values>,
) {
  const { pathname } = useLocation();
  const storedContent = (values: Values) => asStored(contentOf(values));

  /** Returns the draft to restore. Undefined: there is none, or the server has saved it after all. */
  function findDraft(): FormDraft<Values> | undefined {
    const work = findInterrupted(pathname);
    if (!work) return undefined;
    // The form shows what isn't saved, so the user needs no other message about this write.
    if (work.write) forgetWrite(work.write);
    const found = work.draft as FormDraft<Values>;
    // An older version of the app may have saved the draft without some fields. These get their initial values.
    const mine = { ...start(), ...found.values };
    const before = { ...saved(), ...found.saved };
    const typed = storedContent(mine);
    const unsaved = changesOf(typed, storedContent(saved()));
    const isSaved = Object.keys(changesOf(typed, storedContent(before))).every(
      (name) => !(name in unsaved),
    );
    return isSaved ? undefined : revive({ values: mine, saved: before });
  }

  const [draft] = useState(findDraft);
  const form = useForm(() => draft?.values ?? start(), check, {
    ...options,
    saved: () => draft?.saved ?? saved(),
  });
  useKeptDraft(form, isStored);
  useConflictWarning(form, storedContent, draft !== undefined);
  return form;
}
