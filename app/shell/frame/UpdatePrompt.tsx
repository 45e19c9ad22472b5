import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { type Activate, onUpdateWaiting } from '../serviceWorker/register.ts';

/** Version offered last. After the user has closed the offer, only a newer version is offered. */
let offered: Activate | undefined;

/** Offers a new version of the app, which is activated only when the user agrees. */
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
