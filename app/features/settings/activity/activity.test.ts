// @vitest-environment happy-dom
import type { AuditEntry } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { actorName, dayHeading, groupByDay, summaryText } from './entryTexts.ts';
import { startOfPeriod } from './filters.ts';

/**
 * Three hours behind UTC on the dates used here, so a day of the store begins at 03:00Z.
 */
const zone = 'America/Sao_Paulo';
/**
 * Noon on 10 March in the store. It is passed to dayHeading so that "Hoje" and "Ontem" don't
 * depend on the day the tests run.
 */
const now = '2025-03-10T15:00:00Z';

test('a period begins with a day of the store', () => {
  expect(startOfPeriod('today', '2025-03-10', zone)).toBe('2025-03-10T03:00:00.000Z');
  // Today counts as one of the seven days: 4 to 10 March.
  expect(startOfPeriod('7d', '2025-03-10', zone)).toBe('2025-03-04T03:00:00.000Z');
  expect(startOfPeriod('all', '2025-03-10', zone)).toBe('');
});

test('what happened late in the evening stands under its own day', () => {
  // Only the id and the time matter for grouping, so the cast spares the other fields.
  const at = (id: string, occurredAt: string) => ({ id, occurredAt }) as AuditEntry;
  // Entry b falls on 10 March in UTC, but at 23:30 on 9 March in the store. Entry c, half an hour
  // later, is exactly midnight and already belongs to the new day.
  const days = groupByDay(
    [
      at('c', '2025-03-10T03:00:00Z'),
      at('b', '2025-03-10T02:30:00Z'),
      at('a', '2025-03-08T12:00Z'),
    ],
    zone,
  );
  expect(
    days.map(({ day, entries }) => [dayHeading(day, zone, now), entries.map(({ id }) => id)]),
  ).toEqual([
    ['Hoje', ['c']],
    ['Ontem', ['b']],
    ['08/03/2025', ['a']],
  ]);
});

test.each([
  { actorType: 'admin', name: 'Rui', shown: 'Suporte Torvi (Rui)' },
  { actorType: 'admin', name: null, shown: 'Suporte Torvi' },
  { actorType: 'public', name: 'Bia', shown: 'Cliente pelo catálogo' },
  { actorType: 'user', name: 'Ana', shown: 'Ana' },
  { actorType: 'user', name: null, shown: 'Alguém da equipe' },
] as const)('$actorType $name is $shown', ({ actorType, name, shown }) => {
  // No email is given, so a user without a name gets the general wording.
  expect(actorName({ actorType, actorName: name, actorEmail: null })).toBe(shown);
});

test.each([
  {
    action: 'settings.receipt_updated',
    summary: 'Configurações de recibo alteradas',
    shown: undefined,
  },
  {
    action: 'settings.pricing_updated',
    summary: 'Configurações de preço alteradas',
    shown: 'Configurações de preço alteradas',
  },
  { action: 'sale.completed', summary: 'Registrou uma venda', shown: undefined },
  { action: 'sale.completed', summary: 'Venda #12', shown: 'Venda #12' },
])('"$summary" of $action', ({ action, summary, shown }) => {
  // A summary is hidden for one settings action and kept for another, although both are worded
  // alike, so the wording alone can't decide.
  expect(summaryText({ action, summary })).toBe(shown);
});
