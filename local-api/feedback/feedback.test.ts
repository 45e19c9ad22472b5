/*
 * Sends a blank and a valid message, then reads the collection itself, because the response holds
 * nothing but a thank-you text.
 */
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';
import { feedback } from './endpoints.ts';

const shop = testShop();

test('a message is kept with its sender, an empty one is refused', async () => {
  const call = await shop.signedIn('vendas@loja.example');
  const empty = await call('POST /feedback', { type: 'bug', message: '  ' });
  expect(empty.body.error.details?.fields).toEqual({ message: 'Escreva sua mensagem' });
  const sent = { message: ' O recibo não abriu ', pageUrl: 'https://torvi.example/vender' };
  expect((await call('POST /feedback', sent)).status).toBe(200);
  // No type was sent: the schema fills in 'other' and trims the text. One match means the refused
  // message wasn't stored.
  expect(feedback.all(shop.api.db)).toMatchObject([
    { type: 'other', message: 'O recibo não abriu', pageUrl: sent.pageUrl },
  ]);
});
