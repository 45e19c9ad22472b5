import type { Order } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import { useSetRefundMethod } from '../../api/orderActions.ts';

/** Says what became of an order, the most important first. Cash that went back can still become a Pix there. */
export function useRefundToast(before: Order) {
  const setMethod = useSetRefundMethod();
  const canManage = usePermission('finance.manage');
  return ({ refundEntryId: id }: Order, texts: readonly (string | false)[]) => {
    const [title = '', ...more] = texts.filter((text) => text !== false);
    const byPix = () => id && setMethod({ id, paymentMethod: 'pix' });
    const isNew = id !== before.refundEntryId;
    toast.success(title, {
      description: more.join(' '),
      action: canManage && isNew ? { label: 'Foi por Pix', onClick: byPix } : undefined,
    });
  };
}
