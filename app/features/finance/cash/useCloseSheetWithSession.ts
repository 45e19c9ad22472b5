import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

interface OpenSheet {
  open: boolean;
  /** The drawer that the sheet is about was closed, perhaps by another device. */
  hasEnded: boolean;
  isSending: boolean;
  close: () => void;
}

/** What was typed for one drawer must not reach the next one: the sheet ends with its session. */
export function useCloseSheetWithSession({ open, hasEnded, isSending, close }: OpenSheet) {
  const mustLeave = open && hasEnded && !isSending;
  const leave = useEffectEvent(() => {
    toast.info('Este caixa já foi fechado', {
      description: 'O que você digitou não foi registrado. Confira em Caixas anteriores.',
    });
    close();
  });
  useEffect(() => {
    if (mustLeave) leave();
  }, [mustLeave]);
}
