import { formatOrderNumber } from '@torvi/contracts';
import { IconButton, toast } from '@torvi/ui';
import { useEffect } from 'react';
import { Link } from 'react-router';
import { ApiError } from '#core/api/errors.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useOrder } from '#features/orders/api/orders.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import Warning from '~icons/ph/warning-fill';
import X from '~icons/ph/x-bold';
import { type FollowUp, followUpPath, followUpTitle, isNeeded, leftOf } from './followUp.ts';
import { dropFollowUp, keepFollowUp, useFollowUpStore } from './useFollowUpStore.ts';

/** Stand above the products until they are done, each with the way to its order. */
export function FollowUpRows() {
  const { company } = useMe();
  const followUps = useFollowUpStore((store) => store.followUps);
  return followUps
    .filter(({ companyId }) => companyId === company.id)
    .map((followUp) => <FollowUpRow key={followUp.orderId} followUp={followUp} />);
}

function FollowUpRow({ followUp }: { followUp: FollowUp }) {
  const { orderId, number } = followUp;
  const { data: order, error } = useOrder(orderId);
  const mayReturn = usePermission('sales.cancel');
  const left = order ? leftOf(followUp, order) : followUp;
  const isOver = !isNeeded(left);
  useEffect(() => {
    if (isOver) dropFollowUp(orderId);
  }, [isOver, orderId]);

  // It is for the colleague who sold it on the same device.
  if (error instanceof ApiError && error.status === 403) return null;

  const isOnlyReturn = left.unnotedCents === 0 && !left.toComplete;

  function close() {
    dropFollowUp(orderId);
    toast('Aviso fechado', {
      description: `${followUpTitle(left)} · ${formatOrderNumber(number)}`,
      duration: 10_000,
      action: { label: 'Desfazer', onClick: () => keepFollowUp(followUp) },
    });
  }

  return (
    <div role="status" className="flex items-center bg-warning-soft text-label text-warning">
      <Link
        to={followUpPath(left, order)}
        className="flex min-h-11 min-w-0 grow items-center gap-2 py-1.5 pl-3 -outline-offset-2"
      >
        <Warning aria-hidden="true" className="size-4.5 shrink-0" />
        <span className="line-clamp-3 grow">
          <b className="font-semibold">{followUpTitle(left)}</b> ·{' '}
          {isOnlyReturn && !mayReturn ? 'peça a quem pode cancelar vendas:' : 'abrir'}{' '}
          {formatOrderNumber(number)}
        </span>
        <CaretRight aria-hidden="true" className="size-4 shrink-0" />
      </Link>
      <IconButton aria-label="Fechar aviso" onClick={close} className="text-warning">
        <X />
      </IconButton>
    </div>
  );
}
