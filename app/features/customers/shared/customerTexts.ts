import {
  type Customer,
  countLabel,
  formatAddress,
  formatCep,
  formatDayMonthLong,
  formatRelativeTime,
  type Instant,
  MONTH_NAMES,
  placeholderBirthYear,
} from '@torvi/contracts';

/** "5 de março (34 anos)", by the calendar of this device. */
export function formatBirthday(birthDate: string | null, now = new Date()): string {
  if (!birthDate) return '';
  const [year = 0, month = 0, day = 0] = birthDate.split('-').map(Number);
  const text = formatDayMonthLong(birthDate);
  if (year <= placeholderBirthYear) return text;

  const thisMonth = now.getMonth() + 1;
  const isStillToCome = thisMonth < month || (thisMonth === month && now.getDate() < day);
  const age = now.getFullYear() - year - (isStillToCome ? 1 : 0);
  return age >= 0 && age < 130 ? `${text} (${countLabel(age, 'ano', 'anos')})` : text;
}

/** 3 → "março"; empty for what is no month. */
export function monthNameOf(month: number): string {
  return MONTH_NAMES[month - 1] ?? '';
}

/** "Última compra há 3 dias", "Última compra em 05/03". */
export function lastPurchaseLabel(
  { lastPurchaseAt }: Pick<Customer, 'lastPurchaseAt'>,
  now: Instant,
  timezone: string,
): string {
  if (!lastPurchaseAt) return 'Ainda não comprou';
  const when = formatRelativeTime(lastPurchaseAt, now, timezone);
  return `Última compra ${/^\d/.test(when) ? 'em ' : ''}${when}`;
}

export function customerAddress(customer: Customer): string {
  return formatAddress({ ...customer, zipCode: formatCep(customer.zipCode) });
}
