/*
 * Builds the plain text of a restock list, with a heading, one line per item and a closing line
 * for items that the report counts but doesn't contain.
 */
import { countLabel, goodsName, type StockInsightsReport } from '@torvi/contracts';
import { piecesText } from '#core/quantity/quantities.ts';

export function restockMessage({
  days,
  restock,
  restockCount,
}: Pick<StockInsightsReport, 'days' | 'restock' | 'restockCount'>) {
  const lines = restock.map(
    (item) => `• ${goodsName(item)}: ${piecesText(item.suggestedQty, item.unit)}`,
  );
  const missing = restockCount - restock.length;
  // An empty array adds no blank line at the end.
  const end = missing > 0 ? [`e mais ${countLabel(missing, 'item', 'itens')}`] : [];
  return [`Lista de reposição (${days} dias de vendas)`, ...lines, ...end].join('\n');
}
