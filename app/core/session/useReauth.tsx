import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { ApiError } from '../api/errors.ts';
import { ReauthCanceled } from './ReauthCanceled.ts';
import { ReauthDialog } from './ReauthDialog.tsx';

/**
 * Performs an action that the server may refuse until the password was confirmed lately. Then it asks for the
 * password and performs the action once more, or fails with `ReauthCanceled`. One answer settles every action that
 * waits for it.
 */
export type Confirmed = <Result>(action: () => Promise<Result>) => Promise<Result>;

interface Reauth {
  run: Confirmed;
  /** The dialog: place it once in the screen. */
  element: ReactNode;
}

export function useReauth(): Reauth {
  const [isOpen, setOpen] = useState(false);
  const waiting = useRef<((isConfirmed: boolean) => void)[]>([]);

  const answer = useCallback((isConfirmed: boolean) => {
    for (const settle of waiting.current.splice(0)) settle(isConfirmed);
    setOpen(false);
  }, []);

  // A screen that closes meanwhile must not leave its actions waiting for ever.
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
