/*
 * Lets the user choose which pieces of an order came back and settles them by credit, cash or an
 * exchange. The quantities by item id are the central state: the lines to send, the refund, the
 * outcome preview and the submit label are all derived from them on each render. In an exchange,
 * the replacement pieces are a second state, and a price difference is shown but not settled here.
 * Submitting sends one request, and the success message is then built from the order that the
 * server returns.
 */
import {
  countLabel,
  formatMoney,
  formatOrderNumber,
  formatQuantity,
  goodsLabel,
  goodsName,
  inPieces,
  joined,
  lineTotalCents,
  type Measure,
  maxRemarkLength,
  type Order,
  type OrderItem,
  type RefundMode,
  remainingQty,
  returnRefundCents,
  sumOf,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import {
  Button,
  FormSheet,
  Notice,
  OptionCards,
  Spoken,
  SwitchRow,
  TextareaField,
  Thumbnail,
  toast,
} from '@torvi/ui';
import { useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useReturnOrderItems } from '../../api/orderActions.ts';
import { amountDue, orderKindLabel } from '../../shared/orderFacts.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { PiecesField } from './PiecesField.tsx';
import {
  outcomesOf,
  type RefundOutcome,
  refundCentsOf,
  refundLabel,
  refundOptions,
  refundParts,
} from './refund.ts';
import {
  fullReturnQuantities,
  openItems,
  type ReturnedQuantities,
  returnedGoods,
  returnedItemsToSend,
  swapDifferenceCents,
} from './returned.ts';
import { type TakenPiece, TakenPieces, takenPiecesToSend } from './TakenPieces.tsx';
import { UncountedNotice } from './UncountedNotice.tsx';
import { useRefundToast } from './useRefundToast.ts';

/**
 * Registers returned pieces of a sale or shipped order, and how the customer is compensated: credit, cash or exchange.
 */
export function ReturnItemsSheet({ order, open, onOpenChange }: OrderSheetProps) {
  const { customerId, customerName } = order;
  // Maps item ids to returned quantities. An item without an entry counts as 0.
  const [returned, setReturned] = useState<ReturnedQuantities>({});
  // A quantity that was set back to 0 counts as not chosen, so clearing all steppers is the same
  // as never having touched them.
  const hasChosen = Object.values(returned).some(Boolean);
  const orderAtInput = useSeenValues(order, hasChosen ? returned : null);
  // Credit is booked on a customer's account, so an order without a customer starts with cash.
  const [refund, setRefund] = useState<RefundMode>(customerId ? 'credit' : 'cash');
  const [taken, setTaken] = useState<TakenPiece[]>([]);
  const [restock, setRestock] = useState(true);
  const [reason, setReason] = useState('');
  const send = useReturnOrderItems();
  const tell = useRefundToast(order);

  const items = openItems(order);
  const lines = returnedItemsToSend(items, returned);
  const isSwap = refund === 'none';
  // The chosen replacements stay in state when the user switches to a refund, so they reappear on
  // switching back. They must not be sent with a refund, hence the empty list.
  const swappedFor = isSwap ? takenPiecesToSend(taken) : [];
  // Positive if the replacements cost more than the returned pieces, negative if they cost less,
  // and 0 outside an exchange.
  const moreCents = isSwap ? swapDifferenceCents(items, returned, taken) : 0;
  // Here `quantity` is overwritten with the returned quantity. TakenPieces relies on that when it
  // suggests how many pieces to take.
  const back = items
    .map((item) => ({ ...item, quantity: returned[item.id] ?? 0 }))
    .filter(({ quantity }) => quantity > 0);
  const goods = returnedGoods(items, returned);
  const refundCents = refundCentsOf(order, returned);
  // A replacement that isn't registered has no price and counts as 0.
  const soldAnewCents = sumOf(taken, (each) => lineTotalCents(each.quantity, each.priceCents ?? 0));
  // In an exchange, the store doesn't pay back a price difference, or deduct it from what the customer still owes. This
  // text advises the user to take back the returned pieces for cash instead, and to sell the new pieces separately. The
  // advice is left out if that would come to another amount, for example because this order had a discount.
  const [settles, toSettle] =
    amountDue(order) > 0 ? ['desconta', 'descontá-la'] : ['devolve', 'devolvê-la'];
  // Example: the returned pieces cost 5000 cents and the new one 4000, so moreCents is -1000. If
  // cash would bring back 5000, then 5000 - 4000 = 1000 matches and the advice appears. If a
  // discount lowers the cash to 4500, the difference is 500 and the advice is left out.
  const returnedCents = sumOf(outcomesOf(order, 'cash', returned), ({ cents }) => cents);
  const cashAdvice =
    returnedCents - soldAnewCents === -moreCents
      ? ` Para ${toSettle}, escolha “Devolver em dinheiro” e registre a outra peça em Vender.`
      : '';
  // Stays empty in an exchange or while nothing is chosen, which hides the preview box and leaves
  // the spoken text empty.
  const outcomes = lines.length > 0 && !isSwap ? outcomesOf(order, refund, returned) : [];

  /**
   * Returns the texts of the success message. They use the refund that the server has booked, which may differ from the
   * calculated one by a cent.
   */
  function done({ refundedCents: after }: Order): (string | false)[] {
    // refundedCents is a running total over all returns of the order, so this return is the
    // difference. If it was 2000 before and is 5001 now, 3001 cents were booked, even if 3000 was
    // calculated. This needs `order` to be the state before the return.
    const cents = after === undefined ? refundCents : after - (order.refundedCents ?? 0);
    // The refund first splits into a part that reduces what the customer owes and a part that is
    // left to hand over. If nothing is left, the credit or cash text is dropped below and the
    // message mentions just the reduced debt.
    const { offAccountCents: offCents, leftCents } = refundParts(order, refund, cents);
    const left = formatMoney(leftCents);
    const texts = {
      credit: `Vale-troca de ${left} lançado na conta de ${customerName}.`,
      cash: `Devolva ${left} em dinheiro.`,
      none: 'Troca registrada!',
    };
    return [
      (refund === 'none' || leftCents > 0) && texts[refund],
      offCents > 0 && `${formatMoney(offCents)} abatidos do fiado.`,
      refund !== 'none' && 'Devolução registrada.',
    ];
  }

  function finish(after: Order) {
    // The exchange is booked, but the difference still has to be charged in a separate sale. The
    // warning therefore has no time limit and takes the place of the usual success message.
    if (moreCents > 0) {
      const description = 'Troca registrada!';
      const duration = Number.POSITIVE_INFINITY;
      toast.warning(`Receba ${formatMoney(moreCents)} em Vender`, { description, duration });
    } else tell(after, done(after));
    onOpenChange(false);
  }

  // Sends the quantities together with orderAtInput instead of the current order. A reason made up
  // of spaces is sent as null.
  function submit() {
    send.mutate(
      {
        order: orderAtInput,
        items: lines,
        refund,
        taken: swappedFor,
        restock,
        reason: reason.trim() || null,
      },
      { onSuccess: finish },
    );
  }

  return (
    <FormSheet
      size="lg"
      open={open}
      onOpenChange={onOpenChange}
      title="Trocar ou devolver itens"
      description={joined(' · ', [
        `${orderKindLabel(order)} ${formatOrderNumber(order.number)}`,
        customerName,
      ])}
      submitLabel={
        isSwap && lines.length > 0 && swappedFor.length === 0
          ? 'Escolha a peça que vai no lugar'
          : submitLabel(goods, refund, refundLabel(order, refund, refundCents))
      }
      canSubmit={lines.length > 0 && (!isSwap || swappedFor.length > 0)}
      isSending={send.isPending}
      onSubmit={submit}
    >
      <section>
        <div className="flex items-center justify-between gap-4">
          <h3 className="font-semibold">Quais peças voltaram?</h3>
          <Button variant="link" onClick={() => setReturned(fullReturnQuantities(items))}>
            Selecionar tudo
          </Button>
        </div>
        <ul className="divide-y divide-line">
          {items.map((item) => (
            <SoldItem
              key={item.id}
              item={item}
              paidCents={returnRefundCents(order, [{ ...item, totalCents: item.unitPriceCents }])}
              returned={returned[item.id] ?? 0}
              onChange={(quantity) => setReturned({ ...returned, [item.id]: quantity })}
            />
          ))}
        </ul>
        {restock && <UncountedNotice items={items.filter(({ id }) => returned[id])} />}
      </section>
      <section className="grid grid-cols-1 gap-2">
        <h3 className="font-semibold">Reembolso</h3>
        <OptionCards
          aria-label="Reembolso"
          columns={1}
          value={refund}
          onChange={setRefund}
          options={[...refundOptions(order, returned), swap]}
        />
      </section>
      {isSwap && back.length > 0 && <TakenPieces taken={taken} onChange={setTaken} back={back} />}
      {back.length > 0 && moreCents !== 0 && (
        <Notice tone="warning">
          {moreCents > 0
            ? `O que vai no lugar custa ${formatMoney(moreCents)} a mais, e a troca não cobra a diferença. Receba-a em Vender, como venda avulsa.`
            : `O que vai no lugar custa ${formatMoney(-moreCents)} a menos, e a troca não ${settles} a diferença.${cashAdvice}`}
        </Notice>
      )}
      <SwitchRow
        title="Voltar as peças para o estoque"
        description="Desligue se a peça voltou com defeito."
        checked={restock}
        onCheckedChange={setRestock}
      />
      <TextareaField
        label="Motivo (opcional)"
        rows={2}
        maxLength={maxRemarkLength}
        placeholder="Ex.: trocou pelo tamanho M"
        value={reason}
        onChange={(event) => setReason(event.target.value)}
      />
      <Spoken>
        {outcomes.map(({ label, cents }) => `${label}: ${formatMoney(cents)}`).join(', ')}
      </Spoken>
      {outcomes.length > 0 && (
        <div className="rounded-xl bg-surface-2 px-3.5 py-3">
          {outcomes.map((outcome) => (
            <OutcomeLine key={outcome.label} {...outcome} />
          ))}
        </div>
      )}
    </FormSheet>
  );
}

/** Returns the label of the submit button. `refundText`: how much is refunded and how, or empty. */
function submitLabel(goods: readonly Measure[], refund: RefundMode, refundText: string): string {
  // This check comes first, so that an exchange without returned pieces also asks for the pieces.
  // An empty refundText falls through to a label with the item count.
  if (goods.length === 0) return 'Selecione as peças';
  if (refund === 'none') return `Confirmar troca de ${goodsLabel(goods)}`;
  const items = sumOf(goods, ({ quantity, unit }) => inPieces(quantity, unit));
  return refundText || `Confirmar devolução de ${countLabel(items, 'item', 'itens')}`;
}

function OutcomeLine({ label, cents }: RefundOutcome) {
  return (
    <p className="flex items-baseline justify-between gap-4">
      <span className="font-medium">{label}</span>
      <span className="font-figures text-figure-lg font-semibold tabular-nums">
        {formatMoney(cents)}
      </span>
    </p>
  );
}

/**
 * The value 'none' is what the sheet tests to recognise an exchange. This option is appended to
 * the refund options whatever the order is.
 */
const swap = {
  value: 'none' as const,
  label: 'Sem reembolso',
  description: 'Só troca de peça (mesmo valor).',
};

interface SoldItemProps {
  item: OrderItem;
  /** Price of one piece after the discounts of the sale. */
  paidCents: number;
  /**
   * Quantity chosen in this sheet, not what came back in earlier returns.
   */
  returned: number;
  onChange: (quantity: number) => void;
}

function SoldItem({ item, paidCents, returned, onChange }: SoldItemProps) {
  const { name, variantName, unit, unitPriceCents } = item;
  // Upper limit for the field, and the quantity shown as taken. Pieces from earlier returns are
  // already subtracted: 3 sold and 1 returned leaves 2, so the same piece can't be returned twice.
  const taken = remainingQty(item);
  return (
    <li className="flex items-center gap-3 py-3">
      <Thumbnail name={name} src={item.imageUrl} size={40} />
      <div className="min-w-0 grow">
        <p className="font-medium wrap-anywhere">{name}</p>
        <p className="text-caption text-ink-2">
          {joined(' · ', [
            variantName,
            withNonBreakingSpaces(formatMoney(unitPriceCents)),
            paidCents !== unitPriceCents &&
              withNonBreakingSpaces(`pagou ${formatMoney(paidCents)}`),
            withNonBreakingSpaces(`levou ${formatQuantity(taken, unit)}`),
          ])}
        </p>
      </div>
      <PiecesField
        label={`Devolver ${goodsName(item)}`}
        unit={unit}
        value={returned}
        max={taken}
        onChange={onChange}
      />
    </li>
  );
}
