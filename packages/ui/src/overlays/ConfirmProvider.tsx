import { joined } from '@torvi/contracts';
import { createContext, type ReactNode, useCallback, useContext, useRef, useState } from 'react';
import { type ConfirmRequest, ConfirmSheet } from './ConfirmSheet.tsx';
import { loadSheets } from './Sheet.tsx';

/**
 * Asks before something that cannot be undone: resolves to true when the user confirms. A question that has lost
 * its reason meanwhile closes, and takes what `settled` resolves to for its answer.
 */
type Confirm = (request: ConfirmRequest, settled?: Promise<boolean>) => Promise<boolean>;

const Context = createContext<Confirm | null>(null);

export function ConfirmProvider({ children }: { children: ReactNode }) {
  // An answered request stays, so that its sheet can be seen leaving.
  const [asked, setAsked] = useState<{ request: ConfirmRequest; isOpen: boolean } | null>(null);
  const settle = useRef<(isConfirmed: boolean) => void>(undefined);

  const answer = useCallback((isConfirmed: boolean) => {
    settle.current?.(isConfirmed);
    settle.current = undefined;
    setAsked((current) => current && { ...current, isOpen: false });
  }, []);

  const confirm = useCallback<Confirm>(
    async (request, settled) => {
      try {
        await loadSheets();
      } catch {
        return askInBrowser(request);
      }
      answer(false);
      setAsked({ request, isOpen: true });
      return new Promise((resolve) => {
        settle.current = resolve;
        void settled?.then((isConfirmed) => settle.current === resolve && answer(isConfirmed));
      });
    },
    [answer],
  );

  return (
    <Context value={confirm}>
      {children}
      {asked && <ConfirmSheet request={asked.request} open={asked.isOpen} onAnswer={answer} />}
    </Context>
  );
}

export function useConfirm(): Confirm {
  const confirm = useContext(Context);
  if (!confirm) throw new Error('useConfirm precisa do <ConfirmProvider>');
  return confirm;
}

/** The code of sheets can't be had, while the question can't wait. */
function askInBrowser({ title, description }: ConfirmRequest): boolean {
  return window.confirm(joined('\n\n', [title, description]));
}
