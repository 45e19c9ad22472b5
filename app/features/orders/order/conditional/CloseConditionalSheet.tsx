import {
  creditMethod,
  formatMoney,
  formatOrderNumber,
  formatQuantity,
  goodsLabel,
  type Order,
  type OrderItem,
  type PaymentInput,
  sumOf,
} from '@torvi/contracts';
import { Button, cx, FormSheet, Notice, SwitchRow, Thumbnail, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { useCloseConditional } from '../../api/orderActions.ts';
import { remainingQty } from '../../shared/orderFacts.ts';
import { PaymentMethodFields } from '../../shared/paying/PaymentMethodFields.tsx';
import { PaymentMethodPicker } from '../../shared/paying/PaymentMethodPicker.tsx';
import { usePaymentChoice } from '../../shared/paying/usePaymentChoice.ts';
import { OrderPixCode } from '../../shared/pix/OrderPixCode.tsx';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { PiecesField } from '../returns/PiecesField.tsx';
import { UncountedNotice } from '../returns/UncountedNotice.tsx';
import { allReturned, closingOf, openItems, type Returned, returnedLines } from './closing.ts';

/** The customer brings back what she does not want, and pays for the rest. */
export function CloseConditionalSheet({ order, open, onOpenChange }: OrderSheetProps) {
  const [returned, setReturned] = useState<Returned>({});
  const items = openItems(order);
  const isCounted = !items.some(({ lacksShelf }) => lacksShelf);
  const { keptGoods, returnedGoods, amountCents, discountCents } = closingOf(order, returned);
  const maySellOnCredit = usePermission('customers.fiado');
  const [usesCredit, setUsesCredit] = useState(false);
  const credit = creditPaymentOf(order, amountCents);
  const onCredit = usesCredit && credit ? [credit] : [];
  const restCents = amountCents - sumOf(onCredit, (each) => each.amountCents);
  const { method, picker, fields, payment, isShort, missing } = usePaymentChoice(restCents);
  const close = useCloseConditional();

  const isAllBack = keptGoods.length === 0;
  const isPaidByCredit = onCredit.length > 0 && restCents === 0;
  const canSubmit =
    isAllBack || isPaidByCredit || (payment !== undefined && restCents > 0 && !isShort);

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
        returned: returnedLines(items, returned),
        payments: isAllBack ? [] : [...onCredit, ...(payment && restCents > 0 ? [payment] : [])],
      },
      { onSuccess: finish },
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
          : isPaidByCredit
            ? 'Fechar com o crédito'
            : missing || `Fechar e receber ${formatMoney(restCents)}`
      }
      canSubmit={canSubmit}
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
            <Button variant="link" onClick={() => setReturned(allReturned(items))}>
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
        <section className="grid grid-cols-1 gap-3">
          <h3 className="font-semibold">Como ela vai pagar?</h3>
          {credit && (
            <SwitchRow
              title={`Usar ${formatMoney(credit.amountCents)} de crédito`}
              description={
                credit.amountCents < amountCents &&
                `Os outros ${formatMoney(amountCents - credit.amountCents)} são pagos da forma que você escolher.`
              }
              checked={usesCredit}
              onCheckedChange={setUsesCredit}
            />
          )}
          {restCents > 0 && (
            <>
              <PaymentMethodPicker
                {...picker}
                disabledReasons={maySellOnCredit ? {} : creditReasons(picker.methods)}
              />
              <PaymentMethodFields {...fields} />
              {method?.type === 'pix' && (
                <OrderPixCode orderId={order.id} amountCents={restCents} />
              )}
            </>
          )}
        </section>
      )}
    </FormSheet>
  );
}

/** What the shop owes the customer pays as much of the sale as it can. */
function creditPaymentOf({ creditCents = 0 }: Order, totalCents: number): PaymentInput | undefined {
  const amountCents = Math.min(creditCents, totalCents);
  if (amountCents === 0) return undefined;
  return { method: creditMethod.type, methodId: creditMethod.id, amountCents };
}

function creditReasons(methods: readonly { id: string; type: string }[]) {
  const onCredit = methods.filter(({ type }) => type === 'store_credit');
  return Object.fromEntries(onCredit.map(({ id }) => [id, 'Sem permissão para fiado']));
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
          {[variantName, formatMoney(unitPriceCents), `levou ${formatQuantity(taken, unit)}`]
            .filter(Boolean)
            .join(' · ')}
        </p>
      </div>
      <div className="grid shrink-0 justify-items-center gap-0.5">
        <span className="text-caption text-ink-3">Devolveu</span>
        <PiecesField
          label={`Devolvidas de ${name}`}
          unit={unit}
          value={returned}
          max={taken}
          onChange={onChange}
        />
      </div>
    </li>
  );
}
