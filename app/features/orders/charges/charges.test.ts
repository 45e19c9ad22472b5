import { type Charge, withNonBreakingSpaces } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { aCharge } from '../shared/testing.ts';
import { chargeTime, netLine } from './chargeRowTexts.ts';
import { chargeEvents } from './detail/chargeEvents.ts';

const now = Date.parse('2024-03-05T15:00:00Z');
const money = (cents: number) => `R$ ${cents / 100}`;

test.each<{ time: string; charge: Partial<Charge> }>([
  { time: 'Vence em 3 dias', charge: { method: 'boleto', expiresAt: '2024-03-08T15:00:00Z' } },
  { time: 'Expira em 30 min', charge: { expiresAt: '2024-03-05T15:30:00Z' } },
  { time: withNonBreakingSpaces('Há 1 h'), charge: { expiresAt: '2024-03-05T14:30:00Z' } },
  {
    time: withNonBreakingSpaces('Há 1 h'),
    charge: { status: 'paid', expiresAt: '2024-03-05T15:30:00Z' },
  },
])('$time', ({ time, charge }) => {
  expect(chargeTime(aCharge(charge), now, 'America/Sao_Paulo')).toBe(time);
});

test.each([
  { line: 'líquido R$ 99', feeCents: 1_00, netCents: 99_00 },
  { line: 'taxa R$ 0', feeCents: 0, netCents: null },
  { line: '', feeCents: null, netCents: null },
])('under a paid amount stands "$line"', ({ line, ...told }) => {
  expect(netLine(aCharge({ status: 'paid', ...told }), money)).toBe(line);
});

test('a charge that was refunded tells its whole way, the latest first', () => {
  const refunded = aCharge({
    status: 'refunded',
    paidAt: '2024-03-05T14:10:00Z',
    refundedAt: '2024-03-05T14:40:00Z',
    lastSyncedAt: '2024-03-05T14:40:00Z',
  });
  expect(chargeEvents(refunded, money).map(({ title }) => title)).toEqual([
    'Última consulta ao provedor',
    'Estornada',
    'Pagamento confirmado',
    'Cobrança criada',
  ]);
  const partly = chargeEvents({ ...refunded, amountCents: 200_00, refundedCents: 150_00 }, money);
  expect(partly[1]?.text).toContain('R$ 150 voltaram');
});

test('a charge that nobody paid in time ended with its deadline', () => {
  const expiresAt = '2024-03-05T14:30:00Z';
  const [last] = chargeEvents(aCharge({ status: 'expired', expiresAt }), money);
  expect(last).toMatchObject({ title: 'Expirou sem pagamento', at: expiresAt });
});
