import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { type Activate, onUpdateWaiting } from '../serviceWorker/register.ts';

/** Version whose offer the user has closed. Only a newer one is offered then. */
let refused: Activate | undefined;

/**
 * Offers a new version of the app, which is activated only when the user agrees. The offer is visible only while the
 * app's frame is, so that it doesn't cover the payment.
 */
export function UpdatePrompt() {
  useEffect(() => {
    let isFramed = true;
    const stopListening = onUpdateWaiting((activate) => {
      if (activate === refused) return;
      toast('Nova versão disponível', {
        id: 'update',
        description: 'Atualize para receber as melhorias.',
        duration: Number.POSITIVE_INFINITY,
        action: { label: 'Atualizar', onClick: activate },
        onClose() {
          if (isFramed) refused = activate;
        },
      });
    });
    return () => {
      isFramed = false;
      stopListening();
      toast.dismiss('update');
    };
  }, []);
  return null;
}
