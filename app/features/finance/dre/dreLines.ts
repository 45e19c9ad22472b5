import {
  type DreLine,
  type DreReport,
  dreTotalsFields,
  formatDayMonthYear,
  percentChange,
} from '@torvi/contracts';
import { type DrePeriod, isRange } from './drePeriod.ts';

type Signed = Pick<DreLine, 'sign' | 'amountCents'>;

/**
 * Returns the amount of a line. Deductions and costs are always negative, even if the server sends a positive amount.
 */
export const dreLineAmount = ({ sign, amountCents }: Signed): number => signed(sign, amountCents);

const signed = (sign: DreLine['sign'], cents: number) =>
  sign === 'negative' ? 0 - Math.abs(cents) : cents;

export function drePreviousAmount(
  { previous }: Pick<DreReport, 'previous'>,
  { key, sign }: Pick<DreLine, 'key' | 'sign'>,
): number | null {
  const cents = previous?.totals[dreTotalsFields[key]];
  return cents === undefined ? null : signed(sign, cents);
}

/**
 * Returns the change from the previous period in percent. Rising costs give a positive value, although their amounts
 * are negative. Null: nothing to compare.
 */
export function dreLineChange(
  { sign }: Pick<DreLine, 'sign'>,
  current: number,
  previous: number | null,
): number | null {
  if (previous === null || (current === 0 && previous === 0)) return null;
  if (sign !== 'negative') return percentChange(current, previous);
  return percentChange(Math.abs(current), Math.abs(previous));
}

export function dreLinePrefix({ level, sign }: Pick<DreLine, 'level' | 'sign'>): string {
  if (level !== 'line') return '=';
  return { negative: '−', positive: '+', either: '±' }[sign];
}

export function previousLabel({ previous }: Pick<DreReport, 'previous'>, period: DrePeriod) {
  if (!previous || !isRange(period)) return 'Mês anterior';
  return `${formatDayMonthYear(previous.from)} a ${formatDayMonthYear(previous.to)}`;
}
