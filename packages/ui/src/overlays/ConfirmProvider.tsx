import { joined } from '@torvi/contracts';
import { createContext, type ReactNode, useCallback, useContext, useRef, useState } from 'react';
import { type ConfirmRequest, ConfirmSheet } from './ConfirmSheet.tsx';
import { loadSheets } from './Sheet.tsx';

/**
 * Asks the user to confirm an action that can't be undone. Resolves to true if the user agrees. `settled`: promise that
 * can answer the question before the user does. The question then closes.
 */
type Confirm = (request: ConfirmRequest, settled?: Promise<boolean>) => Promise<boolean>;

const Context = createContext<Confirm | null>(null);

export function ConfirmProvider({ children }: { children: ReactNode }) {
  // An answered request is kept, so that the sheet still has its texts while it closes.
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

/** Asks in the browser's own dialog, for when the code of sheets can't be loaded. */
function askInBrowser({ title, description }: ConfirmRequest): boolean {
  return window.confirm(joined('\n\n', [title, description]));
}
