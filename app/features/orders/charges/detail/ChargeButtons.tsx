import type { Charge } from '@torvi/contracts';
import { Button, buttonClasses } from '@torvi/ui';
import { Link } from 'react-router';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { isClosedWithoutPayment } from '../../shared/chargeStatus.ts';
import type { ChargeActions } from '../../shared/charges/useChargeActions.tsx';

interface ChargeButtonsProps {
  charge: Charge;
  actions: ChargeActions;
}

export function ChargeButtons({ charge, actions }: ChargeButtonsProps) {
  const managesPayments = usePermission('payments.manage');
  const { copyText } = useCopyWithToast();
  const { id, status, method, pixCopyPaste, checkoutUrl, canRefund, orderId } = charge;
  const isPending = status === 'pending';

  return (
    <>
      <div className="flex flex-wrap gap-2 empty:hidden max-md:*:grow max-md:*:px-3">
        {canRefund && managesPayments && (
          <Button
            size="lg"
            variant={charge.alert ? 'danger-soft' : 'danger-ghost'}
            disabled={actions.isRefunding}
            onClick={() => actions.askRefund(charge)}
          >
            Reembolsar
          </Button>
        )}
        {isPending && pixCopyPaste && (
          <Button
            size="lg"
            variant="outline"
            onClick={() => copyText(pixCopyPaste, 'Pix copia e cola copiado.')}
          >
            Copiar Pix
          </Button>
        )}
        {isPending && checkoutUrl && method !== 'pix' && (
          <Button
            size="lg"
            variant="outline"
            onClick={() => copyText(checkoutUrl, 'Link de pagamento copiado.')}
          >
            Copiar link de pagamento
          </Button>
        )}
        {!isClosedWithoutPayment(status) && (
          <Button
            size="lg"
            variant="outline"
            loading={actions.refreshingId === id}
            onClick={() => actions.refresh(id)}
          >
            Atualizar status
          </Button>
        )}
      </div>
      <Link to={paths.order(orderId)} className={buttonClasses({ variant: 'soft', size: 'lg' })}>
        Ver pedido
      </Link>
    </>
  );
}
