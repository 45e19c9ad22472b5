import type { Order } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import { useSetRefundMethod } from '../../api/orderActions.ts';

/**
 * Returns a function that shows a success message. Its first text is the title. If the change caused a cash refund, the
 * message has a button that changes the refund to Pix.
 */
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
