/*
 * Chains the confirmation dialog, the delete request and the success toast, so that a screen
 * supplies just the coupon and an optional follow-up.
 */
import type { Coupon } from '@torvi/contracts';
import { toast, useConfirm } from '@torvi/ui';
import { useDeleteCoupon } from '../../api/coupons.ts';

/** Returns a function that deletes a coupon after the user has confirmed it. */
export function useCouponDeletion() {
  const confirm = useConfirm();
  const { mutate, isPending } = useDeleteCoupon();

  async function askAndDelete({ id, code }: Pick<Coupon, 'id' | 'code'>, onDeleted?: () => void) {
    const isSure = await confirm({
      title: `Excluir o cupom ${code}?`,
      description:
        'Ele deixa de funcionar na hora. Os pedidos que já usaram o cupom continuam com o desconto registrado.',
      confirmLabel: 'Excluir cupom',
      tone: 'danger',
    });
    if (!isSure) return;
    // The toast and `onDeleted` wait for the request to succeed. Calling them right after `mutate`
    // would report a deletion that may still fail.
    mutate(id, {
      onSuccess() {
        toast.success(`Cupom ${code} excluído`);
        onDeleted?.();
      },
    });
  }
  return { askAndDelete, isDeleting: isPending };
}
