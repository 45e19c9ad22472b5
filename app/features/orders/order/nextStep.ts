/*
 * Picks the main buttons of the order page from the order and its computed permissions. The cases
 * are tried in order and the first match returns: closing a lent order, waiting for online
 * payment, advancing the status, taking a payment, and sharing a finished order. Their order
 * therefore decides which action wins when several are allowed. The result describes actions as
 * data and doesn't perform them.
 */
import type { Charge, Order, OrderStatus } from '@torvi/contracts';
import { needsFreightBefore } from '../shared/orderFacts.ts';
import { statusActionLabels } from '../shared/statusActions.ts';
import type { OrderPermissions } from './orderPermissions.ts';

/** Action of a main button on the order page. */
export type Step =
  | {
      does: 'close' | 'pay' | 'complete' | 'freight' | 'share' | 'receipt' | 'message' | 'copyLink';
    }
  | { does: 'askProvider'; charge: Charge }
  | { does: 'advance'; to: OrderStatus };

export interface StepButton {
  label: string;
  step: Step;
}

/** Main buttons of the order page: the next step, and beside it a less important action. */
interface NextSteps {
  primary?: StepButton;
  secondary?: StepButton;
}

const latestPendingCharge = ({ charges }: Pick<Order, 'charges'>) =>
  charges.findLast(({ status }) => status === 'pending');

export function nextSteps(order: Order, permissions: OrderPermissions): NextSteps {
  const { next, due } = permissions;
  if (permissions.mayClose) {
    return { primary: { label: 'Fechar condicional', step: { does: 'close' } } };
  }

  // Freight is checked against the status that comes next. While it blocks that status, the online
  // payment branch is skipped too, so no payment link is offered for an amount that may still
  // change.
  const needsFreight = next !== null && needsFreightBefore(order, next);
  if (permissions.awaitsOnline && permissions.mayAdvance && !needsFreight) {
    const charge = permissions.mayAskProvider && latestPendingCharge(order);
    return {
      primary: charge
        ? { label: 'Atualizar pagamento', step: { does: 'askProvider', charge } }
        : { label: 'Copiar link de pagamento', step: { does: 'copyLink' } },
      ...(order.customerPhone && {
        secondary: { label: 'Chamar no WhatsApp', step: { does: 'message' } },
      }),
    };
  }

  if (permissions.mayAdvance && next && next !== 'open' && next !== 'canceled') {
    // With 5000 cents due, completion also takes the money. With 0 due, the plain advance button
    // below is used.
    if (next === 'completed' && due > 0 && !needsFreight) {
      return { primary: { label: 'Receber e concluir', step: { does: 'complete' } } };
    }
    return {
      primary: needsFreight
        ? { label: 'Informar frete', step: { does: 'freight' } }
        : { label: statusActionLabels[next].label, step: { does: 'advance', to: next } },
      ...(permissions.mayPay && { secondary: { label: 'Receber', step: { does: 'pay' } } }),
    };
  }

  if (permissions.mayPay)
    return { primary: { label: 'Registrar pagamento', step: { does: 'pay' } } };
  if (order.status === 'completed' || order.status === 'canceled') {
    return {
      primary: { label: 'Compartilhar', step: { does: 'share' } },
      secondary: { label: 'Recibo', step: { does: 'receipt' } },
    };
  }
  return {};
}
