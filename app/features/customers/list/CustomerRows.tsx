import {
  type Customer,
  countLabel,
  formatDate,
  formatInteger,
  formatRelativeTime,
} from '@torvi/contracts';
import { Avatar, Badge, cx } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { RecordTable } from '#core/page/RecordTable.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { BalanceTag } from '../shared/BalanceTag.tsx';
import { lastPurchaseLabel } from '../shared/customerTexts.ts';
import { contactLine } from './customerFilters.ts';

interface CustomerRowsProps {
  customers: readonly Customer[];
  now: number;
  pathOf: (customer: Customer) => string;
}

/** Lists the customers on phones and tablets. */
export function CustomerList({ customers, now, pathOf }: CustomerRowsProps) {
  const { timezone } = useMe().company;
  return (
    <div className="border-y border-line bg-surface">
      <RowBlocks rows={customers} as="ul" rowHeight={76}>
        {(customer) => (
          <li key={customer.id} className="border-b border-line">
            <Link
              to={pathOf(customer)}
              className="flex min-h-18 items-center gap-3 px-4 py-2.5 -outline-offset-2 active:bg-surface-2"
            >
              <Avatar name={customer.name} size={42} />
              <span className="min-w-0 grow">
                <span className="line-clamp-2 font-medium wrap-anywhere">{customer.name}</span>
                <span className="cut block text-caption text-ink-2">{contactLine(customer)}</span>
                <span className="cut block text-caption text-ink-3">
                  {lastPurchaseLabel(customer, now, timezone)}
                </span>
              </span>
              <Balance cents={customer.balanceCents} />
            </Link>
          </li>
        )}
      </RowBlocks>
    </div>
  );
}

function Balance({ cents }: { cents: number }) {
  const money = useMoney();
  if (cents === 0) return null;
  return (
    <span className={cx('shrink-0 text-right', cents < 0 ? 'text-danger' : 'text-success')}>
      <span className="block text-caption">{cents < 0 ? 'Deve' : 'Crédito'}</span>
      <span className="font-figures text-figure-md font-semibold tabular-nums">
        {money(Math.abs(cents))}
      </span>
    </span>
  );
}

/** Lists the customers on the desktop layout. */
export function CustomerTable({ customers, now, pathOf }: CustomerRowsProps) {
  return (
    <RecordTable
      label="Clientes"
      rows={customers}
      heads={
        <>
          <th>Cliente</th>
          <th className="w-32 xl:w-36">Última compra</th>
          <th className="w-24 text-right max-xl:hidden">Compras</th>
          <th className="w-36 text-right">Total gasto</th>
          <th className="w-48 text-right">Fiado</th>
        </>
      }
    >
      {(customer) => (
        <>
          <td>
            <span className="flex items-center gap-3">
              <Avatar name={customer.name} size={38} />
              <span className="min-w-0">
                <span className="flex items-center gap-1.5">
                  <Link to={pathOf(customer)} className="line-clamp-2 font-medium wrap-anywhere">
                    {customer.name}
                  </Link>
                  {customer.tags.slice(0, 2).map((tag) => (
                    <Badge key={tag} className="max-xl:hidden">
                      {tag}
                    </Badge>
                  ))}
                </span>
                <span className="cut block text-caption text-ink-3">{contactLine(customer)}</span>
              </span>
            </span>
          </td>
          <td>
            <LastPurchase at={customer.lastPurchaseAt} now={now} />
          </td>
          <td className="text-right tabular-nums max-xl:hidden">
            {formatInteger(customer.ordersCount)}
          </td>
          <td className="text-right">
            <Money cents={customer.totalSpentCents} />
            <span className="block text-caption text-ink-3 xl:hidden">
              {countLabel(customer.ordersCount, 'compra', 'compras')}
            </span>
          </td>
          <td className="text-right">
            <BalanceTag cents={customer.balanceCents} />
          </td>
        </>
      )}
    </RecordTable>
  );
}

function LastPurchase({ at, now }: { at: string | null; now: number }) {
  const { timezone } = useMe().company;
  if (!at) return <span className="text-label text-ink-3">Ainda não comprou</span>;
  const ago = formatRelativeTime(at, now, timezone);
  const date = formatDate(at, timezone);
  // If the purchase was long ago, `formatRelativeTime` returns a date. The date is then shown only once.
  if (/^\d/.test(ago)) return <span className="text-label">{date}</span>;
  return (
    <span className="text-label">
      {ago}
      <span className="block text-caption text-ink-3">{date}</span>
    </span>
  );
}
