/*
 * Lists online charges as a table on desktop and as stacked rows on smaller screens, with loading,
 * failure and empty states left to ReadList. Both layouts share the same small parts for the link,
 * customer, time and amount, so a change there shows in both. Opening a charge only changes the
 * URL: the link adds the charge's id to the current parameters and stays on the same page.
 */
import { type Charge, formatDateTime, formatOrderNumber } from '@torvi/contracts';
import { Card, cx, ListSkeleton, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link, useSearchParams } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { RecordTable } from '#core/page/RecordTable.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Warning from '~icons/ph/warning-fill';
import type { useChargeList } from '../api/charges.ts';
import { ChargeMethodIcon } from '../shared/charges/ChargeMethodIcon.tsx';
import { ChargeStatusBadge } from '../shared/charges/ChargeStatusBadge.tsx';
import { chargeLabel, displayedChargeCents } from '../shared/charges/chargeTexts.ts';
import { chargeTime, netLine } from './chargeRowTexts.ts';

interface ChargeListProps {
  list: ReturnType<typeof useChargeList>;
  /** Reloads the list and the totals, which usually fail together. */
  onRetry: () => void;
  /**
   * Supplied by the parent, so this component need not know why there is nothing to list.
   */
  empty: ReactNode;
}

/**
 * The list's own refetch is replaced by onRetry before it goes to ReadList, because a plain
 * refetch would leave the totals in their failed state.
 */
export function ChargeList({ list, onRetry, empty }: ChargeListProps) {
  // The layout is chosen in code and not with CSS, so only one of the two is ever mounted.
  const isDesktop = useIsDesktop();
  return (
    <ReadList
      bleed
      list={{ ...list, refetch: onRetry }}
      what="as cobranças"
      skeleton={<ListSkeleton rows={6} label="Carregando cobranças" />}
      empty={empty}
    >
      {(charges) => (isDesktop ? <Table charges={charges} /> : <Rows charges={charges} />)}
    </ReadList>
  );
}

function Table({ charges }: { charges: readonly Charge[] }) {
  // Read once for the whole table and handed down, so that the times in all rows are measured from
  // the same moment.
  const now = useNow();
  // Passed to netLine, which needs the formatter to build the line under the amount.
  const money = useMoney();
  return (
    <RecordTable
      label="Cobranças"
      rows={charges}
      heads={
        <>
          <th className="w-48 xl:w-56">Pedido</th>
          <th>Cliente e forma</th>
          <th className="w-34 xl:w-40">Situação</th>
          <th className="w-44 text-right xl:w-48">Valor</th>
        </>
      }
    >
      {(charge) => (
        <>
          <td>
            <span className="flex items-center gap-3">
              <ChargeMethodIcon method={charge.method} />
              <span className="min-w-0">
                <ChargeLink charge={charge} className="block font-medium tabular-nums">
                  Pedido {formatOrderNumber(charge.orderNumber)}
                </ChargeLink>
                <span className="block text-caption text-ink-2">
                  <ChargeTime charge={charge} now={now} />
                </span>
              </span>
            </span>
          </td>
          <td>
            <CustomerName charge={charge} />
            <span className="block text-caption text-ink-2">{chargeLabel(charge)}</span>
          </td>
          <td>
            <ChargeStatusBadge status={charge.status} />
          </td>
          <td className="text-right">
            <Amount charge={charge} />
            <span className="block text-caption text-ink-2 tabular-nums">
              {netLine(charge, money)}
            </span>
          </td>
        </>
      )}
    </RecordTable>
  );
}

/**
 * Each item is positioned relative because the link's stretched ::after fills its nearest
 * positioned ancestor. Without that, the clickable area would spread beyond its own row. The net
 * line of the table is left out here.
 */
function Rows({ charges }: { charges: readonly Charge[] }) {
  // As in the table, one current time serves all rows.
  const now = useNow();
  return (
    <Card className="divide-y divide-line max-lg:rounded-none max-lg:border-x-0">
      <RowBlocks rows={charges} as="ul" rowHeight={88}>
        {(charge) => (
          <li
            key={charge.id}
            className="relative flex items-start gap-3 border-line px-4 py-3 not-first:border-t active:bg-surface-2"
          >
            <ChargeMethodIcon method={charge.method} />
            <div className="min-w-0 grow">
              <CustomerName charge={charge} />
              <p className="text-caption text-ink-2 tabular-nums">
                <ChargeLink
                  charge={charge}
                  // This link covers the whole row, so that a click anywhere opens the charge.
                  className="-outline-offset-2 after:absolute after:inset-0"
                >
                  <span className="sr-only">Pedido </span>
                  {formatOrderNumber(charge.orderNumber)}
                </ChargeLink>{' '}
                · <ChargeTime charge={charge} now={now} />
              </p>
              <p className="text-caption text-ink-2">{chargeLabel(charge)}</p>
            </div>
            <div className="grid shrink-0 justify-items-end gap-1">
              <Amount charge={charge} />
              <ChargeStatusBadge status={charge.status} />
            </div>
          </li>
        )}
      </RowBlocks>
    </Card>
  );
}

interface ChargeLinkProps {
  charge: Charge;
  /**
   * Required, as the two layouts need different links: a block of text in the table, and one
   * stretched over the whole row in the list.
   */
  className: string;
  children: ReactNode;
}

/** Opens a charge in a sheet over the list. Filters in the URL are kept. */
function ChargeLink({ charge, className, children }: ChargeLinkProps) {
  const [params] = useSearchParams();
  // Works on a copy, since the object from useSearchParams should not be changed in place.
  const opened = new URLSearchParams(params);
  // Using set replaces the id of a charge that is already open, so the parameter never appears
  // twice. From ?x=1, a charge with id 7 gives ?x=1&cobranca=7.
  opened.set('cobranca', charge.id);
  // With replace, opening a charge adds no history entry, so the back button leaves the list
  // instead of stepping through opened charges. Keeping the scroll position matters because the
  // list stays visible behind the sheet.
  return (
    <Link replace preventScrollReset to={`?${opened}`} className={className}>
      {children}
    </Link>
  );
}

/**
 * A charge without a customer name gets a generic word, so the row never loses its main line. The
 * warning icon has an image role and a label, because it is the only sign of the alert in this
 * cell.
 */
function CustomerName({ charge: { customerName, alert } }: { charge: Charge }) {
  return (
    <span className="flex items-center gap-1.5">
      <span className="cut font-semibold">{customerName ?? 'Cliente'}</span>
      {alert && (
        <Warning role="img" aria-label="Pede atenção" className="size-4.5 shrink-0 text-warning" />
      )}
    </span>
  );
}

/**
 * The visible text comes from chargeTime, while the tooltip gives the full date and time of
 * creation. Both use the company's time zone, so they cannot disagree on the day because of the
 * browser's settings.
 */
function ChargeTime({ charge, now }: { charge: Charge; now: number }) {
  const { timezone } = useMe().company;
  return (
    <span title={formatDateTime(charge.createdAt, timezone)}>
      {chargeTime(charge, now, timezone)}
    </span>
  );
}

/**
 * Charges that are not paid are shown lighter, so that money actually received stands out. The
 * exclamation mark makes the weight important, so it wins over one that Money sets itself.
 */
const Amount = ({ charge }: { charge: Charge }) => (
  <Money
    cents={displayedChargeCents(charge)}
    className={cx(charge.status !== 'paid' && 'font-medium! text-ink-2')}
  />
);
