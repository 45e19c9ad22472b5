/*
 * Covers offsets with and without minutes, zero, and an unknown zone.
 */
import { expect, test } from 'vitest';
import { gmtOffsetLabel } from './gmtOffsetLabel.ts';

test.each([
  { zone: 'America/Noronha', label: 'GMT−2' },
  { zone: 'America/St_Johns', label: 'GMT−3:30' },
  { zone: 'Asia/Kathmandu', label: 'GMT+5:45' },
  { zone: 'UTC', label: 'GMT+0' },
  { zone: 'America/Pasargada', label: '' },
])('$zone is "$label"', ({ zone, label }) => {
  // The fixed time is in January because St. John's moves to GMT−2:30 in summer.
  expect(gmtOffsetLabel(zone, Date.parse('2026-01-15T12:00:00Z'))).toBe(label);
});
