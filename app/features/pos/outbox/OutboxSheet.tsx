import { useQueryClient } from '@tanstack/react-query';
import { countLabel } from '@torvi/contracts';
import { Button, EmptyState, ListGroup, Sheet, toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import Check from '~icons/ph/check-circle';
import { OutboxSaleRow } from './OutboxSaleRow.tsx';
import { usePosOfflineStatus } from './offlineStatus.ts';
import { showSentToast, syncOutbox } from './syncOutbox.ts';

interface OutboxSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Lists the sales that haven't been sent yet, with a button to send them now. */
export function OutboxSheet({ open, onOpenChange }: OutboxSheetProps) {
  const { pending } = usePosOfflineStatus();
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Vendas na fila"
      description="Feitas sem internet. São enviadas sozinhas quando a conexão volta."
      footer={pending.length > 0 && <SendButton />}
    >
      {pending.length === 0 ? (
        <EmptyState
          compact
          icon={<Check aria-hidden="true" />}
          title="Tudo enviado"
          description="Nenhuma venda aguardando internet neste aparelho."
        />
      ) : (
        <ListGroup inset>
          {pending.map((sale) => (
            <OutboxSaleRow key={sale.clientRequestId} sale={sale} />
          ))}
        </ListGroup>
      )}
    </Sheet>
  );
}

function SendButton() {
  const cache = useQueryClient();
  const { online, syncing } = usePosOfflineStatus();
  const [sending, setSending] = useState(false);

  async function send() {
    const outcome = await syncOutbox();
    const { sent, failed } = outcome;
    if (sent > 0) {
      showSentToast(`${countLabel(sent, 'venda enviada', 'vendas enviadas')}.`, outcome);
      refreshAfterWrite(cache, changedBy.sale);
    }
    if (failed > 0) {
      const refused = countLabel(failed, 'venda não foi aceita', 'vendas não foram aceitas');
      toast.error(`${refused}. Veja o motivo na lista.`);
    }
    if (sent + failed === 0) {
      toast('Nada enviado agora. Confira a conexão e tente de novo.');
    }
  }

  async function press() {
    setSending(true);
    await send().catch((fault) => toast.error(errorMessage(fault)));
    setSending(false);
  }

  return (
    <Button block loading={sending || syncing} disabled={!online} onClick={press}>
      {online ? 'Enviar agora' : 'Aguardando internet'}
    </Button>
  );
}
