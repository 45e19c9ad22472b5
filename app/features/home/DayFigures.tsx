/*
 * Turns the dashboard summary into a row of figures, all drawn by one shared component that
 * handles links, comparisons, sparklines and footers. Changes against yesterday are worked out
 * first, together with a hint that explains a missing one. Open orders come from their own query,
 * with the summary as a fallback. Permissions decide which figures appear and whether the sales
 * figures are links.
 */
import { type DashboardSummary, type DaySales, formatMoney, percentChange } from '@torvi/contracts';
import { AnimatedNumber, Avatar, cx, FigureNotes, MASKED_MONEY, Sparkline } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { fitAmount } from '#core/money/fitAmount.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowRight from '~icons/ph/arrow-right';
import Globe from '~icons/ph/globe';
import Notebook from '~icons/ph/notebook';
import Receipt from '~icons/ph/receipt';
import Tag from '~icons/ph/tag';
import TrendUp from '~icons/ph/trend-up';
import { useCatalogOrders } from './api/catalogOrders.ts';

/**
 * Average value of a sale in whole cents: 1000 cents from 3 sales give 333. A day without sales
 * has no average, so the result is null instead of a division by zero.
 */
const ticketOf = ({ revenueCents, salesCount }: Pick<DaySales, 'revenueCents' | 'salesCount'>) =>
  salesCount > 0 ? Math.round(revenueCents / salesCount) : null;

/** Shows today's figures, compared with yesterday and with a sparkline of the last seven days. */
export function DayFigures({ summary }: { summary: DashboardSummary }) {
  const { today, yesterday, last7Days, fiadoOutstandingCents } = summary;
  const seesSales = usePermission(['sales.create', 'sales.view_all'], 'any');
  const seesOrders = usePermission(['orders.manage', 'sales.create'], 'any');
  const seesFiado = usePermission(['customers.fiado', 'finance.view'], 'any');

  // True only if both days are without sales. Then there's nothing to compare, and one neutral
  // hint replaces the percentages.
  const isQuiet = today.salesCount === 0 && yesterday.salesCount === 0;
  const compared = (now: number, before: number) => (isQuiet ? null : percentChange(now, before));
  // The order matters: on a quiet day the change is null too, and would otherwise be explained as
  // a lack of sales yesterday only. When there's a percentage, no hint is needed.
  const hintFor = (delta: number | null) => {
    if (isQuiet) return 'Sem vendas ainda';
    return delta === null ? 'Ontem sem vendas' : undefined;
  };
  const revenue = compared(today.revenueCents, yesterday.revenueCents);
  const count = compared(today.salesCount, yesterday.salesCount);
  // Doesn't use the shared comparison, because an average needs sales today. Without this check, a
  // day that hasn't sold anything yet would be compared as if its average had dropped to zero.
  const ticket =
    today.salesCount > 0 ? percentChange(today.avgTicketCents, ticketOf(yesterday)) : null;
  // Shown only when the change is null. It names today's missing sales first, so it also covers
  // the case in which neither day has any.
  const ticketHint = today.salesCount === 0 ? 'Sem vendas hoje' : 'Ontem sem vendas';

  const hasWeek = last7Days.some(({ salesCount }) => salesCount > 0);
  // Picks one number per day for a sparkline. A week without a single sale gives undefined instead
  // of seven zeros, so that the figure leaves the sparkline out rather than drawing a flat line.
  const week = (figureOf: (day: (typeof last7Days)[number]) => number) =>
    hasWeek ? last7Days.map(figureOf) : undefined;
  // Undefined for users who may not see sales, which turns the figures for revenue and sales count
  // into plain boxes without a link.
  const history = seesSales ? withQuery(paths.salesHistory, { periodo: 'today' }) : undefined;

  return (
    <section
      aria-label="Indicadores de hoje"
      data-theme="dark"
      className="flex snap-x scroll-px-4 gap-2.5 overflow-x-auto scrollbar-none max-sm:-mx-4 max-sm:px-4 sm:grid sm:grid-cols-2 sm:max-lg:*:last:odd:col-span-2 lg:grid-cols-[repeat(auto-fit,minmax(12rem,1fr))] lg:gap-0 lg:overflow-hidden lg:rounded-3xl lg:bg-dark"
    >
      <Figure
        label="Faturamento hoje"
        icon={<TrendUp />}
        to={history}
        value={<Amount cents={today.revenueCents} />}
        delta={revenue}
        hint={hintFor(revenue)}
        sparkline={week(({ revenueCents }) => revenueCents)}
        isLead
      />
      <Figure
        label="Vendas hoje"
        icon={<Receipt />}
        to={history}
        value={<AnimatedNumber value={today.salesCount} />}
        delta={count}
        hint={hintFor(count)}
        sparkline={week(({ salesCount }) => salesCount)}
      />
      <Figure
        label="Ticket médio"
        icon={<Tag />}
        value={<Amount cents={today.avgTicketCents} />}
        delta={ticket}
        hint={ticket === null ? ticketHint : undefined}
        sparkline={week((day) => ticketOf(day) ?? 0)}
      />
      {seesOrders && <OnlineOrders openCount={summary.openOrdersCount} />}
      {seesFiado && fiadoOutstandingCents > 0 && (
        <Figure
          label="A receber (fiado)"
          icon={<Notebook />}
          to={withQuery(paths.customers, { filtro: 'debtors' })}
          value={<Amount cents={fiadoOutstandingCents} from={fiadoOutstandingCents} />}
          hint="Em contas de clientes"
          footer={
            <span className="flex items-center gap-1.5 font-medium text-accent">
              Ver quem está devendo <ArrowRight aria-hidden="true" className="size-4" />
            </span>
          }
        />
      )}
    </section>
  );
}

/** Shows an amount that counts up from `from` when it appears. With `from` equal to `cents`, nothing moves. */
function Amount({ cents, from }: { cents: number; from?: number }) {
  const isHidden = usePrivacyHidden();
  // Returns the mask before the amount is formatted, so a hidden amount isn't in the page at all,
  // not even as the input for the text size.
  if (isHidden) return MASKED_MONEY;
  return (
    <span style={fitAmount(formatMoney(cents))}>
      <AnimatedNumber value={cents} from={from} format="money" />
    </span>
  );
}

/**
 * Shows the number of open orders with the customers who wait. While the query is pending, the
 * value is a placeholder, because a zero would read as an answer.
 */
function OnlineOrders({ openCount }: { openCount: number }) {
  const { data, isLoadingError, isPending } = useCatalogOrders();
  // If the orders couldn't be loaded, the count from the dashboard summary stands in, and the
  // label changes with it. The zero is only a default until data arrives, and isn't shown as long
  // as the query is pending.
  const count = isLoadingError ? openCount : (data?.total ?? 0);
  // Takes at most four names, to fit the row of avatars. A name that is missing or only spaces
  // becomes a general word. The result stays undefined without data, which is different from an
  // empty list: undefined gives no footer, an empty list gives the text about the catalogue.
  const names = data?.items
    .slice(0, 4)
    .map(({ customerName }) => customerName?.trim() || 'Cliente');
  return (
    <Figure
      label={isLoadingError ? 'Pedidos em aberto' : 'Pedidos online'}
      icon={<Globe />}
      to={paths.orders}
      value={isPending ? '...' : <AnimatedNumber value={count} />}
      hint={isPending ? undefined : count > 0 ? 'Em aberto, aguardando você' : 'Tudo em dia'}
      footer={names && <WaitingCustomers names={names} count={count} />}
    />
  );
}

function WaitingCustomers({ names, count }: { names: readonly string[]; count: number }) {
  if (names.length === 0) return 'Os pedidos do catálogo chegam aqui';
  // Uses the total and not the number of loaded orders: 7 open orders with 4 names give "+3". With
  // four or fewer orders the result is 0 and the bubble is left out.
  const others = count - names.length;
  return (
    <span className="flex grow items-center">
      {names.map((name, index) => (
        <Avatar
          // biome-ignore lint/suspicious/noArrayIndexKey: two customers may have one name
          key={index}
          name={name}
          size={28}
          className="-ml-0.5 ring-2 ring-dark-2 first:ml-0 lg:ring-dark"
        />
      ))}
      {others > 0 && (
        <span className="z-1 -ml-0.5 grid size-7 place-items-center rounded-full bg-dark-3 text-micro ring-2 ring-dark-2 lg:ring-dark">
          +{others}
        </span>
      )}
      <ArrowRight aria-hidden="true" className="ml-auto size-4" />
    </span>
  );
}

interface FigureProps {
  label: string;
  icon: ReactNode;
  value: ReactNode;
  /**
   * Change in percent. Null means that no comparison is possible, and leaving it out means that
   * the figure isn't compared at all.
   */
  delta?: number | null;
  hint?: string | undefined;
  /**
   * Takes the place of the footer: if both are given, only the sparkline is drawn.
   */
  sparkline?: number[] | undefined;
  footer?: ReactNode;
  /** Path of the page with the details. Undefined: the figure isn't a link. */
  to?: string | undefined;
  /**
   * Gives the sparkline the accent colour, to set off the main figure.
   */
  isLead?: boolean;
}

function Figure({ label, icon, value, delta, hint, sparkline, footer, to, isLead }: FigureProps) {
  // Built once and then put into either a link or a plain box, so that both kinds of figure look
  // the same inside.
  const content = (
    <>
      <span className="flex items-center justify-between gap-2 text-ink-2 text-label [&_svg]:size-4.5">
        {label}
        {icon}
      </span>
      <span className="mt-1.5 block font-figures font-semibold text-figure-kpi tabular-nums">
        {value}
      </span>
      <FigureNotes delta={delta} deltaLabel="vs. ontem" hint={hint} />
      {(sparkline || footer) && (
        <span className="mt-3 flex h-8.5 items-center self-end text-caption text-ink-2">
          {sparkline ? (
            <Sparkline
              data={sparkline}
              height={34}
              tone={isLead ? 'accent' : 'primary'}
              // The ring around the sparkline's last dot has the background colour of this figure.
              className="grow [&_circle]:stroke-dark-2 lg:[&_circle]:stroke-dark"
            />
          ) : (
            footer
          )}
        </span>
      )}
    </>
  );
  // The first three rows are as high as their content and the fourth takes the rest. Together with
  // the alignment to the end, this puts sparklines and footers at the bottom of the figure, even
  // if a neighbour is taller.
  const classes =
    '@container grid shrink-0 snap-start grid-rows-[auto_auto_auto_1fr] p-4 max-lg:rounded-2xl max-lg:bg-dark-2 max-sm:w-55 lg:px-5 lg:shadow-[-1px_-1px_0_var(--color-line)]';
  return to ? (
    <Link
      to={to}
      className={cx(
        classes,
        '-outline-offset-4 transition-colors hover:bg-dark-3 lg:hover:bg-dark-2',
      )}
    >
      {content}
    </Link>
  ) : (
    <div className={classes}>{content}</div>
  );
}
