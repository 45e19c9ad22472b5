/*
 * Asks for confirmation and an optional reason before a charge is refunded. The sheet sends
 * nothing itself: it hands the reason to `onConfirm`, and the parent does the refund and controls
 * `open` and `isSending`.
 */
import { type Charge, formatMoney, maxReasonLength } from '@torvi/contracts';
import { FormSheet, Notice, remountOnOpen, TextareaField } from '@torvi/ui';
import { useState } from 'react';

export type Refundable = Pick<
  Charge,
  'id' | 'amountCents' | 'refundableCents' | 'providerLabel' | 'order'
>;

interface RefundChargeSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  charge: Refundable | undefined;
  isSending: boolean;
  /**
   * Receives the text as typed, which is an empty string if no reason was given.
   */
  onConfirm: (reason: string) => void;
}

export const RefundChargeSheet = remountOnOpen(
  ({ charge, onConfirm, ...sheet }: RefundChargeSheetProps) => {
    const [reason, setReason] = useState('');
    // Stays below `useState`, since hooks must run on every render, with or without a charge.
    if (!charge) return null;
    // Only null or undefined falls back to the full amount. With 30_00 of 100_00 still refundable,
    // the title asks about R$ 30,00.
    const amount = formatMoney(charge.refundableCents ?? charge.amountCents);
    return (
      <FormSheet
        {...sheet}
        size="sm"
        title={`Reembolsar ${amount}?`}
        description={`O valor volta para a cliente pelo ${charge.providerLabel}, na mesma forma em que ela pagou.`}
        cancelLabel="Voltar"
        submitLabel={`Reembolsar ${amount}`}
        submitVariant="danger"
        onSubmit={() => onConfirm(reason)}
      >
        <TextareaField
          label="Motivo (opcional)"
          hint="Fica no histórico do pedido e no registro de atividades."
          rows={3}
          maxLength={maxReasonLength}
          placeholder="Ex.: produto sem estoque, cliente desistiu"
          value={reason}
          onChange={({ target }) => setReason(target.value)}
        />
        <Notice tone="warning">
          {charge.order?.status !== 'canceled' &&
            'O pedido não é cancelado sozinho. Se for o caso, cancele o pedido depois do reembolso. '}
          Por segurança, pode ser preciso confirmar sua senha.
        </Notice>
      </FormSheet>
    );
  },
);
