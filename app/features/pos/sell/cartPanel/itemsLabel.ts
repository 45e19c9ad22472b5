import { formatQuantity } from '@torvi/contracts';

/** Returns "1 item", "2 itens" or "0,35 itens". */
export const itemsLabel = (count: number) =>
  `${formatQuantity(count)} ${count === 1 ? 'item' : 'itens'}`;
