import { formatQuantity } from '@torvi/contracts';

/** Formats a number of items: "1 item", "2 itens", "0,35 itens". */
export const itemsLabel = (count: number) =>
  `${formatQuantity(count)} ${count === 1 ? 'item' : 'itens'}`;
