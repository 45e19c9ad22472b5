import { formatQuantity, lineTotalCents, quantityPrefix, variantText } from '@torvi/contracts';
import { Collapsible, PriceTag } from '@torvi/ui';
import type { CartLine } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { cartItemsCount } from '../cart/useCartTotals.ts';

export function SaleItemsSummary({ defaultOpen }: { defaultOpen: boolean }) {
  const lines = useCartStore((cart) => cart.lines);
  return (
    <Collapsible
      // The new key resets the section to `defaultOpen` when the layout changes between phone and PC.
      key={String(defaultOpen)}
      flush
      defaultOpen={defaultOpen}
      title={`Itens da venda (${formatQuantity(cartItemsCount(lines))})`}
    >
      <ul className="-mx-4 grid max-h-72 grid-cols-[auto_minmax(0,1fr)] items-baseline gap-x-3 gap-y-4.5 overflow-y-auto px-4 pt-1 text-label">
        {lines.map((line) => (
          <SoldLine key={line.key} line={line} />
        ))}
      </ul>
    </Collapsible>
  );
}

function SoldLine({ line }: { line: CartLine }) {
  const { quantity, unit, name, variantName, unitPriceCents } = line;
  const variant = variantText(variantName);
  return (
    <li className="contents">
      <span className="text-ink-3 tabular-nums">{quantityPrefix(quantity, unit)}</span>
      <span className="flex items-baseline gap-3">
        <span className="min-w-0 grow">
          <span className="line-clamp-2 wrap-anywhere">{name}</span>
          {variant && <span className="block text-caption text-ink-3">{variant}</span>}
        </span>
        <PriceTag cents={lineTotalCents(quantity, unitPriceCents)} className="shrink-0 text-body" />
      </span>
    </li>
  );
}
