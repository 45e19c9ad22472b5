import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { addNavigationBlocker, isBlockerActive } from '../navigation/appHistory.ts';
import { keepInHistory } from '../navigation/interruptedWork.ts';
import { isSignedOut } from '../platform/pageOwner.ts';
import { latestWrite } from '../query/unsureWrites.ts';
import type { Form } from './useForm.ts';
import { hasUnsavedWork, isWorkBeingSent, unsavedWorkEvents } from './useUnsavedWork.ts';

/**
 * Saves the form's draft in the tab's history entry while the draft may be lost: while the page is hidden, and when the
 * user has to sign in again. `isStored`: also saves it while it is being sent.
 */
export function useKeptDraft<Values extends object>(form: Form<Values>, isStored: boolean) {
  const client = useQueryClient();
  const { pathname } = useLocation();
  const [path] = useState(pathname);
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
}
