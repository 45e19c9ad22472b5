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

/** Formats a birthday with the current age: "5 de março (34 anos)". Without a known year, the age is left out. */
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

/** Returns the Portuguese name of a month from 1 to 12, else an empty string. */
export function monthNameOf(month: number): string {
  return MONTH_NAMES[month - 1] ?? '';
}

/** Returns "Última compra há 3 dias", or "Última compra em 05/03" for older purchases. */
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
