/*
 * Shows one variant as a row that can only be tapped: the tap reports the key, and the editing
 * happens in the sheet. The row displays what applies in effect, so an empty price gives way to
 * the product's price and a missing balance to the typed stock.
 */
import { formatMoney, joined } from '@torvi/contracts';
import { Badge, cx, ListItem } from '@torvi/ui';
import { memo } from 'react';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import type { VariantRowProps } from './variantRow.ts';

/**
 * Limited to what the row displays, because a change to any other prop would re-render it for
 * nothing.
 */
interface VariantListRowProps
  extends Pick<
    VariantRowProps,
    'variant' | 'balance' | 'basePriceCents' | 'manageStock' | 'unit' | 'skuFault' | 'barcodeFault'
  > {
  onOpen: (key: string) => void;
}

// Memoised, so that typing in the sheet of one variant doesn't re-render the rows of the others.
export const VariantListRow = memo(function VariantListRow({
  variant,
  balance,
  basePriceCents,
  manageStock,
  unit,
  skuFault,
  barcodeFault,
  onOpen,
}: VariantListRowProps) {
  const { key, values, sku, barcode, priceCents, stock, isActive } = variant;
  const price = formatMoney(priceCents ?? basePriceCents);
  // Only a missing balance falls back to the typed stock. A balance of 0 is kept and shows in red.
  const quantity = balance ?? stock;
  // One message at a time: a fault in the SKU hides the one in the barcode.
  const fault = skuFault ?? barcodeFault;
  return (
    <li className="border-t border-line">
      <ListItem
        title={<span className="line-clamp-2 whitespace-normal">{joinVariantValues(values)}</span>}
        badge={!isActive && <Badge>Inativa</Badge>}
        subtitle={
          <>
            {joined(' · ', [price, sku, barcode])}
            {fault && (
              <span className="block font-medium whitespace-normal text-danger">{fault}</span>
            )}
          </>
        }
        trailing={
          manageStock && (
            <span
              className={cx(
                'font-semibold tabular-nums',
                quantity <= 0 ? 'text-danger' : 'text-ink',
              )}
            >
              {formatStockQty(quantity, unit)}
            </span>
          )
        }
        onClick={() => onOpen(key)}
      />
    </li>
  );
});
