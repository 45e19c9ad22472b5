/*
 * Presents the month's sales and divides them into money already received and money still to come.
 * `SalesCard` feeds the same two amounts to the split bar and to the `Part` legend, then lists the
 * reasons why some is outstanding. `Asides` adds returns, forgiven credit and orders under way,
 * and works independently of the sales total. `Strong` is shared with the cash card, so
 * highlighted amounts look alike in both.
 */
import { countLabel, formatDayMonth, formatInteger, type SoldAnswer } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import ShoppingBag from '~icons/ph/shopping-bag';
import { Amount } from '../shared/Amount.tsx';
import { AmountLines, AnswerCard, SplitBar } from './AnswerCard.tsx';

/** Shows the month's sales, and how much of that money hasn't arrived yet. */
export function SalesCard({ sold }: { sold: SoldAnswer }) {
  const money = useMoney();
  // The caption depends on `ordersCount`, while the bar and legend depend on `salesCents`. Orders
  // that add up to zero would therefore still show their count and average ticket.
  const { salesCents, ordersCount, receivedCents, toReceiveCents } = sold;
  // Guards the bar, the legend and the reasons. The wrapper around the bar is rendered even
  // without sales, just without margins, so the card keeps two child blocks like `CashCard`.
  const hasSales = salesCents > 0;
  // Reasons worth nothing are dropped. One with an `until` date gets it appended to its label, and
  // the rest show the plain label.
  const reasons = sold.reasons.filter(({ amountCents }) => amountCents !== 0);
  return (
    <AnswerCard
      eyebrow="Vendas"
      icon={<ShoppingBag />}
      title={sold.title}
      explanation={sold.explanation}
      answer={
        <>
          <Amount cents={salesCents} className="mt-0.5 font-figures text-figure-xl font-semibold" />
          <p className="text-caption text-ink-3">
            {ordersCount > 0
              ? `${countLabel(ordersCount, 'venda', 'vendas')} · ticket médio ${money(sold.avgTicketCents)}`
              : 'Nenhuma venda concluída neste mês.'}
          </p>
        </>
      }
    >
      <div className={cx(hasSales && 'mt-3.5 mb-2')}>
        {hasSales && (
          <>
            <SplitBar
              label={`Já entrou ${money(receivedCents)}, falta entrar ${money(toReceiveCents)}`}
              parts={[
                { value: receivedCents, className: 'bg-success' },
                { value: toReceiveCents, className: 'bg-chart-3' },
              ]}
            />
            <dl className="mt-3 grid grid-cols-2 gap-3">
              <Part label="Já entrou" dot="bg-success" cents={receivedCents} />
              <Part label="Falta entrar" dot="bg-chart-3" cents={toReceiveCents} />
            </dl>
          </>
        )}
      </div>
      <div>
        {hasSales && (
          <AmountLines
            lines={reasons.map(({ key, label, until, amountCents }) => ({
              key,
              label: until ? `${label} · até ${formatDayMonth(until)}` : label,
              amount: money(amountCents),
            }))}
          />
        )}
        <Asides sold={sold} />
      </div>
    </AnswerCard>
  );
}

/**
 * `dot` must be the same colour class as the matching part of the split bar, since this pair
 * serves as its legend. The dot is hidden from screen readers, which get the label.
 */
function Part({ label, dot, cents }: { label: string; dot: string; cents: number }) {
  return (
    <div className="min-w-0">
      <dt className="flex items-center gap-1.5 text-caption text-ink-2">
        <span aria-hidden="true" className={cx('size-2 rounded-full', dot)} />
        {label}
      </dt>
      <dd className="font-figures text-title font-semibold">
        <Amount cents={cents} ticker={false} />
      </dd>
    </div>
  );
}

/**
 * Rendered outside the sales guard, so a month without completed sales can still mention an order
 * in progress.
 */
function Asides({ sold: { returnsCents, forgivenCents, inProgress } }: { sold: SoldAnswer }) {
  const money = useMoney();
  const { count, totalCents } = inProgress;
  // Returns null when there is nothing to say, which avoids an empty list with a margin.
  if (returnsCents === 0 && forgivenCents === 0 && count === 0) return null;
  // The sentence on orders under way is cut in two around the bold amount, so both halves must
  // test `count === 1` to agree: "1 pedido ... conta", "2 pedidos ... contam".
  return (
    <ul className="mt-3 grid gap-1.5 text-caption text-ink-2">
      {returnsCents !== 0 && (
        <li>
          Devoluções já descontadas: <Strong>{money(returnsCents)}</Strong>
        </li>
      )}
      {forgivenCents > 0 && (
        <li>
          Descontado do fiado sem pagamento: <Strong>{money(forgivenCents)}</Strong>
        </li>
      )}
      {count > 0 && (
        <li>
          {count === 1
            ? '1 pedido em andamento ('
            : `${formatInteger(count)} pedidos em andamento (`}
          <Strong>{money(totalCents)}</Strong>
          {count === 1 ? ') ainda não conta como venda.' : ') ainda não contam como venda.'}
        </li>
      )}
    </ul>
  );
}

/**
 * The amount can't wrap, which keeps the currency sign and the digits on one line within running
 * text.
 */
export function Strong({ children }: { children: ReactNode }) {
  return (
    <strong className="font-semibold whitespace-nowrap text-ink tabular-nums">{children}</strong>
  );
}
