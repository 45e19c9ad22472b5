/*
 * Card of open bills, split into bands by due date. The bands with their counts and totals are
 * computed from the report, while the single bills come from a separate query, so the totals can
 * appear before the list has loaded. Each loaded bill is put in its band by `bandOf`, which has to
 * agree with `billBands` on the keys. A press on the pay button goes up to the parent through
 * `onPay`; nothing is paid here.
 */
import {
  countLabel,
  type DayKey,
  type FinanceEntry,
  joined,
  type OpenBills,
  sumOf,
} from '@torvi/contracts';
import { Button, Card, CardHeader, cx, EmptyState, Skeleton } from '@torvi/ui';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { LoadError } from '#core/page/LoadError.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import CheckCircle from '~icons/ph/check-circle';
import Clock from '~icons/ph/clock';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { useEntryPage } from '../api/entries.ts';
import { Amount } from '../shared/Amount.tsx';
import { dueLabel } from '../shared/entryTexts.ts';
import { entriesLink } from '../shared/links.ts';
import { bandOf, billBands, lastBandDay } from './billBands.ts';
import { Strong } from './SalesCard.tsx';

interface BillsCardProps {
  bills: OpenBills;
  today: DayKey;
  onPay: (bill: FinanceEntry) => void;
}

/**
 * Shows the bills that are unpaid today, whichever month is selected. The totals cover all bills, the list only the
 * first ones.
 */
export function BillsCard({ bills, today, onPay }: BillsCardProps) {
  const money = useMoney();
  const bands = billBands(bills, today);
  // What is open beyond the bands. With 100000 cents open in total and bands of 20000, 15000 and
  // 25000, 40000 remain, so the footer appears. It then shows the full 100000, not the remainder;
  // without a remainder it would add nothing to the bands and is left out.
  const laterCents = bills.totalOpenCents - sumOf(bands, ({ amountCents }) => amountCents);
  return (
    <Card>
      <CardHeader
        title="Contas a pagar"
        subtitle="Em aberto hoje. Cada conta aparece em uma faixa só."
        action={
          <TextLink
            to={entriesLink({ type: 'expense', situation: 'abertas' })}
            arrow
            className="text-label"
          >
            Ver todas
          </TextLink>
        }
        className="pb-3.5"
      />
      <div className="grid border-y border-line max-sm:divide-y sm:grid-cols-3 sm:divide-x divide-line">
        {bands.map((band) => (
          <BandLink key={band.key} band={band} />
        ))}
      </div>
      <BillList bands={bands} today={today} onPay={onPay} />
      {laterCents > 0 && (
        <p className="border-t border-line px-4 py-3 text-label text-ink-2 sm:px-5">
          Total em aberto, incluindo os próximos meses:{' '}
          <Strong>{money(bills.totalOpenCents)}</Strong>
        </p>
      )}
    </Card>
  );
}

/**
 * Derived from what `billBands` returns, so a change to the band's shape reaches the components
 * below without a second definition.
 */
type Band = ReturnType<typeof billBands>[number];

/**
 * Links to the entries that the band covers, through the band's own `filters`.
 */
function BandLink({ band: { key, label, count, amountCents, range, filters } }: { band: Band }) {
  // The count matters as well as the key: an overdue band with 0 bills must not look like an
  // alarm. With 2 bills it gets the danger background and the icon.
  const isLate = key === 'overdue' && count > 0;
  // Milder than `isLate`: it changes just the color of the label.
  const isSoon = key === 'next7Days' && count > 0;
  return (
    <Link
      to={entriesLink(filters)}
      className={cx(
        'grid min-w-0 items-center gap-x-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast max-sm:grid-cols-[minmax(0,1fr)_auto] sm:px-5 sm:py-3',
        isLate ? 'bg-danger-soft text-danger' : 'hover:bg-surface-2',
      )}
    >
      <span
        className={cx(
          'flex items-center gap-1.25 text-label font-medium',
          isSoon ? 'text-warning' : !isLate && 'text-ink-2',
        )}
      >
        {isLate && <WarningCircle aria-hidden="true" className="size-4 shrink-0" />}
        {label}
      </span>
      <Amount
        cents={amountCents}
        ticker={false}
        className="font-figures text-figure-lg font-semibold max-sm:col-start-2 max-sm:row-span-2 max-sm:row-start-1"
      />
      <span className={cx('text-caption', !isLate && 'text-ink-3')}>
        {`${countLabel(count, 'conta', 'contas')} · ${range}`}
      </span>
    </Link>
  );
}

/**
 * Takes the computed bands in place of `bills`, so the list and the totals above it share the same
 * division.
 */
interface BillListProps extends Omit<BillsCardProps, 'bills'> {
  bands: readonly Band[];
}

function BillList({ bands, today, onPay }: BillListProps) {
  const canManage = usePermission('finance.manage');
  // Asks for pending expenses up to the end of the last band, oldest due date first. If there are
  // more than 30, the latest ones are those missing from the page, and overdue bills come first.
  // Widening the bands means that `lastBandDay` must move with them.
  const { data, error, refetch } = useEntryPage({
    type: 'expense',
    status: 'pending',
    to: lastBandDay(today),
    sort: 'date_asc',
    pageSize: 30,
  });

  // Decided from the bands, before the query result is looked at, so a company without open bills
  // sees this message at once instead of a skeleton or a load error.
  if (bands.every(({ count }) => count === 0)) {
    return (
      <EmptyState
        compact
        icon={<CheckCircle />}
        title="Nenhuma conta em aberto neste mês"
        description="Lance aluguel, fornecedores e contas fixas para ver o que vence."
      />
    );
  }
  // The error replaces the list only when there is no data at all. If a later reload fails, the
  // bills that were already loaded stay visible.
  if (!data) {
    if (error) return <LoadError flush error={error} onRetry={refetch} />;
    return (
      <div role="status" aria-label="Carregando as contas" className="grid gap-3 px-4 py-4 sm:px-5">
        <Skeleton className="h-10" />
        <Skeleton className="h-10" />
      </div>
    );
  }
  return (
    <div className="pb-1.5">
      {bands.map(({ key, label, filters, listed }) => {
        // Sorts the loaded bills into bands by due date, keeping the order of the query. With 5
        // bills found and `listed` at 3, the section shows the first 3 and a `+ 2` link to the
        // filtered entries; with 3 or fewer, there is no link.
        const found = data.items.filter(({ dueDate }) => bandOf(dueDate, today) === key);
        // A band without loaded bills gets no heading here, though its total still stands in the
        // row above.
        if (found.length === 0) return null;
        return (
          <section key={key} aria-label={label}>
            <h3 className="flex justify-between gap-3 px-4 pt-3 text-caption font-semibold text-ink-3 sm:px-5">
              {label}
              {found.length > listed && (
                <TextLink to={entriesLink(filters)} className="text-caption">
                  + {found.length - listed}
                </TextLink>
              )}
            </h3>
            <ul className="divide-y divide-line">
              {found.slice(0, listed).map((bill) => (
                <BillRow
                  key={bill.id}
                  bill={bill}
                  today={today}
                  onPay={canManage ? onPay : undefined}
                />
              ))}
            </ul>
          </section>
        );
      })}
    </div>
  );
}

/**
 * `BillList` passes `onPay` on only with the permission, so the row does not check it again.
 */
interface BillRowProps {
  bill: FinanceEntry;
  today: DayKey;
  /** Undefined: the member has no permission to pay bills. */
  onPay: ((bill: FinanceEntry) => void) | undefined;
}

/**
 * The link and the pay button are siblings, because a button inside a link would also trigger the
 * navigation.
 */
function BillRow({ bill, today, onPay }: BillRowProps) {
  // A `lockedReason` other than null disables the pay button, but the link to the entry keeps
  // working. Without a category color, the dot uses a neutral class.
  const { id, description, amountCents, dueDate, categoryColor, lockedReason } = bill;
  // The comparison is strict, so a bill due today is not late yet. The result sets the icon, the
  // color and the weight of the due text.
  const isLate = dueDate < today;
  // `||` instead of `??` makes an empty supplier name fall back to the counterparty too.
  const payee = bill.supplierName || bill.counterparty;
  const Icon = isLate ? WarningCircle : Clock;
  return (
    <li className="flex items-center gap-3 px-4 sm:px-5">
      <span
        aria-hidden="true"
        style={categoryColor ? { backgroundColor: categoryColor } : undefined}
        className={cx(
          'size-2 shrink-0 rounded-full max-sm:mt-4.5 max-sm:self-start',
          !categoryColor && 'bg-control',
        )}
      />
      <Link
        to={withQuery(paths.entries, { lancamento: id })}
        className="grid min-h-14 min-w-0 grow items-center gap-x-3 py-2.5 sm:grid-cols-[minmax(0,1fr)_auto] sm:py-1.75"
      >
        <span className="min-w-0">
          <span className="block font-medium wrap-anywhere sm:cut">{description}</span>
          <span
            className={cx(
              'flex items-start gap-1 text-caption',
              isLate ? 'font-semibold text-danger' : 'text-ink-3',
            )}
          >
            <Icon aria-hidden="true" className="mt-0.5 size-3.5 shrink-0" />
            <span className="min-w-0 wrap-anywhere sm:cut">
              {joined(' · ', [dueLabel(dueDate, today), payee])}
            </span>
          </span>
        </span>
        <Amount
          cents={amountCents}
          ticker={false}
          className="font-figures text-figure-md font-semibold max-sm:mt-0.5"
        />
      </Link>
      {onPay && (
        <Button
          size="sm"
          variant="soft"
          disabled={lockedReason !== null}
          aria-label={`Pagar ${description}`}
          onClick={() => onPay(bill)}
        >
          Pagar
        </Button>
      )}
    </li>
  );
}
