import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

interface OpenSheet {
  open: boolean;
  /** True: the cash session of this sheet was closed, perhaps on another device. */
  hasEnded: boolean;
  isSending: boolean;
  close: () => void;
}

/** Closes a sheet when its cash session ends, so that the typed values aren't booked in the next session. */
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
