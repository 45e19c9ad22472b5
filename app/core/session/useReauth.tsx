import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { ApiError } from '../api/errors.ts';
import { ReauthCanceled } from './ReauthCanceled.ts';
import { ReauthDialog } from './ReauthDialog.tsx';

interface Reauth {
  /**
   * Performs an action that the server may refuse until the password was confirmed lately. Then it asks
   * for the password and performs the action once more, or fails with `ReauthCanceled`.
   */
  run: <Result>(action: () => Promise<Result>) => Promise<Result>;
  /** The dialog: place it once in the screen. */
  element: ReactNode;
}

export function useReauth(): Reauth {
  const [isOpen, setOpen] = useState(false);
  const settle = useRef<(isConfirmed: boolean) => void>(undefined);

  const answer = useCallback((isConfirmed: boolean) => {
    settle.current?.(isConfirmed);
    settle.current = undefined;
    setOpen(false);
  }, []);

  // A screen that closes meanwhile must not leave its action waiting for ever.
  useEffect(() => () => answer(false), [answer]);

  const run = useCallback<Reauth['run']>(
    async (action) => {
      try {
        return await action();
      } catch (failure) {
        const mustConfirm = failure instanceof ApiError && failure.code === 'REAUTH_REQUIRED';
        if (!mustConfirm) throw failure;
      }
      answer(false);
      setOpen(true);
      const isConfirmed = await new Promise<boolean>((resolve) => {
        settle.current = resolve;
      });
      if (!isConfirmed) throw new ReauthCanceled();
      return action();
    },
    [answer],
  );

  return { run, element: <ReauthDialog open={isOpen} onAnswer={answer} /> };
}
