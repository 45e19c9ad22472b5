import { isLent, type Order, whatsappLink } from '@torvi/contracts';
import { Button, buttonClasses } from '@torvi/ui';
import { Link } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderSummaryText } from '#features/orders/shared/orderMessages.ts';
import LinkIcon from '~icons/ph/link';
import Printer from '~icons/ph/printer';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { saleReceiptText } from '../checkout/saleReceiptText.ts';

export function ReceiptActions({ order }: { order: Order }) {
  const { company } = useMe();
  const { copyText } = useCopyWithToast();
  const what = isLent(order) ? 'condicional' : 'recibo';
  // Only completed sales get a receipt. Other orders get a summary.
  const text = (order.status === 'completed' ? saleReceiptText : orderSummaryText)(order, company);
  const copyAddress = () =>
    copyText(
      order.publicUrl,
      what === 'recibo' ? 'Link do recibo copiado.' : 'Link da condicional copiado.',
      'Não foi possível copiar. Tente novamente.',
    );

  return (
    <div className="grid grid-cols-2 gap-2">
      <Button
        variant="soft"
        size="lg"
        className="col-span-2"
        leftIcon={<WhatsappLogo />}
        onClick={() => openLink(whatsappLink(order.customerPhone, text))}
      >
        Enviar {what} pelo WhatsApp
      </Button>
      <Link to={paths.receipt(order.id)} className={buttonClasses({ variant: 'outline' })}>
        <Printer aria-hidden="true" />
        Imprimir
      </Link>
      <Button variant="outline" leftIcon={<LinkIcon />} onClick={copyAddress}>
        Copiar link
      </Button>
    </div>
  );
}
