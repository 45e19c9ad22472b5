import { useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation } from 'react-router';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { addNavigationBlocker, isBlockerActive } from '../navigation/appHistory.ts';
import { meKey } from '../session/pageOwner.ts';
import { findInterrupted, keepForSignIn, keepInHistory } from './interruptedWork.ts';
import { type FormDraft, type FormOptions, useForm } from './useForm.ts';
import { hasUnsavedWork, unsavedWorkEvents } from './useUnsavedWork.ts';

const restoredToast = 'restored';

interface PageFormOptions<Values> extends FormOptions<Values> {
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
  check?: Parameters<typeof useForm<Values>>[1],
  { saved, revive = (draft) => draft, ...options }: PageFormOptions<Values> = {},
) {
  const client = useQueryClient();
  const { pathname } = useLocation();
  const [{ path, draft }] = useState(() => {
    const found = findInterrupted(pathname) as FormDraft<Values> | undefined;
    return { path: pathname, draft: found && revive(found) };
  });
  // An older version of the app may have saved the draft without some fields. These get their initial values.
  const form = useForm(() => ({ ...start(), ...draft?.values }), check, {
    ...options,
    saved: () => ({ ...(saved ?? start)(), ...draft?.saved }),
  });

  /** Keeps the draft while the page is hidden: browsers may close hidden pages without asking. */
  const keepWhileHidden = useEffectEvent((isGivenUp: boolean) => {
    const isAtRisk = isPageHidden() && !isGivenUp && hasUnsavedWork() && form.hasChanges();
    keepInHistory(path, isAtRisk ? form.get() : undefined);
  });
  const keepAfterSession = useEffectEvent(() => {
    const isSessionOver = !client.getQueryData(meKey);
    if (isSessionOver && form.hasChanges()) keepForSignIn(path, form.get());
  });
  useEffect(() => {
    keepForSignIn(path);
    // This blocker never stops the user from leaving. `leaveWithoutAsking` removes all navigation blockers. If this one
    // is gone, the draft is no longer needed.
    const hold = () => undefined;
    const release = addNavigationBlocker(hold);
    const keep = () => keepWhileHidden(!isBlockerActive(hold));
    keep();
    document.addEventListener('visibilitychange', keep);
    unsavedWorkEvents.addEventListener('change', keep);
    return () => {
      document.removeEventListener('visibilitychange', keep);
      unsavedWorkEvents.removeEventListener('change', keep);
      keepInHistory(path);
      if (release()) keepAfterSession();
    };
  }, [path]);

  const tellRestored = useEffectEvent(() => {
    if (form.hasChanges()) toast.info('O que você digitava está de volta.', { id: restoredToast });
  });
  useEffect(() => {
    if (!draft) return;
    // Delayed until the page has merged what others have saved meanwhile.
    queueMicrotask(tellRestored);
    return () => toast.dismiss(restoredToast);
  }, [draft]);

  return form;
}
