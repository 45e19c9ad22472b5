import { isTimeZone, zoneOffsetMinutes } from '@torvi/contracts';

/** Returns a time zone's offset from GMT at the time `now`: "GMT−3". Empty: the device doesn't know the time zone. */
export function gmtOffsetLabel(zone: string, now = Date.now()): string {
  if (!isTimeZone(zone)) return '';
  const offset = zoneOffsetMinutes(now, zone);
  const hours = Math.trunc(Math.abs(offset) / 60);
  const minutes = Math.abs(offset) % 60;
  const sign = offset < 0 ? '−' : '+';
  return `GMT${sign}${hours}${minutes > 0 ? `:${String(minutes).padStart(2, '0')}` : ''}`;
}
