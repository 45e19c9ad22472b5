import { type CashSession, maxRemarkLength } from '@torvi/contracts';
import {
  Badge,
  Button,
  Card,
  Chip,
  cx,
  EmptyState,
  Form,
  IlloCashRegister,
  MoneyField,
  TextareaField,
} from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Lock from '~icons/ph/lock-simple-bold';
import LockOpen from '~icons/ph/lock-simple-open-bold';
import { useCashMutations } from '../api/cash.ts';
import { cashWhileClosedText } from './parts/differenceText.ts';

interface OpenCashFormProps {
  /** Session that was closed last. Undefined: there is none, or it couldn't be loaded. */
  lastSession: CashSession | undefined;
}

/** Asks for the cash in the drawer and opens a session. Members without the permission see a notice instead. */
export function OpenCashForm({ lastSession }: OpenCashFormProps) {
  if (usePermission('cash.operate')) return <OpeningForm lastSession={lastSession} />;
  return (
    <Card>
      <EmptyState
        compact
        illustration={<IlloCashRegister />}
        title="O caixa está fechado"
        description="Quem tem a permissão “Operar o caixa” pode abri-lo para começar o dia."
      />
    </Card>
  );
}

function OpeningForm({ lastSession }: OpenCashFormProps) {
  const money = useMoney();
  const lastCounted = lastSession?.countedCashCents ?? null;
  const movedCents = lastSession?.cashAfterClosingCents;
  const movedText = movedCents ? cashWhileClosedText(movedCents, money) : '';
  const { open } = useCashMutations();
  const [amountCents, setAmountCents] = useState<number | null>(null);
  const [notes, setNotes] = useState<string | null>(null);

  function send() {
    open.mutate({ openingAmountCents: amountCents ?? 0, notes: notes?.trim() || null });
  }

  return (
    <Card className="px-4 py-5 narrow:py-2 sm:px-5 sm:py-8">
      <Form
        onSubmit={send}
        isSending={open.isPending}
        className="mx-auto max-w-96 justify-items-center"
      >
        <IlloCashRegister
          className={cx('w-28 narrow:hidden sm:w-44', movedText && 'max-sm:hidden')}
        />
        <Badge>
          <Lock aria-hidden="true" />
          Caixa fechado
        </Badge>
        <div className="text-center">
          <h2 className="text-heading font-semibold text-balance">
            Abra o caixa para começar o dia
          </h2>
          <p className={cx('mt-1 text-balance text-ink-2', movedText && 'narrow:hidden')}>
            Informe o troco que está na gaveta. As vendas em dinheiro, sangrias e suprimentos serão
            somados até você fechar e conferir.
          </p>
        </div>
        <MoneyField
          className="w-full"
          label="Troco inicial (dinheiro na gaveta)"
          hint={
            movedText && (
              <span className="font-medium text-warning">
                {movedText} Informe o que está na gaveta agora.
              </span>
            )
          }
          inputSize="xl"
          value={amountCents}
          onChange={setAmountCents}
        />
        {Boolean(lastCounted) && (
          // Both have the same height, so that the buttons below don't move under the finger.
          <div role="status" className="grid min-h-13.5 place-items-center text-caption text-ink-3">
            {amountCents === lastCounted ? (
              !movedText &&
              'Entrou ou saiu dinheiro depois de fechar? Informe o que está na gaveta agora.'
            ) : (
              <Chip
                className="h-auto max-w-full py-1.5 whitespace-normal"
                onClick={() => setAmountCents(lastCounted)}
              >
                Usar {money(lastCounted ?? 0)} (contado no último fechamento)
              </Chip>
            )}
          </div>
        )}
        {notes === null ? (
          <Button variant="link" onClick={() => setNotes('')}>
            Adicionar observação
          </Button>
        ) : (
          <TextareaField
            className="w-full"
            label="Observação"
            autoFocus
            rows={2}
            maxLength={maxRemarkLength}
            placeholder="Opcional"
            value={notes}
            onChange={(event) => setNotes(event.target.value)}
          />
        )}
        <Button block type="submit" size="lg" leftIcon={<LockOpen />} loading={open.isPending}>
          Abrir caixa
        </Button>
      </Form>
    </Card>
  );
}
