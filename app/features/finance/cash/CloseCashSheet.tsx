import { type CashSession, maxCommentLength } from '@torvi/contracts';
import {
  cx,
  FormSheet,
  MoneyField,
  remountOnOpen,
  Spoken,
  TextareaField,
  toast,
  typingPauseMs,
} from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useMoney } from '#core/money/useMoney.ts';
import Check from '~icons/ph/check-bold';
import { useCashMutations } from '../api/cash.ts';
import { differenceClass, differenceText } from './parts/differenceText.ts';
import { useCloseSheetWithSession } from './useCloseSheetWithSession.ts';

interface CloseCashSheetProps {
  open: boolean;
  session: CashSession;
  hasEnded: boolean;
  onClose: () => void;
  onClosed: (session: CashSession) => void;
}

/** Closes the cash session after the cash in the drawer was counted, and shows the difference. */
export const CloseCashSheet = remountOnOpen(
  ({ open, session, hasEnded, onClose, onClosed }: CloseCashSheetProps) => {
    const money = useMoney();
    const { close } = useCashMutations();
    const [countedCents, setCountedCents] = useState<number | null>(null);
    const [notes, setNotes] = useState('');
    const { expectedCashCents } = session.totals;
    const expectedAtInputCents = useSeenValues(expectedCashCents, countedCents);
    const difference = countedCents === null ? null : countedCents - expectedCashCents;
    useCloseSheetWithSession({ open, hasEnded, isSending: close.isPending, close: onClose });

    function send() {
      if (countedCents === null) return;
      close.mutate(
        {
          sessionId: session.id,
          countedCashCents: countedCents,
          notes: notes.trim() || null,
          expectedCashCents: expectedAtInputCents,
        },
        {
          onSuccess: (closed) => {
            toast.success('Caixa fechado', {
              description: closed.differenceCents
                ? differenceText(closed.differenceCents, money)
                : 'Tudo conferido.',
            });
            onClosed(closed);
          },
        },
      );
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onClose}
        modalLocked={countedCents !== null}
        title="Fechar caixa"
        description="Conte as notas e moedas da gaveta e informe o total."
        cancelLabel="Cancelar"
        submitLabel="Fechar caixa"
        submitVariant="dark"
        canSubmit={countedCents !== null}
        isSending={close.isPending}
        onSubmit={send}
      >
        <MoneyField
          required
          label="Dinheiro contado na gaveta"
          autoFocus
          inputSize="xl"
          value={countedCents}
          onChange={setCountedCents}
        />
        {/* Screen readers announce this text after a pause, so that they can first read out the typed amount. */}
        <Spoken pauseMs={typingPauseMs + 100}>
          {difference === null
            ? `Esperado na gaveta: ${money(expectedCashCents)}`
            : differenceText(difference, money)}
        </Spoken>
        <dl
          data-theme="dark"
          className="grid grid-cols-1 gap-1.5 rounded-2xl bg-dark-in-card px-4 py-3.5 text-label text-ink"
        >
          <Line label="Esperado na gaveta">{money(expectedCashCents)}</Line>
          <Line label="Contado">{countedCents === null ? 'a informar' : money(countedCents)}</Line>
          <Line label="Diferença" className="mt-1 border-t border-dark-line pt-2.5">
            {difference === null ? (
              // Same line height as the amount that replaces this text, so that nothing moves.
              <span className="text-label/6.5">Informe o valor contado</span>
            ) : (
              <span
                className={cx(
                  'font-figures text-figure-lg narrow:text-body',
                  differenceClass(difference),
                )}
              >
                {difference === 0 && <Check aria-hidden="true" className="mr-1 inline size-4.5" />}
                {differenceText(difference, money)}
              </span>
            )}
          </Line>
        </dl>
        <TextareaField
          label="Observação"
          hint={Boolean(difference) && 'Se souber, explique o motivo da diferença.'}
          rows={2}
          maxLength={maxCommentLength}
          placeholder="Opcional"
          value={notes}
          onChange={(event) => setNotes(event.target.value)}
        />
      </FormSheet>
    );
  },
);

interface LineProps {
  label: string;
  className?: string;
  children: ReactNode;
}

const Line = ({ label, className, children }: LineProps) => (
  <div className={cx('flex items-baseline justify-between gap-3', className)}>
    <dt className="text-ink-2">{label}</dt>
    <dd className="text-right font-semibold tabular-nums">{children}</dd>
  </div>
);
