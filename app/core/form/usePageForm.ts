import { useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { deepEqual } from '../browser/deepEqual.ts';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { addNavigationBlocker, isBlockerActive } from '../navigation/appHistory.ts';
import { findInterrupted, keepInHistory } from '../navigation/interruptedWork.ts';
import { forgetWrite, latestWrite } from '../query/unsureWrites.ts';
import { isSignedOut } from '../session/pageOwner.ts';
import { changesOf } from './changesOf.ts';
import { restoredToast, tellRestored } from './tellRestored.ts';
import { type FormDraft, type FormOptions, useForm } from './useForm.ts';
import { hasUnsavedWork, isWorkBeingSent, unsavedWorkEvents } from './useUnsavedWork.ts';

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
  const client = useQueryClient();
  const { pathname } = useLocation();
  const [{ path, draft }] = useState(() => ({ path: pathname, draft: findDraft() }));
  const form = useForm(() => draft?.values ?? start(), check, {
    ...options,
    saved: () => draft?.saved ?? saved(),
  });

  function storedContent(values: Values) {
    return asStored(contentOf(values));
  }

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

  // This blocker never stops the user from leaving. `leaveWithoutAsking` removes all navigation blockers. If this one
  // is gone, the draft is no longer needed.
  const [hold] = useState(() => () => undefined);
  const write = useRef<string>(undefined);
  /** Keeps the draft while the page is hidden: browsers may close hidden pages without asking. */
  const keepWhileHidden = useEffectEvent(() => {
    const isBeingSent = isStored && isWorkBeingSent();
    // This function also runs when the sending begins. The latest write is then the one that sends this form.
    write.current = isBeingSent ? (write.current ?? latestWrite()) : undefined;
    const isUnsaved = hasUnsavedWork() || isBeingSent;
    const isAtRisk = isPageHidden() && isBlockerActive(hold) && isUnsaved && form.hasChanges();
    keepInHistory(path, isAtRisk ? form.get() : undefined, write.current);
  });
  const keepForSignIn = useEffectEvent(() => {
    if (isSignedOut(client) && form.hasChanges()) keepInHistory(path, form.get());
  });
  useEffect(() => {
    const release = addNavigationBlocker(hold);
    const keep = () => keepWhileHidden();
    keep();
    document.addEventListener('visibilitychange', keep);
    unsavedWorkEvents.addEventListener('change', keep);
    return () => {
      document.removeEventListener('visibilitychange', keep);
      unsavedWorkEvents.removeEventListener('change', keep);
      keepInHistory(path);
      if (release()) keepForSignIn();
    };
  }, [path, hold]);
  // Values may also change while the page is hidden, for example when the upload of a photo ends.
  const { values } = form;
  useEffect(() => {
    if (values && isPageHidden()) keepWhileHidden();
  }, [values]);

  const compared = useRef(form.saved);
  const isRestored = useRef(draft !== undefined);
  /** Tells the user that work was restored, and which fields somebody else has changed too. */
  const tellConflicts = useEffectEvent(async () => {
    const { values: mine, saved: now } = form.get();
    const before = compared.current;
    compared.current = now;
    const isBack = isRestored.current;
    isRestored.current = false;
    if (!form.hasChanges()) return toast.dismiss(restoredToast);
    // While the changes are being sent, it is too late to check them.
    if (!isBack && !hasUnsavedWork()) return;
    // The draft was restored beside an older record from the device. The new one shows that it was saved after all.
    if (draft && deepEqual(asStored(mine), asStored(now))) {
      form.restart(now);
      return toast.dismiss(restoredToast);
    }

    const fields = contestedFields(storedContent(mine), storedContent(before), storedContent(now));
    if (fields.length === 0) return isBack && tellRestored();
    const { formFieldLabel } = await import('./fieldLabels.ts');
    if (!isBlockerActive(hold)) return;
    const names = fields.map(formFieldLabel).join(', ');
    const warning = `Outra pessoa também mudou: ${names}. Confira antes de salvar.`;
    if (isBack) tellRestored(warning);
    else toast.warning(warning, { id: restoredToast, duration: Number.POSITIVE_INFINITY });
  });
  const latest = form.saved;
  useEffect(() => {
    // Delayed until the page has merged what others have saved meanwhile.
    if (latest) queueMicrotask(tellConflicts);
  }, [latest]);
  useEffect(() => () => toast.dismiss(restoredToast), []);

  return form;
}

/** Returns the fields that both the user and somebody else have changed, to different values. */
function contestedFields(mine: object, before: object, now: object): string[] {
  // Compared in both directions, because either of them may lack a field, such as the variants of a simple product.
  const theirs = { ...changesOf(before, now), ...changesOf(now, before) };
  const different = changesOf(mine, now);
  return Object.keys(changesOf(mine, before)).filter((name) => name in theirs && name in different);
}

/** Changes all texts as the server does: removes the spaces around them, and saves e-mail addresses in lower case. */
const asStored = (content: object): object =>
  JSON.parse(
    JSON.stringify(content, (_name, value) =>
      typeof value === 'string' ? storedText(value) : value,
    ),
  );

function storedText(typed: string) {
  const text = typed.trim();
  return /^\S+@\S+$/.test(text) ? text.toLowerCase() : text;
}
