import { isTimeZone, zoneOffsetMinutes } from '@torvi/contracts';

/** "GMT−3", as clocks in that zone stand at that moment. Empty for a zone that this device doesn't know. */
export function gmtOffsetLabel(zone: string, now = Date.now()): string {
  if (!isTimeZone(zone)) return '';
  const offset = zoneOffsetMinutes(now, zone);
  const hours = Math.trunc(Math.abs(offset) / 60);
  const minutes = Math.abs(offset) % 60;
  const sign = offset < 0 ? '−' : '+';
  return `GMT${sign}${hours}${minutes > 0 ? `:${String(minutes).padStart(2, '0')}` : ''}`;
}
