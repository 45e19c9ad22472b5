import type { Order } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';

/**
 * Says what became of an order, the most important first. Where money went back, it leads to the entry of that: only
 * there it can still become a Pix.
 */
export function useRefundToast(before: Order) {
  const navigate = useNavigate();
  const canManage = usePermission('finance.manage');
  return ({ refundEntryId }: Order, texts: readonly (string | false)[]) => {
    const [title = '', ...more] = texts.filter((text) => text !== false);
    const entry = withQuery(paths.entries, { lancamento: refundEntryId });
    const isNew = refundEntryId !== before.refundEntryId;
    toast.success(title, {
      description: more.join(' '),
      action:
        canManage && isNew
          ? { label: 'Foi por Pix?', onClick: () => void navigate(entry) }
          : undefined,
    });
  };
}
