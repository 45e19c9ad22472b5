import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { ApiError } from '../api/errors.ts';
import { ReauthCanceled } from '../api/ReauthCanceled.ts';
import { ReauthDialog } from './ReauthDialog.tsx';

/**
 * Function that runs an action for which the server may require a password confirmation. If so, the app asks for the
 * password and runs the action again. If the user cancels, the action fails with `ReauthCanceled`. One confirmation is
 * enough for all waiting actions.
 */
export type Confirmed = <Result>(action: () => Promise<Result>) => Promise<Result>;

interface Reauth {
  run: Confirmed;
  /** Dialog that asks for the password. Render it once in the screen. */
  element: ReactNode;
}

export function useReauth(): Reauth {
  const [isOpen, setOpen] = useState(false);
  const waiting = useRef<((isConfirmed: boolean) => void)[]>([]);

  const answer = useCallback((isConfirmed: boolean) => {
    for (const settle of waiting.current.splice(0)) settle(isConfirmed);
    setOpen(false);
  }, []);

  // When the screen closes, its waiting actions are canceled, so that they don't wait forever.
  const isOnScreen = useRef(false);
  useEffect(() => {
    isOnScreen.current = true;
    return () => {
      isOnScreen.current = false;
      answer(false);
    };
  }, [answer]);

  const run = useCallback<Confirmed>(async (action) => {
    try {
      return await action();
    } catch (failure) {
      const mustConfirm = failure instanceof ApiError && failure.code === 'REAUTH_REQUIRED';
      if (!mustConfirm) throw failure;
    }
    if (!isOnScreen.current) throw new ReauthCanceled();
    setOpen(true);
    const isConfirmed = await new Promise<boolean>((resolve) => waiting.current.push(resolve));
    if (!isConfirmed) throw new ReauthCanceled();
    return action();
  }, []);

  return { run, element: <ReauthDialog open={isOpen} onAnswer={answer} /> };
}
