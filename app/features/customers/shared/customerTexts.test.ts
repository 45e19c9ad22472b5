/*
 * Pins down the wording of birthdays, last purchases and payment receipts, with fixed clocks so
 * that results don't depend on the day of the run.
 */
import { formatMoney } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { balanceMessage, paymentReceiptMessage } from './customerMessages.ts';
import { formatBirthday, lastPurchaseLabel } from './customerTexts.ts';

// Someone born on 5 March 1990 is still 33 on the 4th. The years 1900 and 2030 give no age.
test.each([
  ['1900-03-05', '5 de março'],
  ['1990-03-05', '5 de março (33 anos)'],
  ['1990-03-04', '4 de março (34 anos)'],
  ['1901-03-04', '4 de março (123 anos)'],
  ['2030-01-01', '1 de janeiro'],
  [null, ''],
])('on 4 March 2024, the birthday %s reads "%s"', (birthDate, text) => {
  // Months count from zero here, so 2 is March.
  expect(formatBirthday(birthDate, new Date(2024, 2, 4))).toBe(text);
});

// 02:30 UTC on 5 February is still 23:30 on the 4th in São Paulo, hence 04/02.
test.each([
  [null, 'Ainda não comprou'],
  ['2024-03-04T12:00:00Z', 'Última compra ontem'],
  ['2024-03-02T12:00:00Z', 'Última compra há\u00a03\u00a0dias'],
  ['2024-02-05T02:30:00Z', 'Última compra em 04/02'],
])('the last purchase %s reads "%s"', (lastPurchaseAt, text) => {
  const now = '2024-03-05T12:00:00Z';
  expect(lastPurchaseLabel({ lastPurchaseAt }, now, 'America/Sao_Paulo')).toBe(text);
});

test('a receipt of a payment tells what is left to pay', () => {
  // The amount is in cents: -10_50 is a debt of R$ 10,50.
  const balance = balanceMessage(-10_50, formatMoney);
  expect(paymentReceiptMessage('Ana Souza', 'Maré', 'R$ 20,00', balance)).toBe(
    'Olá, Ana! Recebemos seu pagamento de R$ 20,00 na loja Maré. Obrigado! 💚\nSaldo em aberto: R$ 10,50.',
  );
  expect(balanceMessage(5_00, formatMoney)).toBe('Você tem R$ 5,00 de crédito na loja.');
  expect(balanceMessage(0, formatMoney)).toBe('Sua conta está zerada. ✅');
});
