import { isLent, type Order, type OrderStatus, whatsappLink } from '@torvi/contracts';
import { type ActionMenuItem, toast } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useSetOrderStatus } from '../api/orderActions.ts';
import type { ChargeActions } from '../shared/charges/useChargeActions.tsx';
import { isOnlinePaymentRequested } from '../shared/orderFacts.ts';
import { orderStatusMessage } from '../shared/orderMessages.ts';
import { statusActionLabels } from '../shared/statusActions.ts';
import { useStepFrozenWhileRunning } from '../shared/useStepFrozenWhileRunning.ts';
import { nextSteps, type Step } from './nextStep.ts';
import type { OrderSheet } from './OrderSheets.tsx';
import type { OrderPermissions } from './orderPermissions.ts';

/** Returns the main buttons and the menu of the order page, and a function that runs their actions. */
export function useOrderActions(
  order: Order,
  permissions: OrderPermissions,
  charges: ChargeActions,
  openSheet: (sheet: OrderSheet) => void,
) {
  const navigate = useNavigate();
  const { company } = useMe();
  const { copyText } = useCopyWithToast();
  const setStatus = useSetOrderStatus();
  const { step: steps, isHeld } = useStepFrozenWhileRunning(
    nextSteps(order, permissions),
    order.status,
    setStatus.isPending,
  );

  function advance(status: OrderStatus) {
    if (setStatus.isPending) return;
    const done = Object.hasOwn(statusActionLabels, status)
      ? statusActionLabels[status as keyof typeof statusActionLabels].done
      : 'Status atualizado.';
    setStatus.mutate({ order, status }, { onSuccess: () => toast.success(done) });
  }

  const copyLink = (message: string) => copyText(order.publicUrl, message);

  function act(step: Step) {
    switch (step.does) {
      case 'advance':
        return advance(step.to);
      case 'askProvider':
        return charges.refresh(step.charge.id);
      case 'receipt':
        return void navigate(paths.receipt(order.id));
      case 'message':
        return openLink(whatsappLink(order.customerPhone, orderStatusMessage(order, company)));
      case 'copyLink':
        return void copyLink('Link copiado. A cliente paga pela página do pedido.');
      case 'close':
        return openSheet('conditional');
      default:
        return openSheet(step.does);
    }
  }

  const finish = () => (permissions.due > 0 ? openSheet('complete') : advance('completed'));
  const cancelLabel = isLent(order)
    ? 'Cancelar condicional'
    : order.status === 'completed'
      ? 'Cancelar venda'
      : 'Cancelar pedido';

  const menu: ActionMenuItem[] = [
    {
      label: 'Confirmar sem esperar o pagamento',
      hidden: !(permissions.awaitsOnline && permissions.mayAdvance),
      onSelect: () => advance('confirmed'),
    },
    {
      label: 'Registrar pagamento',
      hidden: !permissions.mayPay,
      onSelect: () => openSheet('pay'),
    },
    {
      label: 'Concluir pedido',
      hidden: !permissions.mayFinishEarly || permissions.awaitsOnline,
      onSelect: finish,
    },
    {
      label: 'Vincular cliente',
      hidden: !permissions.mayLink,
      onSelect: () => openSheet('customer'),
    },
    {
      label: 'Trocar ou devolver itens',
      hidden: !permissions.mayReturn,
      onSelect: () => openSheet('return'),
    },
    { label: 'Recibo', onSelect: () => act({ does: 'receipt' }) },
    { label: 'Compartilhar', onSelect: () => openSheet('share') },
    {
      label: isOnlinePaymentRequested(order) ? 'Copiar link de pagamento' : 'Copiar link do pedido',
      onSelect: () => void copyLink('Link copiado.'),
    },
    'separator',
    {
      label: cancelLabel,
      tone: 'danger',
      hidden: !permissions.mayCancel,
      onSelect: () => openSheet('cancel'),
    },
  ];

  return {
    act,
    menu,
    steps,
    isBusy: (step: Step) =>
      (step.does === 'advance' && isHeld) ||
      (step.does === 'askProvider' && charges.refreshingId === step.charge.id),
  };
}
