import type { OrderEvent } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder } from '../../shared/testing.ts';
import { eventActorText, eventMessageText, eventTexts } from './historyTexts.ts';

test.each([
  { type: 'created', toStatus: 'completed', title: 'Venda registrada' },
  { type: 'status_changed', toStatus: 'shipped', title: 'Saiu para entrega' },
  { type: 'status_changed', toStatus: 'open', title: 'Novo pedido' },
  { type: 'status_changed', toStatus: null, title: 'Situação alterada' },
  { type: 'payment_chargeback_opened', toStatus: null, title: 'Payment chargeback opened' },
])('$type to $toStatus reads "$title"', ({ title, ...event }) => {
  expect(eventTexts(event as OrderEvent, anOrder()).title).toBe(title);
});

test.each([
  { message: 'Pedido recebido pelo catálogo online. Troco para 50', shown: 'Troco para 50' },
  { message: 'Pedido recebido pelo catálogo online.', shown: '' },
  { message: 'Cobrança online gerada (Pix): R$ 89,90', shown: 'Pix: R$ 89,90' },
  { message: 'Pix — R$ 10,00', shown: 'Pix: R$ 10,00' },
  { message: null, shown: '' },
])('"$message" reads "$shown"', ({ message, shown }) => {
  expect(eventMessageText(message)).toBe(shown);
});

test('people act by name, the service by itself', () => {
  expect(['Bia', 'Sistema', null].map(eventActorText)).toEqual(['por Bia', 'Sistema', '']);
});
