/*
 * Renders the same purchases in two layouts, as blocks that can be tapped or as a table. Both take
 * the same props, so the caller can choose one by screen size. They share `SupplierName`, which
 * handles a purchase without a supplier, and `ReceiptProgress`, which adds a bar to the status
 * while an order is partly received.
 */
import {
  countLabel,
  type DayKey,
  formatInteger,
  joined,
  type PurchaseSummary,
} from '@torvi/contracts';
import { PriceTag, ProgressBar } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { RecordTable } from '#core/page/RecordTable.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { PurchaseStatusBadge } from '#core/stock/statuses.tsx';
import { purchaseDay } from '#core/stock/texts.ts';

interface PurchaseRowsProps {
  purchases: readonly PurchaseSummary[];
  /**
   * Passed in, so that the rows use the same day as the filters.
   */
  today: DayKey;
}

/** Lists purchases on phones and tablets. */
export function PurchaseList({ purchases, today }: PurchaseRowsProps) {
  // `purchaseDay` gets the timezone of the company, not that of the device.
  const { timezone } = useMe().company;
  // The link is an empty layer stretched over the whole row, so a tap anywhere opens the purchase.
  // It needs `relative` on the `li`, or it would stretch over a larger ancestor, and an
  // `aria-label`, because it has no text. A purchase without an invoice number has no "NF" part in
  // its second line.
  return (
    <div className="border-y border-line bg-surface">
      <RowBlocks rows={purchases} as="ul" rowHeight={99}>
        {(purchase) => (
          <li
            key={purchase.id}
            className="relative grid grid-cols-1 gap-1 border-b border-line px-4 py-3 last:border-b-0"
          >
            <Link
              to={paths.purchase(purchase.id)}
              aria-label={`Abrir compra ${purchase.number}`}
              className="absolute inset-0 -outline-offset-2 active:bg-ink/4"
            />
            <span className="flex items-baseline justify-between gap-3">
              <SupplierName purchase={purchase} className="line-clamp-2 wrap-anywhere" />
              <PriceTag cents={purchase.totalCents} className="shrink-0" />
            </span>
            <span className="text-caption text-ink-2 tabular-nums">
              {joined(' · ', [
                `#${purchase.number}`,
                purchaseDay(purchase, today, timezone),
                purchase.invoiceNumber && `NF ${purchase.invoiceNumber}`,
                countLabel(purchase.itemsCount, 'item', 'itens'),
              ])}
            </span>
            <span className="mt-0.5 flex flex-wrap items-center gap-x-3 gap-y-1">
              <PurchaseStatusBadge status={purchase.status} size="md" />
              <ReceiptProgress purchase={purchase} />
            </span>
          </li>
        )}
      </RowBlocks>
    </div>
  );
}

/**
 * Lists purchases in a table, on desktops. On narrow desktops, supplier and invoice number have no separate columns.
 */
export function PurchaseTable({ purchases, today }: PurchaseRowsProps) {
  const { timezone } = useMe().company;
  // Supplier and invoice number are each rendered twice, and CSS shows one of the two: from `xl`
  // up in their own columns, below that under the purchase number and the date. The heads and the
  // cells of these columns must be hidden at the same width and stay in the same order, or the
  // values would stand under the wrong heads.
  return (
    <RecordTable
      label="Compras"
      rows={purchases}
      heads={
        <>
          <th className="xl:w-28">Compra</th>
          <th className="max-xl:hidden">Fornecedor</th>
          <th className="w-36 max-xl:hidden">Nota</th>
          <th className="w-32">Emissão</th>
          <th className="w-18 text-right">Itens</th>
          <th className="w-36 text-right">Total</th>
          <th className="w-44 xl:w-52 xl:pl-8!">Situação</th>
        </>
      }
    >
      {(purchase) => (
        <>
          <td className="tabular-nums">
            <Link to={paths.purchase(purchase.id)} className="font-medium">
              {`#${purchase.number}`}
            </Link>
            <span className="block text-label xl:hidden">
              <SupplierName purchase={purchase} className="line-clamp-2 wrap-anywhere" />
            </span>
          </td>
          <td className="max-xl:hidden">
            <SupplierName purchase={purchase} className="line-clamp-2 wrap-anywhere" />
          </td>
          <td className="cut text-label text-ink-2 tabular-nums max-xl:hidden">
            {purchase.invoiceNumber ? `NF ${purchase.invoiceNumber}` : '–'}
          </td>
          <td className="text-label text-ink-2">
            {purchaseDay(purchase, today, timezone)}
            {purchase.invoiceNumber && (
              <span className="cut block text-caption tabular-nums xl:hidden">
                NF {purchase.invoiceNumber}
              </span>
            )}
          </td>
          <td className="text-right text-label text-ink-2 tabular-nums">
            {formatInteger(purchase.itemsCount)}
          </td>
          <td className="text-right">
            <PriceTag cents={purchase.totalCents} />
          </td>
          <td className="xl:pl-8!">
            <span className="grid justify-items-start gap-1.5">
              <PurchaseStatusBadge status={purchase.status} size="md" />
              <ReceiptProgress purchase={purchase} />
            </span>
          </td>
        </>
      )}
    </RecordTable>
  );
}

/**
 * Takes the layout classes from the caller, so that a long name can be cut after two lines in both
 * layouts.
 */
function SupplierName({
  purchase: { supplierName },
  className,
}: {
  purchase: PurchaseSummary;
  /**
   * Applied only to a real name. The short text for a missing supplier has its own style and needs
   * no clamping.
   */
  className: string;
}) {
  // An empty name counts as missing, just like `null`.
  return supplierName ? (
    <span className={`${className} min-w-0 font-medium`}>{supplierName}</span>
  ) : (
    <span className="text-ink-3">Sem fornecedor</span>
  );
}

/**
 * Renders nothing for most purchases, so callers can place it beside the badge without a condition
 * of their own.
 */
function ReceiptProgress({ purchase }: { purchase: PurchaseSummary }) {
  const { status, receiveProgress, receivedPercent } = purchase;
  // Both conditions are needed: the purchase must still be ordered, and only a part of it may have
  // arrived. With nothing received, or in another status, the badge says enough.
  if (status !== 'ordered' || receiveProgress !== 'partial') return null;
  // `receivedPercent` is already a percentage, hence the maximum of 100: a value of 40 fills 40%
  // of the bar and reads "40% recebido".
  return (
    <span className="flex items-center gap-2 text-caption text-ink-2 tabular-nums">
      <ProgressBar
        value={receivedPercent}
        max={100}
        size="sm"
        tone="warning"
        className="w-12 xl:w-16"
      />
      {receivedPercent}% recebido
    </span>
  );
}
