import type { Charge } from '@torvi/contracts';
import { formatMoney } from '@torvi/contracts';
import { Field, FormSheet, Textarea, toast } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { ReauthCanceled } from '#core/session/ReauthCanceled.ts';
import { useReauth } from '#core/session/useReauth.tsx';
import { useRefreshCharge, useRefundCharge } from '../../api/charges.ts';
import { chargeStatusMeta } from '../chargeStatus.ts';

type Refundable = Pick<Charge, 'id' | 'amountCents'>;

export interface ChargeActions {
  /** Asks the provider how the charge stands. */
  refresh: (chargeId: string) => void;
  refreshingId: string | undefined;
  askRefund: (charge: Refundable) => void;
  /** The sheets of both: place it once in the page. */
  element: ReactNode;
}

export function useChargeActions(): ChargeActions {
  const refresh = useRefreshCharge();
  const refund = useRefundCharge();
  const reauth = useReauth();
  const [isAsking, setAsking] = useState(false);
  const [asked, setAsked] = useState<Refundable & { reason: string }>();

  function send() {
    if (!asked) return;
    refund.mutate(
      { ...asked, confirmed: reauth.run },
      {
        onSuccess({ message }) {
          toast.success(message);
          setAsking(false);
        },
        onError: (failure) =>
          failure instanceof ReauthCanceled || toast.error(errorMessage(failure)),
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
      setAsked({ ...charge, reason: '' });
      setAsking(true);
    },
    element: (
      <>
        <FormSheet
          size="sm"
          open={isAsking}
          onOpenChange={setAsking}
          title={`Reembolsar ${formatMoney(asked?.amountCents ?? 0)}?`}
          description="O valor volta para quem pagou, pelo mesmo meio. O pedido continua como está."
          submitLabel="Reembolsar"
          submitVariant="danger"
          isSending={refund.isPending}
          onSubmit={send}
        >
          <Field label="Motivo (opcional)">
            {(control) => (
              <Textarea
                {...control}
                rows={2}
                maxLength={200}
                value={asked?.reason ?? ''}
                onChange={({ target }) => asked && setAsked({ ...asked, reason: target.value })}
              />
            )}
          </Field>
        </FormSheet>
        {reauth.element}
      </>
    ),
  };
}
