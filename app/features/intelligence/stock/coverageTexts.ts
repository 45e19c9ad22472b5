import {
  addDays,
  countLabel,
  type DayKey,
  formatDayMonth,
  formatDayMonthYear,
  formatNumber,
  roundToDecimals,
  type StockCoverageItem,
} from '@torvi/contracts';

type Covered = Pick<StockCoverageItem, 'status' | 'coverageDays' | 'stockoutDate'>;

export const daysText = (days: number) => countLabel(days, 'dia', 'dias');

/** Says how long the stock will last: "4,6 dias de estoque". */
export function coverageText({ status, coverageDays }: Covered): string {
  if (status === 'ruptura') return 'Esgotado';
  if (coverageDays === null) return 'Sem venda em 30 dias';
  if (coverageDays < 1) return 'Menos de 1 dia';
  return `${daysText(roundToDecimals(coverageDays, coverageDays < 10 ? 1 : 0))} de estoque`;
}

/** Says when the stock will run out: "Acaba em 14/03". Null: unknown, because the variant doesn't sell. */
export function stockoutText({ status, stockoutDate }: Covered, today: DayKey): string | null {
  if (status === 'ruptura') return 'Esgotado';
  if (!stockoutDate) return null;
  if (stockoutDate <= today) return 'Acaba hoje';
  if (stockoutDate === addDays(today, 1)) return 'Acaba amanhã';
  // Dates about a year ahead include the year. Otherwise, they would look like dates in the coming weeks.
  const isFar = stockoutDate > addDays(today, 364);
  return `Acaba em ${isFar ? formatDayMonthYear(stockoutDate) : formatDayMonth(stockoutDate)}`;
}

/** Formats the average sales per day, or per month for variants that rarely sell: "0,8 por dia", "1,5 por mês". */
export function salesRateText(dailyAvg: number): string {
  if (dailyAvg <= 0) return 'sem venda';
  return dailyAvg < 0.1
    ? `${formatNumber(dailyAvg * 30)} por mês`
    : `${formatNumber(dailyAvg)} por dia`;
}
