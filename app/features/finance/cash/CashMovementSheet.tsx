import {
  type CashMovementType,
  type CashSession,
  cashMovementTypeLabels,
  maxReasonLength,
  supplierPaymentReason,
} from '@torvi/contracts';
import { Chip, FormSheet, InputField, MoneyField, remountOnOpen, toast } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { useCashMutations } from '../api/cash.ts';
import { useCloseSheetWithSession } from './useCloseSheetWithSession.ts';

const texts = {
  withdrawal: {
    description: 'Retire dinheiro da gaveta (ex.: levar ao banco).',
    submit: 'Registrar sangria',
    done: 'Sangria registrada',
    reasons: [
      'Depósito no banco',
      supplierPaymentReason,
      'Retirada do dono',
      'Excesso de dinheiro',
    ],
  },
  deposit: {
    description: 'Coloque dinheiro na gaveta (ex.: mais troco).',
    submit: 'Registrar suprimento',
    done: 'Suprimento registrado',
    reasons: ['Troco adicional', 'Reforço de caixa'],
  },
} as const;

interface CashMovementSheetProps {
  open: boolean;
  type: CashMovementType;
  session: CashSession;
  hasEnded: boolean;
  onClose: () => void;
}

/** Records cash taken out of the drawer (*sangria*) or put into it (*suprimento*). */
export const CashMovementSheet = remountOnOpen(
  ({ open, type, session, hasEnded, onClose }: CashMovementSheetProps) => {
    const money = useMoney();
    const { movement } = useCashMutations();
    const [amountCents, setAmountCents] = useState<number | null>(null);
    const [reason, setReason] = useState('');
    const text = texts[type];
    const { expectedCashCents } = session.totals;
    const isOut = type === 'withdrawal';

    useCloseSheetWithSession({ open, hasEnded, isSending: movement.isPending, close: onClose });

    function send() {
      if (!amountCents) return;
      movement.mutate(
        { sessionId: session.id, type, amountCents, reason: reason.trim() || null },
        {
          onSuccess() {
            toast.success(text.done, { description: money(amountCents) });
            onClose();
          },
        },
      );
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onClose}
        title={cashMovementTypeLabels[type]}
        description={text.description}
        cancelLabel="Cancelar"
        submitLabel={text.submit}
        canSubmit={Boolean(amountCents)}
        isSending={movement.isPending}
        onSubmit={send}
      >
        <div className="grid grid-cols-1 gap-1.5">
          <MoneyField
            required
            label="Valor"
            hint={isOut && `Dinheiro esperado na gaveta: ${money(expectedCashCents)}`}
            autoFocus
            inputSize="xl"
            value={amountCents}
            onChange={setAmountCents}
          />
          {isOut && (amountCents ?? 0) > expectedCashCents && (
            <p role="status" className="text-caption font-medium text-warning">
              O valor é maior do que o dinheiro esperado na gaveta.
            </p>
          )}
        </div>
        <div className="grid grid-cols-1 gap-2.5">
          <InputField
            label="Motivo"
            maxLength={maxReasonLength}
            placeholder="Opcional"
            autoComplete="off"
            value={reason}
            onChange={(event) => setReason(event.target.value)}
          />
          {/* biome-ignore lint/a11y/useSemanticElements: a fieldset has no room for chips that wrap */}
          <div role="group" aria-label="Sugestões de motivo" className="flex flex-wrap gap-2">
            {text.reasons.map((suggestion) => (
              <Chip
                key={suggestion}
                selected={suggestion === reason}
                onClick={() => setReason(suggestion)}
              >
                {suggestion}
              </Chip>
            ))}
          </div>
        </div>
      </FormSheet>
    );
  },
);
