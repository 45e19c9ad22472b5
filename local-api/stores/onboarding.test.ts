import type { Company } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('every member puts cards away for the whole store, and changes nothing else', async () => {
  const owner = await shop.signedIn();
  await owner('PATCH /company/onboarding', { completedTour: true });
  const seller = await shop.signedIn('vendas@loja.example');
  for (const dismissCard of ['fiado', 'setup', 'fiado']) {
    expect((await seller('PATCH /company/onboarding', { dismissCard })).status).toBe(200);
  }
  expect((await owner<Company>('GET /company')).body.onboarding).toEqual({
    dismissedCards: ['fiado', 'setup'],
    completedTour: true,
  });
  expect((await seller('PATCH /company/onboarding', { dismissCard: 'x'.repeat(41) })).status).toBe(
    422,
  );
});
