import {
  formatOrderNumber,
  type OrderListItem,
  type OrderStatus,
  whatsappLink,
} from '@torvi/contracts';
import { Button, buttonClasses, cx, IconButton, Tooltip } from '@torvi/ui';
import { Link } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowRight from '~icons/ph/arrow-right-bold';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { orderStatusMessage } from '../shared/orderMessages.ts';
import { useStepFrozenWhileRunning } from '../shared/useStepFrozenWhileRunning.ts';
import { nextAction } from './nextAction.ts';
import type { Activity } from './useOrderActivity.ts';

/** Props of the cards and table rows on the board. */
export interface BoardOrderProps {
  order: OrderListItem;
  now: number;
  canManage: boolean;
  canSell: boolean;
  onAdvance: (order: OrderListItem, next: OrderStatus) => void;
  advancing: boolean;
  activity: Activity | undefined;
}

export function WhatsappButton({ order }: { order: OrderListItem }) {
  const { company } = useMe();
  const { customerPhone, customerName } = order;
  if (!customerPhone) return null;
  const chat = () => openLink(whatsappLink(customerPhone, orderStatusMessage(order, company)));
  return (
    <Tooltip content="Chamar no WhatsApp">
      <IconButton aria-label={`Chamar ${customerName ?? 'cliente'} no WhatsApp`} onClick={chat}>
        <WhatsappLogo />
      </IconButton>
    </Tooltip>
  );
}

/**
 * Shows the next step of an order as a button or link. The button is highlighted if the order has just arrived or been
 * paid.
 */
export function NextActionButton({
  order,
  compact,
  advancing,
  activity,
  onAdvance,
  ...permissions
}: Omit<BoardOrderProps, 'now'> & { compact: boolean }) {
  const { step: action, isHeld } = useStepFrozenWhileRunning(
    nextAction(order, permissions),
    order.status,
    advancing,
  );
  if (!action) return null;
  const variant = activity ? 'primary' : 'soft';
  const size = compact ? 'md' : 'sm';
  const className = 'w-full px-2';
  const name = `${action.label} ${formatOrderNumber(order.number)}`;

  if ('advanceTo' in action) {
    return (
      <Button
        key={action.advanceTo}
        size={size}
        variant={variant}
        className={className}
        aria-label={name}
        rightIcon={<ArrowRight aria-hidden="true" />}
        loading={isHeld}
        onClick={() => onAdvance(order, action.advanceTo)}
      >
        {action.label}
      </Button>
    );
  }
  return (
    <Link
      to={action.opens}
      aria-label={name}
      className={cx(
        buttonClasses({ size, variant: action.isQuiet ? 'outline' : variant }),
        className,
        // The text is smaller for conditionals, because their label, "Fechar condicional", is the longest one.
        order.isConditional && 'text-label',
      )}
    >
      {(compact && action.short) || action.label}
    </Link>
  );
}
