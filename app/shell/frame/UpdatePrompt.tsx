import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { onUpdateWaiting } from '../serviceWorker/register.ts';

/** Offers a new version of the app; it takes over only when the user says so. */
export function UpdatePrompt() {
  useEffect(
    () =>
      onUpdateWaiting((activate) =>
        toast('Nova versão disponível', {
          id: 'update',
          description: 'Atualize para receber as melhorias.',
          duration: Number.POSITIVE_INFINITY,
          action: { label: 'Atualizar', onClick: activate },
        }),
      ),
    [],
  );
  return null;
}
