import { formatOrderNumber, maxRemarkLength } from '@torvi/contracts';
import {
  Chip,
  Field,
  FormSheet,
  Input,
  Notice,
  OptionCards,
  Spoken,
  SwitchRow,
  toast,
} from '@torvi/ui';
import { useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useCancelOrder } from '../../api/orderActions.ts';
import { useOrder } from '../../api/orders.ts';
import { orderKindLabel } from '../../shared/orderFacts.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { openItems } from '../returns/returned.ts';
import { UncountedNotice } from '../returns/UncountedNotice.tsx';
import { type CancellationRefund, moneyQuestionOf } from './moneyQuestion.ts';

const outOfStock = 'Sem estoque';

/** Reasons for canceling an order whose pieces never left the store. */
const mistakes = ['Pedido duplicado', 'Erro no lançamento'];

const reasonPresets = ['Cliente desistiu', outOfStock, ...mistakes, 'Não pagou'];

export function CancelOrderSheet({ order, open, onOpenChange }: OrderSheetProps) {
  // The user decides as soon as the sheet asks. But the page may have opened with a cached order, so the sheet loads it
  // again first.
  const { data: current = order, isFetchedAfterMount } = useOrder(order.id);
  const [reason, setReason] = useState('');
  const [restock, setRestock] = useState(true);
  const [money, setMoney] = useState<CancellationRefund>('refund');
  const orderAtInput = useSeenValues(
    current,
    isFetchedAfterMount ? [reason, restock, money] : null,
  );
  const cancel = useCancelOrder();

  const question = moneyQuestionOf(order);
  const kind = orderKindLabel(order);
  const name = `${kind.toLowerCase()} ${formatOrderNumber(order.number)}`;
  // These texts take no extra room when they appear, so that nothing moves under the finger.
  const reasonNote =
    order.customerPhone && 'A cliente só vê o motivo se você avisar pelo WhatsApp.';
  const isTyped = reason.trim() !== '' && !reasonPresets.includes(reason);
  const missingNote = reason === outOfStock && 'A peça que faltou também volta: corrija o saldo.';
  // If the pieces never left, the count has already added them to the stock again.
  const countedNote =
    order.isCounted &&
    mistakes.includes(reason) &&
    'Já houve contagem depois da venda: confira o saldo.';
  const stockNote = restock && (missingNote || countedNote);

  function finish() {
    const done = kind === 'Pedido' ? 'cancelado' : 'cancelada';
    toast.success(`${kind} ${formatOrderNumber(order.number)} ${done}.`);
    onOpenChange(false);
  }

  function send() {
    cancel.mutate(
      {
        order: orderAtInput,
        reason: reason.trim() || null,
        restock,
        refundPayments: money === 'refund',
        keepAsCredit: money === 'credit',
      },
      { onSuccess: finish },
    );
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={`Cancelar ${name}?`}
      description={
        order.status === 'completed'
          ? 'A venda sai do faturamento. Esta ação não pode ser desfeita.'
          : 'Esta ação não pode ser desfeita.'
      }
      submitLabel={`Cancelar ${kind.toLowerCase()}`}
      submitVariant="danger"
      canSubmit={order.status !== 'canceled'}
      isSending={cancel.isPending}
      onSubmit={send}
      cancelLabel="Voltar"
    >
      {question && (
        <section className="grid grid-cols-1 gap-2">
          <h3 className="font-semibold">{question.title}</h3>
          <OptionCards
            aria-label={question.title}
            columns={1}
            value={money}
            onChange={setMoney}
            options={question.options}
          />
        </section>
      )}
      <SwitchRow
        title="Devolver os itens ao estoque"
        description={stockNote || 'As peças voltam a ficar disponíveis para venda.'}
        checked={restock}
        onCheckedChange={setRestock}
      />
      {restock && order.status === 'shipped' && (
        <Notice tone="warning">
          O pedido já saiu da loja. Cancele quando as peças voltarem, ou outra cliente compra o que
          não está aí.
        </Notice>
      )}
      {restock && <UncountedNotice items={openItems(order)} />}
      <Spoken>{stockNote || (isTyped && reasonNote)}</Spoken>
      <Field
        label="Motivo (opcional)"
        hint={reasonNote && <span className={isTyped ? '' : 'invisible'}>{reasonNote}</span>}
      >
        {(control) => (
          <>
            <div className="flex flex-wrap gap-2 pb-1">
              {reasonPresets.map((preset) => (
                <Chip
                  key={preset}
                  // A check mark would move the next chips to another row.
                  hasCheckMark={false}
                  selected={preset === reason}
                  onClick={() => setReason(preset)}
                >
                  {preset}
                </Chip>
              ))}
            </div>
            <Input
              {...control}
              maxLength={maxRemarkLength}
              placeholder="Ex.: cliente desistiu da compra"
              value={reason}
              onChange={(event) => setReason(event.target.value)}
            />
          </>
        )}
      </Field>
    </FormSheet>
  );
}
