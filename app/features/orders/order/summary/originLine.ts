import { formatDateTime, type Order, orderSourceLabels } from '@torvi/contracts';

/** Where an order came from, and when. */
export function originLine(
  { isConditional, source, createdAt }: Pick<Order, 'isConditional' | 'source' | 'createdAt'>,
  timezone: string,
): string {
  const origin = isConditional ? 'Condicional' : orderSourceLabels[source];
  return `${origin} · ${formatDateTime(createdAt, timezone)}`;
}
