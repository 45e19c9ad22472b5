import {
  countLabel,
  type DayKey,
  formatDayMonthYear,
  formatMoney,
  formatQuantity,
  localDayKey,
  monthName,
  type PurchaseSummary,
  withNonBreakingSpaces,
} from '@torvi/contracts';

export const purchaseTitle = (number: number) => `Compra #${number}`;
export const inventoryCountTitle = (number: number) => `Contagem #${number}`;

/** Formats a day: "05/03/2025". Returns an empty text if there is none. */
export function formatDayKey(day: DayKey | null | undefined): string {
  return day ? formatDayMonthYear(day) : '';
}

/** Formats a day: "5 mar", or "5 mar 2024" if `today` is in another year. The text doesn't wrap. */
export function formatDayShort(day: DayKey | null | undefined, today?: DayKey): string {
  if (!day) return '';
  const [year = '', , date] = day.split('-');
  const short = `${Number(date)} ${monthName(day).slice(0, 3)}`;
  return withNonBreakingSpaces(today && !today.startsWith(year) ? `${short} ${year}` : short);
}

/** Formats the invoice date of a purchase, or the day on which the purchase was entered if there is no invoice date. */
export function purchaseDay(
  { issueDate, createdAt }: Pick<PurchaseSummary, 'issueDate' | 'createdAt'>,
  today: DayKey,
  timezone: string,
): string {
  return formatDayShort(issueDate ?? localDayKey(createdAt, timezone), today);
}

/** Formats the number of days until the stock runs out. Null: the product hasn't been sold. */
export function formatCoverageDays(days: number | null): string {
  if (days === null) return 'Sem venda';
  if (days < 1) return 'Menos de 1 dia';
  const whole = Math.floor(days);
  return whole > 365 ? 'Mais de 1 ano' : countLabel(whole, 'dia', 'dias');
}

/** Formats a quantity with its sign: "+3", "−2,5", "0". */
export function formatSignedQty(quantity: number): string {
  if (quantity === 0) return '0';
  return `${quantity > 0 ? '+' : '−'}${formatQuantity(Math.abs(quantity))}`;
}

/** Formats an amount in cents with its sign: "+ R$ 12,50", "− R$ 174,64". */
export const formatSignedMoney = (cents: number): string =>
  `${cents < 0 ? '−' : '+'} ${formatMoney(Math.abs(cents))}`;
