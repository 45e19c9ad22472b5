import { formatQuantity, type StockInsightsReport } from '@torvi/contracts';

/** "12 un." and "1,5 kg". */
export function piecesText(quantity: number, unit = 'un'): string {
  return formatQuantity(quantity, unit) + (unit === 'un' ? ' un.' : '');
}

/** What to buy, as a message to a supplier. */
export function restockList({ days, restock }: Pick<StockInsightsReport, 'days' | 'restock'>) {
  const lines = restock.map(({ name, variantName, suggestedQty, unit }) => {
    const goods = variantName ? `${name} (${variantName})` : name;
    return `• ${goods}: ${piecesText(suggestedQty, unit)}`;
  });
  return [`Lista de reposição (${days} dias de vendas)`, ...lines].join('\n');
}
