import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { type Activate, onUpdateWaiting } from '../serviceWorker/register.ts';

/** Who closed the offer isn't asked again, until there is a newer version. */
let offered: Activate | undefined;

/** Offers a new version of the app; it takes over only when the user says so. */
export function UpdatePrompt() {
  useEffect(
    () =>
      onUpdateWaiting((activate) => {
        if (activate === offered) return;
        offered = activate;
        toast('Nova versão disponível', {
          id: 'update',
          description: 'Atualize para receber as melhorias.',
          duration: Number.POSITIVE_INFINITY,
          action: { label: 'Atualizar', onClick: activate },
        });
      }),
    [],
  );
  return null;
}
