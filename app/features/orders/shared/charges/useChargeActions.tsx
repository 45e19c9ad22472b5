import { toast } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { ReauthCanceled } from '#core/api/ReauthCanceled.ts';
import { useReauth } from '#core/session/useReauth.tsx';
import { useRefreshCharge, useRefundCharge } from '../../api/charges.ts';
import { chargeStatusMeta } from '../chargeStatus.ts';
import { type Refundable, RefundChargeSheet } from './RefundChargeSheet.tsx';

export interface ChargeActions {
  /** Asks the payment provider for the current status of a charge. */
  refresh: (chargeId: string) => void;
  refreshingId: string | undefined;
  askRefund: (charge: Refundable) => void;
  /** True while a refund is being sent. No other refund can be started then. */
  isRefunding: boolean;
  /** Sheets that the refund needs. The page must render them once. */
  element: ReactNode;
}

export function useChargeActions(): ChargeActions {
  const refresh = useRefreshCharge();
  const refund = useRefundCharge();
  const reauth = useReauth();
  const [isAsking, setAsking] = useState(false);
  const [asked, setAsked] = useState<Refundable>();

  function send(reason: string) {
    if (!asked) return;
    refund.mutate(
      { id: asked.id, reason, confirmed: reauth.run },
      {
        onSuccess({ message }) {
          toast.success(message);
          setAsking(false);
        },
        onError(failure) {
          // The refund may have succeeded despite the error. The sheet closes, so that the user sees the charge's
          // status.
          if (!(failure instanceof ReauthCanceled)) setAsking(false);
        },
      },
    );
  }

  return {
    refresh: (chargeId) =>
      refresh.mutate(chargeId, {
        onSuccess: ({ status }) =>
          toast.success(`Status consultado: ${chargeStatusMeta[status].label.toLowerCase()}.`),
      }),
    refreshingId: refresh.isPending ? refresh.variables : undefined,
    askRefund(charge) {
      setAsked(charge);
      setAsking(true);
    },
    isRefunding: refund.isPending,
    element: (
      <>
        <RefundChargeSheet
          open={isAsking}
          onOpenChange={setAsking}
          charge={asked}
          isSending={refund.isPending}
          onConfirm={send}
        />
        {reauth.element}
      </>
    ),
  };
}
