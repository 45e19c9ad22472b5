/*
 * Picks the one step a board order offers to this user. Conditionals are settled first, then the
 * checks run from freight to online payment to money due, and the first match wins.
 */
import { nextOrderStatus, type OrderListItem, type OrderStatus } from '@torvi/contracts';
import { paths } from '#core/navigation/paths.ts';
import { amountDue, awaitsOnlinePayment, needsFreightBefore } from '../shared/orderFacts.ts';
import { statusActionLabels } from '../shared/statusActions.ts';

/**
 * Next step of an order on the board: either a new status, or a link to the order's page, where more input is needed.
 */
type NextAction =
  | { label: string; advanceTo: OrderStatus }
  | { label: string; short?: string; opens: string; isQuiet?: boolean };

export function nextAction(
  order: OrderListItem,
  { canManage, canSell }: { canManage: boolean; canSell: boolean },
): NextAction | undefined {
  const { id, isConditional, status, deliveryType } = order;
  const path = paths.order(id);
  if (isConditional) {
    return status === 'open' && canSell
      ? { label: 'Fechar condicional', opens: `${path}?acao=fechar` }
      : undefined;
  }

  const next = nextOrderStatus(status, deliveryType);
  // No button appears at the end of the flow or without the manage permission.
  if (!next || next === 'open' || next === 'canceled' || !canManage) return undefined;
  // The check looks at the coming status, so a parcel with open freight can still move from
  // confirmed to preparation, but not on to shipped.
  if (needsFreightBefore(order, next)) {
    return { label: 'Informar frete', opens: `${path}?acao=frete` };
  }
  if (awaitsOnlinePayment(order)) {
    return { label: 'Ver pagamento', opens: path, isQuiet: true };
  }
  // Money due only matters at the final step.
  if (next === 'completed' && amountDue(order) > 0) {
    return { label: 'Receber e concluir', short: 'Receber', opens: `${path}?acao=receber` };
  }
  return { label: statusActionLabels[next].short, advanceTo: next };
}
