import {
  type AnalysisInfo,
  addDays,
  formatDayMonth,
  formatTime,
  type Instant,
  localDayKey,
} from '@torvi/contracts';

const freshMs = 10 * 60_000;

/**
 * Says when an analysis was calculated: "Atualizado hoje às 04:00". An analysis that was calculated on request in the
 * last ten minutes reads "Atualizado agora".
 */
export function updatedAtText(
  { generatedAt, source = 'live' }: Pick<AnalysisInfo, 'generatedAt'> & { source?: string },
  timezone: string,
  now: number,
): string {
  const at = Date.parse(generatedAt);
  if (Number.isNaN(at)) return '';
  if (source === 'live' && now - at < freshMs) return 'Atualizado agora';
  return `Atualizado ${dayAndTime(at, timezone, now)}`;
}

export const generatedAtText = (at: Instant, timezone: string, now: number) =>
  `Gerado ${dayAndTime(at, timezone, now)}`;

function dayAndTime(at: Instant, timezone: string, now: number): string {
  const [day, today] = [localDayKey(at, timezone), localDayKey(now, timezone)];
  const when =
    day === today ? 'hoje' : day === addDays(today, -1) ? 'ontem' : `em ${formatDayMonth(day)}`;
  return `${when} às ${formatTime(at, timezone)}`;
}
