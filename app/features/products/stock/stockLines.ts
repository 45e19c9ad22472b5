import { formatQuantity, joined, type StockItem, stockStatusLabels } from '@torvi/contracts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import type { StockMovementTarget } from '../shared/movements/typedMovement.ts';

/** Returns the line below a product's name on small screens, which have no columns for variant and status. */
export function stockSubtitle({
  status,
  variantName,
  manageStock,
  minStock,
}: Pick<StockItem, 'status' | 'variantName' | 'manageStock' | 'minStock'>): string {
  const isShort = status === 'low' || status === 'out';
  const facts = joined(' · ', [variantName, isShort && stockStatusLabels[status]]);
  if (facts) return facts;
  if (!manageStock) return 'Sem controle de estoque';
  return minStock === null ? 'Em estoque' : `Mínimo ${formatQuantity(minStock)}`;
}

/** Returns the data that the movement sheet needs. If the item is a variant, other variants can't be chosen. */
export function targetOf(item: StockItem): StockMovementTarget {
  const { productId, variantId, name, variantName, unit, stock } = item;
  if (variantId === null) return { productId, name, unit, stock };
  const variant = { key: variantId, name: variantName ?? 'Variação', stock };
  return { productId, name, unit, stock, variants: [variant], variantKey: variantId };
}

export function historyPath({ productId, variantId }: StockItem): string {
  return withQuery(paths.productMovements(productId), { variacao: variantId });
}
