import type { AiStatus, ProductCategory, ProductSuggestion, UploadedImage } from '@torvi/contracts';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';
import { suggest } from './suggest.ts';

const shop = testShop();

test.each([
  {
    clues: {
      said: ['legging preta de cintura alta, tecido suplex, do P ao GG'],
      fileName: 'IMG_1.jpg',
    },
    name: 'Legging preta de cintura alta',
    category: 'Leggings',
  },
  { clues: { said: [], fileName: 'tenis-rosa.jpg' }, name: 'Tênis rosa', category: 'Calçados' },
  { clues: { said: ['vela de lavanda'], fileName: undefined }, name: 'Vela de lavanda' },
])('$name', ({ clues, name, category }) => {
  const suggestion = suggest(clues);
  expect([suggestion?.name, suggestion?.categoryName]).toEqual([name, category]);
  expect(suggestion?.description).toBeTruthy();
});

test('a photo is described by its name, in a category of the shop', async () => {
  const call = await shop.signedIn();
  const ask = (body: object) => call<ProductSuggestion>('POST /ai/product-suggestion', body);
  const photograph = async (fileName: string) => {
    const image = sharp({ create: { width: 9, height: 9, channels: 3, background: 'red' } });
    const form = new FormData();
    form.append('file', new File([new Uint8Array(await image.png().toBuffer())], fileName));
    return (await call<UploadedImage>('POST /uploads/images', form)).body.id;
  };
  const categories = (await call<ProductCategory[]>('GET /categories')).body;

  const full = await ask({ mode: 'full', mediaId: await photograph('legging-vinho.jpg') });
  expect(full.body).toMatchObject({
    name: 'Legging vinho',
    categoryId: categories.find(({ name }) => name === 'Leggings')?.id,
    variantOptions: [{ name: 'Tamanho' }],
  });
  const text = await ask({ mode: 'description', name: 'Legging' });
  expect(text.body).toEqual({ description: full.body.description });
  expect((await ask({ mediaId: await photograph('IMG_2041.jpg') })).status).toBe(422);
});

test('an assistant out of service says so', async () => {
  const call = await shop.signedIn();
  const isAvailable = async () => (await call<AiStatus>('GET /ai/status')).body.available;
  expect(await isAvailable()).toBe(true);
  shop.api.control.services.ai = false;
  expect(await isAvailable()).toBe(false);
  expect((await call('POST /ai/product-suggestion', { hint: 'boné' })).status).toBe(503);
});
