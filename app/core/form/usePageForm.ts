import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation } from 'react-router';
import { holdMoves } from '../navigation/appHistory.ts';
import { meKey } from '../session/sessionCache.ts';
import { type FormDraft, type FormOptions, useForm } from './useForm.ts';

/** The work that stood on the page when the session ended under it. */
let interrupted: { place: string; draft: FormDraft<object> } | undefined;

interface PageFormOptions<Values> extends FormOptions<Values> {
  /** Takes out of an interrupted draft what did not outlive its page. */
  revive?: (draft: FormDraft<Values>) => FormDraft<Values>;
}

/**
 * `useForm` for the form that a page is made of. Work that a session's end has interrupted stands there again
 * once the same person has signed in.
 */
export function usePageForm<Values extends object>(
  start: () => Values,
  check?: Parameters<typeof useForm<Values>>[1],
  { saved, revive = (draft) => draft, ...options }: PageFormOptions<Values> = {},
) {
  const client = useQueryClient();
  const { pathname } = useLocation();
  const [{ place, draft }] = useState(() => {
    const isBack = interrupted?.place === pathname;
    return {
      place: pathname,
      draft: isBack ? revive(interrupted?.draft as FormDraft<Values>) : undefined,
    };
  });
  const form = useForm(() => draft?.values ?? start(), check, {
    ...options,
    saved: () => draft?.saved ?? (saved ?? start)(),
  });

  const keep = useEffectEvent(() => {
    const isSessionOver = !client.getQueryData(meKey);
    if (isSessionOver && form.hasChanges()) interrupted = { place, draft: form.get() };
  });
  useEffect(() => {
    interrupted = undefined;
    // It objects to nothing, but is let go when the user gives the work up.
    const release = holdMoves(() => undefined);
    return () => {
      if (release()) keep();
    };
  }, []);

  return form;
}
