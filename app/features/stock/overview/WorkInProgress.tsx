/*
 * Renders a card for purchases on their way and stock counts still open, and nothing at all when
 * there is neither. WorkInProgress starts both reads and waits for the first result of each. Then
 * it hands the purchase totals and list to a single row, and at most two counts to a row each.
 * Every row is one large link, so the card changes no data itself. `today` is passed down to the
 * purchase text, where the expected date is formatted against it.
 */
import {
  countLabel,
  type DayKey,
  formatQuantity,
  type InventoryCount,
  joined,
  type PurchaseListTotals,
  type PurchaseSummary,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { Card, CardHeader, IconTile, ProgressBar, Skeleton } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { isFirstRead } from '#core/query/isFirstRead.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { formatDayShort } from '#core/stock/texts.ts';
import { useInventoryList } from '#features/inventory/api/counts.ts';
import { usePurchaseList } from '#features/purchases/api/purchases.ts';
import ArrowRight from '~icons/ph/arrow-right';
import ClipboardText from '~icons/ph/clipboard-text-fill';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';

/**
 * Shared by both kinds of row so that they line up. The negative offset draws the focus outline
 * inside the row, where neighbouring rows can't cover it.
 */
const rowClasses =
  'flex items-start gap-3 border-t border-line px-4 py-3.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5';

/** Shows purchases that haven't arrived yet, and unfinished stock counts. */
export function WorkInProgress({ today }: { today: DayKey }) {
  // The permission goes in as an argument, because a hook can't be called conditionally.
  const ordered = usePurchaseList({ status: 'ordered' }, usePermission('purchases.manage'));
  const open = useInventoryList('open', usePermission('inventory.manage'));
  // This return has to stay below both reads, or the number of hooks would differ between renders.
  // One skeleton stands for both, so the card doesn't appear with one half and then grow.
  if ([ordered, open].some(isFirstRead)) return <Skeleton className="h-65 rounded-2xl" />;

  // A read without data counts as empty, so its half is left out while the other still shows.
  const counts = open.data?.items ?? [];
  // The totals are taken from the first page. The chaining covers missing data as well as an empty
  // list of pages.
  const totals = ordered.data?.pages[0]?.totals;
  // The check for undefined also narrows `totals` for the JSX below, which works only while both
  // are constants.
  const awaitsGoods = totals !== undefined && totals.count > 0;
  if (!awaitsGoods && counts.length === 0) return null;

  return (
    <Card>
      <CardHeader title="Em andamento" className="pb-3.5 sm:pb-4" />
      {awaitsGoods && (
        <OrderedPurchases totals={totals} purchases={ordered.data?.items ?? []} today={today} />
      )}
      {counts.slice(0, 2).map((count) => (
        <OpenCount key={count.id} count={count} />
      ))}
    </Card>
  );
}

interface OrderedPurchasesProps {
  totals: PurchaseListTotals;
  /**
   * Only the first two are named in the row. The number of purchases comes from `totals`, so it
   * can be larger than this list.
   */
  purchases: readonly PurchaseSummary[];
  today: DayKey;
}

function OrderedPurchases({ totals, purchases, today }: OrderedPurchasesProps) {
  return (
    <Link to={withQuery(paths.purchases, { situacao: 'ordered' })} className={rowClasses}>
      <IconTile tone="info" className="size-10 rounded-lg [&_svg]:size-5">
        <ShoppingCart />
      </IconTile>
      <span className="min-w-0 grow">
        <span className="flex flex-wrap justify-between gap-x-3">
          <span className="font-semibold">
            {countLabel(totals.count, 'compra a receber', 'compras a receber')}
          </span>
          <Money cents={totals.totalCents} />
        </span>
        <span className="block text-caption text-ink-2">
          {purchases
            .slice(0, 2)
            .map((purchase) => purchaseText(purchase, today))
            .join(' · ')}
        </span>
      </span>
    </Link>
  );
}

function purchaseText({ number, supplierName, expectedDate }: PurchaseSummary, today: DayKey) {
  // Without an expected date this is an empty value, which `joined` is relied on to leave out. The
  // non-breaking spaces keep the bracketed date on one line.
  const expected =
    expectedDate && withNonBreakingSpaces(`(prevista ${formatDayShort(expectedDate, today)})`);
  return joined(' ', [`#${number}`, supplierName, expected]);
}

function OpenCount({ count: { id, name, summary } }: { count: InventoryCount }) {
  // A count without items gives the bar a maximum of 1, so it stands at 0 of 1 and not at 0 of 0.
  // The text below still shows the real total.
  const { countedItems, itemsTotal } = summary;
  return (
    <Link to={paths.stockCount(id)} className={rowClasses}>
      <IconTile tone="warning" className="size-10 rounded-lg [&_svg]:size-5">
        <ClipboardText />
      </IconTile>
      <span className="min-w-0 grow">
        <span className="flex justify-between gap-3">
          <span className="cut font-semibold">{name}</span>
          <span className="flex shrink-0 items-center gap-1.5 text-label font-semibold text-primary-strong">
            Continuar
            <ArrowRight aria-hidden="true" className="size-4" />
          </span>
        </span>
        <ProgressBar
          size="sm"
          tone="primary"
          value={countedItems}
          max={itemsTotal || 1}
          className="my-1.5"
        />
        <span className="text-caption text-ink-2">
          {formatQuantity(countedItems)} de {formatQuantity(itemsTotal)}
        </span>
      </span>
    </Link>
  );
}
