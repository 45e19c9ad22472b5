import { formatDateTime, type Order, orderSourceLabels } from '@torvi/contracts';

/** Returns where an order came from, and the date and time of its creation. */
export function originLine(
  { isConditional, source, createdAt }: Pick<Order, 'isConditional' | 'source' | 'createdAt'>,
  timezone: string,
): string {
  const origin = isConditional ? 'Condicional' : orderSourceLabels[source];
  return `${origin} · ${formatDateTime(createdAt, timezone)}`;
}
