import { formatOrderNumber, formatPhone, type Order, whatsappLink } from '@torvi/contracts';
import { ListGroup, ListItem, Sheet } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { canShareNatively, shareNatively } from '#core/browser/shareNatively.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import LinkSimple from '~icons/ph/link-simple';
import Receipt from '~icons/ph/receipt';
import ShareNetwork from '~icons/ph/share-network';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { orderKindLabel } from '../shared/orderFacts.ts';
import { orderSummaryText } from '../shared/orderMessages.ts';

interface ShareSheetProps {
  order: Order;
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Offers ways to share an order: as a message, a link or a receipt. */
export function ShareSheet({ order, open, onOpenChange }: ShareSheetProps) {
  const navigate = useNavigate();
  const { company } = useMe();
  const { copyText } = useCopyWithToast();
  const { publicUrl, customerPhone, customerName } = order;
  const kind = orderKindLabel(order);
  const number = formatOrderNumber(order.number);
  const text = orderSummaryText(order, company);

  /** Returns a click handler that runs `act` and closes the sheet without waiting for the result. */
  const andClose = (act: () => unknown) => () => {
    void act();
    onOpenChange(false);
  };

  async function copy() {
    await copyText(publicUrl, 'Link copiado!', 'Não foi possível copiar o link.');
    onOpenChange(false);
  }

  return (
    <Sheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={`Compartilhar ${kind.toLowerCase()} ${number}`}
    >
      <ListGroup inset>
        <ListItem
          leading={<WhatsappLogo />}
          title={
            customerPhone ? `Enviar para ${customerName ?? 'a cliente'}` : 'Enviar pelo WhatsApp'
          }
          subtitle={customerPhone ? formatPhone(customerPhone) : 'Resumo com o link do pedido'}
          onClick={andClose(() => openLink(whatsappLink(customerPhone, text)))}
        />
        <ListItem
          leading={<LinkSimple />}
          title="Copiar link"
          subtitle="Página do pedido para a cliente acompanhar"
          chevron={false}
          onClick={copy}
        />
        <ListItem
          leading={<Receipt />}
          title="Recibo"
          subtitle="Imprimir ou salvar em PDF"
          onClick={andClose(() => navigate(paths.receipt(order.id)))}
        />
        {canShareNatively() && (
          <ListItem
            leading={<ShareNetwork />}
            title="Mais opções"
            subtitle="Instagram, e-mail, outros apps"
            chevron={false}
            onClick={andClose(() =>
              shareNatively({ title: `${kind} ${number}`, text, url: publicUrl }),
            )}
          />
        )}
      </ListGroup>
    </Sheet>
  );
}
