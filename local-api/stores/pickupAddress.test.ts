import type { Company } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test.each([
  {
    pickup: 'Avenida Paulista, 1000, Loja 12',
    after: 'Rua Augusta, 900 - Loja 12, Bela Vista, São Paulo/SP',
  },
  { pickup: 'Banca da Rosa, Rua Augusta, 7', after: 'Banca da Rosa, Rua Augusta, 7' },
  { pickup: '', after: '' },
])("orders picked up at '$pickup' are at '$after' after the store has moved", async (places) => {
  const owner = await shop.signedIn();
  const save = async (path: string, body: object) =>
    (await owner<Company>(`PATCH /company${path}`, body)).body.settings.delivery;
  await save('', { street: 'Avenida Paulista', number: '1000' });
  const pickup = { enabled: true, address: places.pickup, instructions: 'Toque a campainha.' };
  const before = await save('/settings/delivery', { pickup });
  expect(await save('', { phone: '1122223333' })).toEqual(before);
  expect(await save('', { street: 'Rua Augusta', number: '900' })).toEqual({
    ...before,
    pickup: { ...pickup, address: places.after },
  });
});
