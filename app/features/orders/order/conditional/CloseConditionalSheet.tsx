import {
  formatMoney,
  formatOrderNumber,
  formatQuantity,
  goodsLabel,
  goodsName,
  joined,
  type Order,
  type OrderItem,
  remainingQty,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { Button, cx, FormSheet, Notice, Thumbnail, toast } from '@torvi/ui';
import { useState } from 'react';
import { useCloseConditional } from '../../api/orderActions.ts';
import { OrderPaymentFields } from '../../shared/paying/OrderPaymentFields.tsx';
import { usePaymentChoice } from '../../shared/paying/usePaymentChoice.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { PiecesField } from '../returns/PiecesField.tsx';
import {
  fullReturnQuantities,
  openItems,
  type ReturnedQuantities,
  returnedItemsToSend,
} from '../returns/returned.ts';
import { UncountedNotice } from '../returns/UncountedNotice.tsx';
import { closingTotals } from './closingTotals.ts';

/** Closes a conditional: the user enters which pieces were returned, and how the customer pays for the others. */
export function CloseConditionalSheet({ order, open, onOpenChange }: OrderSheetProps) {
  const [returned, setReturned] = useState<ReturnedQuantities>({});
  const items = openItems(order);
  const isCounted = !items.some(({ lacksShelf }) => lacksShelf);
  const { keptGoods, returnedGoods, amountCents, discountCents } = closingTotals(order, returned);
  const choice = usePaymentChoice(order, (lent) => closingTotals(lent, returned).amountCents);
  const { missing, paysOnlyByCredit, payments } = choice;
  const close = useCloseConditional();

  const isAllBack = keptGoods.length === 0;

  function finish({ status, totalCents }: Order) {
    toast.success(
      status === 'canceled'
        ? `Condicional devolvida.${isCounted ? ' As peças voltaram ao estoque.' : ''}`
        : `Condicional fechada: venda de ${formatMoney(totalCents)}.`,
    );
    onOpenChange(false);
  }

  function send() {
    close.mutate(
      {
        id: order.id,
        returned: returnedItemsToSend(items, returned),
        payments,
      },
      { onSuccess: finish, onError: choice.noteFailure },
    );
  }

  return (
    <FormSheet
      isSteady
      size="lg"
      open={open}
      onOpenChange={onOpenChange}
      modalLocked
      title="Fechar condicional"
      description={`${formatOrderNumber(order.number)} · ${order.customerName ?? 'Cliente'}`}
      submitLabel={
        isAllBack
          ? 'Confirmar devolução de tudo'
          : paysOnlyByCredit
            ? 'Fechar com o crédito'
            : missing || `Fechar e receber ${formatMoney(choice.amountCents)}`
      }
      canSubmit={isAllBack || !missing}
      isSending={close.isPending}
      onSubmit={send}
    >
      <section>
        <div className="flex flex-wrap items-center justify-between gap-x-4">
          <h3 className="font-semibold">Quais peças ela devolveu?</h3>
          <span className="flex gap-4">
            <Button variant="link" onClick={() => setReturned({})}>
              Ficou com tudo
            </Button>
            <Button variant="link" onClick={() => setReturned(fullReturnQuantities(items))}>
              Devolveu tudo
            </Button>
          </span>
        </div>
        <ul className="divide-y divide-line">
          {items.map((item) => (
            <LentItem
              key={item.id}
              item={item}
              returned={returned[item.id] ?? 0}
              onChange={(quantity) => setReturned({ ...returned, [item.id]: quantity })}
            />
          ))}
        </ul>
      </section>

      <UncountedNotice items={items.filter(({ id }) => returned[id])} />

      <section
        data-theme="dark"
        className="rounded-2xl bg-dark px-4 py-3.5 text-ink"
        aria-live="polite"
      >
        <p className="text-label text-ink-2">
          {`Ficou com ${goodsLabel(keptGoods) || '0 peças'} · devolveu ${goodsLabel(returnedGoods) || 0}`}
        </p>
        <p className="flex flex-wrap items-baseline gap-x-4">
          <span className="font-medium">Total da venda</span>
          <span className="ml-auto font-figures text-figure-xl font-semibold whitespace-nowrap tabular-nums">
            {formatMoney(amountCents)}
          </span>
        </p>
        {discountCents > 0 && (
          <p className="text-caption text-ink-2">
            Já com o desconto de {formatMoney(discountCents)}
          </p>
        )}
        {order.deliveryFeeCents > 0 && !isAllBack && (
          <p className="text-caption text-ink-2">
            Inclui entrega de {formatMoney(order.deliveryFeeCents)}
          </p>
        )}
      </section>

      {isAllBack ? (
        <Notice>
          Todas as peças voltaram. A condicional será encerrada sem venda
          {isCounted && ' e as peças voltam ao estoque'}.
        </Notice>
      ) : (
        <OrderPaymentFields title="Como ela vai pagar?" order={order} choice={choice} />
      )}
    </FormSheet>
  );
}

interface LentItemProps {
  item: OrderItem;
  returned: number;
  onChange: (quantity: number) => void;
}

function LentItem({ item, returned, onChange }: LentItemProps) {
  const { name, variantName, unit, unitPriceCents } = item;
  const taken = remainingQty(item);
  return (
    <li className="flex items-center gap-3 py-3">
      <Thumbnail name={name} src={item.imageUrl} size={44} />
      <div className="min-w-0 grow">
        <p
          className={cx(
            'font-medium wrap-anywhere',
            returned >= taken && 'text-ink-3 line-through',
          )}
        >
          {name}
        </p>
        <p className="text-caption text-ink-2">
          {joined(' · ', [
            variantName,
            withNonBreakingSpaces(formatMoney(unitPriceCents)),
            withNonBreakingSpaces(`levou ${formatQuantity(taken, unit)}`),
          ])}
        </p>
      </div>
      <div className="grid shrink-0 justify-items-center gap-0.5">
        <span className="text-caption text-ink-3">Devolveu</span>
        <PiecesField
          label={`Devolvidas de ${goodsName(item)}`}
          unit={unit}
          value={returned}
          max={taken}
          onChange={onChange}
        />
      </div>
    </li>
  );
}
