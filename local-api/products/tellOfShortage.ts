import { stockStatusOf } from '@torvi/contracts';
import { lowStockNews } from '../notifications/news.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import type { StockedItem } from './stockedItems.ts';

/** Tells the team once when a balance falls to its minimum, and once more when nothing is left. */
export function tellOfShortage(sender: Sender, item: StockedItem, stock: number) {
  const status = stockStatusOf({ ...item, stock });
  const isShort = status === 'low' || status === 'out';
  if (stock >= item.stock || !isShort || status === stockStatusOf(item)) return;

  const { product, variant, minStock } = item;
  const name = variant ? `${product.name} (${variant.name})` : product.name;
  sender.outbox.publish(product.companyId, 'stock.low', {});
  notify(sender, product.companyId, lowStockNews({ ...product, name, stock, minStock }));
}
