/*
 * Uploads images to the API of a test shop and judges the result from outside, by status, error
 * text and the bytes that the returned URLs serve. Product photos go through `send`, while the
 * logo has an endpoint and a form of its own. Served pictures are decoded again with sharp, so
 * their sizes come from the content and not from what the API reports.
 */
import type { Company, Product, UploadedImage } from '@torvi/contracts';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();

/**
 * The default name ends in .jpg even when a test sends PNG or plain text, which is fine because
 * the format is recognised by the content.
 */
function send(call: Device, content: BlobPart, fileName = 'foto.jpg') {
  const form = new FormData();
  form.append('file', new File([content], fileName));
  return call<UploadedImage>('POST /uploads/images?kind=product', form);
}

/**
 * Returns a picture that isn't encoded yet, so that each test can choose the format and add
 * metadata.
 */
const picture = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 3, background: '#d3546e' } });

/** Requests a picture as an image element does, without the app's headers. */
const fetchImage = (path = '') => fetch(shop.api.url + path);

async function sizeOf(path: string) {
  const response = await fetchImage(path);
  expect(response.headers.get('content-type')).toBe('image/webp');
  const { width, height, exif } = await sharp(await response.arrayBuffer()).metadata();
  return { width, height, exif };
}

test('a photo is served upright, in two sizes and without its secrets', async () => {
  const call = await shop.signedIn();
  // A camera that is held upright saves the picture sideways and notes how to rotate it.
  const photo = await picture(2_000, 1_000)
    .withExif({ IFD3: { GPSLatitudeRef: 'S' } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  // Proves that the source has metadata. Without it, the check for its absence below would pass
  // for any photo.
  expect((await sharp(photo).metadata()).exif).toBeDefined();
  const { status, body } = await send(call, new Uint8Array(photo));
  expect(status).toBe(200);
  // Orientation 6 turns 2000 × 1000 into 1000 × 2000, and the limit of 1600 for the longest side
  // then gives 800 × 1600. `toEqual` treats an undefined `exif` as absent, but fails if the served
  // picture still has one.
  expect(await sizeOf(body.url)).toEqual({ width: 800, height: 1_600 });
  expect(await sizeOf(body.thumbUrl)).toEqual({ width: 200, height: 400 });
});

test.each([
  { what: 'a text under the name of a photo', content: 'não sou uma foto' },
  {
    what: 'a drawing that could carry scripts',
    content: '<svg xmlns="http://www.w3.org/2000/svg"/>',
  },
  { what: 'nothing', content: '' },
])('$what is refused', async ({ content }) => {
  // The empty file is still a `File`, so it passes the check for a missing one and fails in
  // decoding, with the same message as the others.
  const { status, body } = await send(await shop.signedIn(), content);
  expect([status, body.error.message]).toEqual([
    422,
    'Não conseguimos ler esta imagem. Tente uma foto em JPG ou PNG.',
  ]);
});

test('an upload can be taken back, unless a product has it', async () => {
  const call = await shop.signedIn();
  const content = new Uint8Array(await picture(40, 40).png().toBuffer());
  // The same content is sent twice and must give two independent uploads, since one is deleted
  // below while the other stays.
  const unused = (await send(call, content)).body;
  const used = (await send(call, content)).body;
  const product = { name: 'Caneca', priceCents: 30_00, imageMediaIds: [used.id] };
  const { id, images } = (await call<Product>('POST /products', product)).body;
  expect(images).toEqual([{ ...used, id: used.id, mediaId: used.id }]);

  // Both deletions are requested alike and their replies are ignored. What counts is which URLs
  // still work afterwards.
  for (const upload of [unused, used]) await call(`DELETE /uploads/${upload.id}`);
  expect((await fetchImage(unused.url)).status).toBe(404);
  expect((await fetchImage(unused.thumbUrl)).status).toBe(404);
  expect((await fetchImage(used.url)).status).toBe(200);

  const reused = await call(`PATCH /products/${id}`, { imageMediaIds: [unused.id] });
  expect(reused.body.error.details?.fields).toEqual({
    imageMediaIds: 'Uma das fotos não existe mais. Envie de novo.',
  });
});

test('a new logo shows at once, and only those who may change it', async () => {
  const form = new FormData();
  form.append(
    'file',
    new File([new Uint8Array(await picture(40, 20).png().toBuffer())], 'logo.png'),
  );
  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('POST /company/logo', form)).status).toBe(403);
  const owner = await shop.signedIn();
  const { url } = (await owner<{ url: string }>('POST /company/logo', form)).body;
  expect((await owner<Company>('GET /company')).body.logoUrl).toBe(url);
  // Both sides are below the limits, and a small picture isn't enlarged.
  expect(await sizeOf(url)).toMatchObject({ width: 40, height: 20 });
});
