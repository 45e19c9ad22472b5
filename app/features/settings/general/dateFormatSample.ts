import type { GeneralSettings } from '@torvi/contracts';

/** A date of the device's calendar, written in one of the formats. */
export function dateFormatSample(format: GeneralSettings['dateFormat'], date: Date): string {
  const [day, month] = [date.getDate(), date.getMonth() + 1].map((part) =>
    String(part).padStart(2, '0'),
  );
  const year = date.getFullYear();
  if (format === 'yyyy-MM-dd') return `${year}-${month}-${day}`;
  return format === 'MM/dd/yyyy' ? `${month}/${day}/${year}` : `${day}/${month}/${year}`;
}
