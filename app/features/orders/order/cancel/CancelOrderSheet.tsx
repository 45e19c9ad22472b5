import { formatMoney, formatOrderNumber, type Order } from '@torvi/contracts';
import { Chip, Field, FormSheet, Notice, OptionCards, SwitchRow, Textarea, toast } from '@torvi/ui';
import { useState } from 'react';
import { useCancelOrder } from '../../api/orderActions.ts';
import { orderKindLabel } from '../../shared/orderFacts.ts';
import { paymentsInForce } from '../../shared/paymentsInForce.ts';
import { openItems } from '../conditional/closing.ts';
import type { OrderSheetProps } from '../OrderSheets.tsx';
import { UncountedNotice } from '../returns/UncountedNotice.tsx';
import { reversalText } from './reversalText.ts';

const reasonPresets = [
  'Cliente desistiu',
  'Sem estoque',
  'Pedido duplicado',
  'Erro no lançamento',
  'Não pagou',
];

export function CancelOrderSheet({ order, open, onOpenChange }: OrderSheetProps) {
  const [reason, setReason] = useState('');
  const [restock, setRestock] = useState(true);
  const [money, setMoney] = useState<'refund' | 'credit' | 'keep'>('refund');
  const cancel = useCancelOrder();

  const kind = orderKindLabel(order);
  const name = `${kind.toLowerCase()} ${formatOrderNumber(order.number)}`;

  function finish() {
    const done = kind === 'Pedido' ? 'cancelado' : 'cancelada';
    toast.success(`${kind} ${formatOrderNumber(order.number)} ${done}.`);
    onOpenChange(false);
  }

  function send() {
    cancel.mutate(
      {
        id: order.id,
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
      description="Esta ação não pode ser desfeita."
      submitLabel={`Cancelar ${kind.toLowerCase()}`}
      submitVariant="danger"
      canSubmit={order.status !== 'canceled'}
      isSending={cancel.isPending}
      onSubmit={send}
      cancelLabel="Voltar"
    >
      <Notice tone="danger">{consequenceOf(order)}</Notice>
      <div className="grid grid-cols-1 gap-2.5">
        <Field label="Motivo (opcional)">
          {(control) => (
            <Textarea
              {...control}
              rows={2}
              maxLength={300}
              placeholder="Ex.: cliente desistiu da compra"
              value={reason}
              onChange={(event) => setReason(event.target.value)}
            />
          )}
        </Field>
        <div className="flex flex-wrap gap-2">
          {reasonPresets.map((preset) => (
            <Chip key={preset} selected={preset === reason} onClick={() => setReason(preset)}>
              {preset}
            </Chip>
          ))}
        </div>
      </div>
      {paymentsInForce(order).length > 0 && (
        <section className="grid grid-cols-1 gap-2">
          <h3 className="font-semibold">O que a cliente pagou</h3>
          <OptionCards
            aria-label="O que a cliente pagou"
            columns={1}
            value={money}
            onChange={setMoney}
            options={moneyOptions(order)}
          />
        </section>
      )}
      <SwitchRow
        title="Devolver os itens ao estoque"
        description="As peças voltam a ficar disponíveis para venda."
        checked={restock}
        onCheckedChange={setRestock}
      />
      {restock && <UncountedNotice items={openItems(order)} />}
    </FormSheet>
  );
}

function consequenceOf({ status, totalCents, customerName }: Order): string {
  const total = formatMoney(totalCents);
  return status === 'completed'
    ? `A venda de ${total} sai do faturamento e do histórico de ${customerName ?? 'compras da cliente'}.`
    : `O pedido de ${total} será cancelado e sairá da lista de pedidos.`;
}

function moneyOptions(order: Order) {
  const keptCents = order.paidCents - (order.refundedCents ?? 0);
  return [
    {
      value: 'refund' as const,
      label: 'Estornar os pagamentos',
      description: reversalText(order),
    },
    {
      value: 'credit' as const,
      label: 'Deixar de crédito na conta da cliente',
      description: order.customerId
        ? `${formatMoney(keptCents)} para abater o fiado ou pagar a próxima compra.`
        : 'Vincule uma cliente ao pedido para deixar o crédito.',
      disabled: !order.customerId || keptCents <= 0,
    },
    {
      value: 'keep' as const,
      label: 'Não devolver',
      description: 'O valor continua com a loja, e a cliente fica sem ele.',
    },
  ];
}
