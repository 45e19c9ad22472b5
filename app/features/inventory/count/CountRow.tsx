/*
 * Draws one line of a stock count in two layouts, a table row and a list item, built from the same
 * helpers. The loaded line is first merged with the local quantity that the counting store holds
 * for it, and the name, stock, difference and stepper all read the merged line. Typing and
 * stepping go back to `counting`, and the change in its store re-renders the row. A closed count
 * shows plain numbers in place of the stepper.
 */
import { formatQuantity, type InventoryCountItem, joined } from '@torvi/contracts';
import { Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import { useStore } from 'zustand';
import { ProductName } from '#core/stock/ProductName.tsx';
import type { CountLine } from '../api/count.ts';
import { CountDifference } from './CountDifference.tsx';
import { CountQtyStepper } from './CountQtyStepper.tsx';
import { type Counting, shownLine } from './counting.ts';

interface CountRowProps {
  /**
   * The line as it was loaded, without quantities that are still waiting to be sent.
   */
  line: CountLine;
  counting: Counting;
  /**
   * If false, the quantity can't be edited and pieces of orders aren't mentioned.
   */
  isOpen: boolean;
  canViewCost: boolean;
}

// Memoised, because thousands of lines may be loaded: typing or scanning re-renders only the changed line.
export const CountTableRow = memo(function CountTableRow({
  line: loaded,
  counting,
  isOpen,
  canViewCost,
}: CountRowProps) {
  // From here on, use the merged line. Reading `loaded` instead would show the quantity from
  // before the latest typing or scan.
  const line = useLine(counting, loaded);
  const ordered = isOpen && orderedText(line);
  return (
    <tr className="relative isolate border-t border-line [&>td]:px-2 [&>td]:py-2 [&>td]:first:pl-4 [&>td]:last:pr-4">
      <td>
        <Flash counting={counting} lineId={line.id} />
        <span className="flex items-center gap-3">
          <Thumbnail name={line.productName} src={line.thumbUrl} size={40} rounded="lg" />
          <span className="min-w-0 grow wrap-anywhere">
            <LineName line={line} />
            <span className="cut block text-caption text-ink-3">{codesOf(line)}</span>
          </span>
        </span>
      </td>
      <td title="Saldo do sistema" className="text-right text-ink-2 tabular-nums">
        {formatQuantity(systemQtyOf(line), line.unit)}
        {ordered && <span className="block text-caption text-ink-3">{ordered}</span>}
      </td>
      <td className="text-center">
        <Counted line={line} counting={counting} isOpen={isOpen} />
      </td>
      <td className="text-right text-label">
        <CountDifference line={line} canViewCost={canViewCost} />
      </td>
    </tr>
  );
});

/**
 * `memo` compares props by identity, so this saves work only while the parent passes the same
 * `line` and `counting` objects.
 */
export const CountRow = memo(function CountRow({
  line: loaded,
  counting,
  isOpen,
  canViewCost,
}: CountRowProps) {
  const line = useLine(counting, loaded);
  const ordered = isOpen && orderedText(line);
  return (
    <li className="relative isolate flex gap-3 border-b border-line p-3">
      <Flash counting={counting} lineId={line.id} />
      <Thumbnail name={line.productName} src={line.thumbUrl} size={44} />
      <div className="min-w-0 grow">
        <p className="wrap-anywhere">
          <LineName line={line} />
        </p>
        <p className="cut text-caption text-ink-3">{codesOf(line)}</p>
        <div className="mt-1.5 flex items-center narrow:flex-wrap justify-between gap-2">
          <p className="min-w-0 text-caption">
            <span className="block text-ink-2">
              Sistema {formatQuantity(systemQtyOf(line), line.unit)}
            </span>
            {ordered && <span className="block text-ink-3">{ordered}</span>}
            <CountDifference line={line} canViewCost={canViewCost} />
          </p>
          <Counted line={line} counting={counting} isOpen={isOpen} />
        </div>
      </div>
    </li>
  );
});

/**
 * Selects just this line's entry, so that a change to another line doesn't re-render the row. The
 * merge stays outside the selector, because a selector that returns a new object looks like a
 * change to zustand each time.
 */
function useLine(counting: Counting, line: CountLine): InventoryCountItem {
  return shownLine(
    line,
    useStore(counting.store, ({ lines }) => lines[line.id]),
  );
}

export const LineName = ({ line }: { line: InventoryCountItem }) => (
  <ProductName name={line.productName} variant={line.variantName} className="font-semibold" />
);

interface CountedProps extends Pick<CountRowProps, 'counting' | 'isOpen'> {
  line: InventoryCountItem;
}

/**
 * `step` gets the merged line, because added pieces build on the quantity on screen: "+" beside 5
 * gives 6. `type` needs just the id, since a typed quantity replaces the old one.
 */
function Counted({ line, counting, isOpen }: CountedProps) {
  const { id, countedQty, productName, variantName, unit } = line;
  if (!isOpen) {
    // Zero is a valid count and appears as a number. The dash is for lines that aren't counted.
    return (
      <span className="font-semibold tabular-nums">
        {countedQty === null ? '–' : formatQuantity(countedQty, unit)}
      </span>
    );
  }
  return (
    <CountQtyStepper
      lineId={id}
      value={countedQty}
      onChange={(quantity) => counting.type(id, quantity)}
      onStep={(pieces) => counting.step(line, pieces)}
      unit={unit}
      balance={systemQtyOf(line)}
      label={joined(' ', ['Contado de', productName, variantName])}
    />
  );
}

/** Highlights the line that was scanned last. The animation restarts with each scan. */
function Flash({ counting, lineId }: { counting: Counting; lineId: string }) {
  // Gives 0 for lines other than the scanned one, so a scan re-renders only the highlight it
  // leaves and the one it reaches. A repeated scan of the same line changes `seq`, and as the
  // `key` below it remounts the span.
  const seq = useStore(counting.store, ({ lastScan }) =>
    lastScan?.item.id === lineId ? lastScan.seq : 0,
  );
  if (seq === 0) return null;
  return (
    <span
      key={seq}
      aria-hidden="true"
      className="absolute inset-0 -z-1 animate-flash bg-success-soft motion-reduce:animate-flash-still motion-reduce:[--flash-from:0.6]"
    />
  );
}

/**
 * Expected quantity: the stock of now until the line is counted, then the stock noted at its
 * count. With `currentStock` 10 and `systemQty` 12, an uncounted line gives 10 and a counted one
 * 12. `applyLocalCounts` copies the current stock into `systemQty` at a first count, so the number
 * doesn't jump while the user types.
 */
const systemQtyOf = ({ countedQty, currentStock, systemQty }: InventoryCountItem) =>
  countedQty === null ? currentStock : systemQty;

/**
 * Explains why the expected quantity is higher than the product's stock: it includes pieces of orders that aren't
 * packed yet. False: there are no such pieces, or the stock has changed since the line was counted.
 */
const orderedText = (line: InventoryCountItem) =>
  line.orderedQty > 0 &&
  systemQtyOf(line) === line.currentStock &&
  `${formatQuantity(line.orderedQty, line.unit)} de pedidos`;

/**
 * A variant shows its SKU, or its barcode if the SKU is empty; other products show code and
 * barcode together. `||` is needed because an empty string must fall through too.
 */
function codesOf({ variantId, sku, code, barcode }: InventoryCountItem): string {
  const codes = variantId ? [sku || barcode] : [code, barcode];
  return joined(' · ', codes) || 'Sem código';
}
