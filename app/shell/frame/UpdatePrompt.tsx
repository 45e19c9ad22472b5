import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { type Activate, onUpdateWaiting } from '../serviceWorker/register.ts';

/** Version offered last. After the user has closed the offer, only a newer version is offered. */
let offered: Activate | undefined;

/**
 * Offers a new version of the app, which is activated only when the user agrees. The offer is visible only while the
 * app's frame is, so that it doesn't cover the payment.
 */
export function UpdatePrompt() {
  useEffect(() => {
    const root = document.documentElement;
    root.toggleAttribute('data-framed', true);
    const stopListening = onUpdateWaiting((activate) => {
      if (activate === offered) return;
      offered = activate;
      toast('Nova versão disponível', {
        id: 'update',
        description: 'Atualize para receber as melhorias.',
        duration: Number.POSITIVE_INFINITY,
        action: { label: 'Atualizar', onClick: activate },
        className: 'not-in-data-framed:hidden',
      });
    });
    return () => {
      root.toggleAttribute('data-framed', false);
      stopListening();
    };
  }, []);
  return null;
}
