/*
 * Checks the texts that describe a charge, with a fixed clock and timezone so that the results
 * don't depend on the machine.
 */
import type { Charge } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { aCharge } from '../testing.ts';
import { chargeLabel, chargeStatusLine } from './chargeTexts.ts';

/**
 * This is 12:00 in São Paulo, three hours behind UTC, so an expiry at 15:30Z reads "em 30 min, às
 * 12:30".
 */
const now = Date.parse('2024-03-05T15:00:00Z');
const money = (cents: number) => `R$ ${cents / 100}`;

test.each<{ line: string; charge: Partial<Charge> }>([
  {
    line: 'Paga em 05/03, 11:30 · taxa R$ 1 · líquido R$ 99',
    charge: { status: 'paid', paidAt: '2024-03-05T14:30:00Z', feeCents: 1_00, netCents: 99_00 },
  },
  { line: 'Gerada em 05/03, 11:00', charge: { status: 'pending' } },
  {
    line: 'Expira em 30 min, às 12:30',
    charge: { status: 'pending', expiresAt: '2024-03-05T15:30:00Z' },
  },
  {
    line: 'Venceu em 05/03, 11:59',
    charge: { status: 'pending', method: 'boleto', expiresAt: '2024-03-05T14:59:00Z' },
  },
  { line: 'Cancelada: Sem saldo', charge: { status: 'canceled', failureReason: 'Sem saldo' } },
  { line: 'Pagamento recusado pelo provedor.', charge: { status: 'failed' } },
])('$line', ({ line, charge }) => {
  expect(chargeStatusLine(aCharge(charge), 'America/Sao_Paulo', now, money)).toBe(line);
});

// `paidWith` wins over the method the charge was created for, and the instalments are added to its
// name.
test('a charge goes by what it was paid with', () => {
  const paid = aCharge({ paidWith: 'debit_card', installments: 3, providerLabel: 'Asaas' });
  expect(chargeLabel(paid)).toBe('Cartão de débito em 3x · Asaas');
});
