import {
  type BannerUpload,
  type CatalogSettings,
  type CustomDomainCheck,
  maxBanners,
  type SessionRecord,
} from '@torvi/contracts';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('a save changes what was sent, and nothing else', async () => {
  const call = await shop.signedIn();
  const before = (await call<CatalogSettings>('GET /catalog')).body;
  const saved = await call<CatalogSettings>('PATCH /catalog', { headline: ' Para o treino ' });
  expect(saved.body).toEqual({ ...before, headline: 'Para o treino' });
  expect((await call<CatalogSettings>('GET /catalog')).body).toEqual(saved.body);

  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('PATCH /catalog', { headline: 'Minha' })).status).toBe(403);
});

test('only a colour is taken for one, since printed pages are styled with it', async () => {
  const call = await shop.signedIn();
  for (const primaryColor of ['red', '#FFF', '#0A875D}</style><script>']) {
    expect((await call('PATCH /catalog', { primaryColor })).body).toMatchObject({
      error: { details: { fields: { primaryColor: 'Cor inválida' } } },
    });
  }
});

test('an address that customers have had is never handed to another store', async () => {
  const [call, other] = [await shop.signedIn(), await shop.newShop('Compasso Fitness')];
  const { slug, feeds } = (await call<CatalogSettings>('GET /catalog')).body;
  expect((await other<CatalogSettings>('GET /catalog')).body.slug).not.toBe(slug);

  const moved = (await call<CatalogSettings>('PATCH /catalog', { slug: 'flor-e-cia' })).body;
  expect(moved.url).toMatch(/\/flor-e-cia$/);
  expect(feeds).not.toBeNull();
  expect(moved.feeds).toEqual(feeds);
  expect((await call<SessionRecord>('GET /auth/me')).body.catalog?.url).toBe(moved.url);
  const refused = await other('PATCH /catalog', { slug });
  expect([refused.status, refused.body.error.code]).toEqual([409, 'CONFLICT']);
  expect((await other(`GET /catalog/slug-available?slug=${slug}`)).body).toMatchObject({
    available: false,
    suggestion: `${slug}-3`,
  });
  expect((await call(`GET /catalog/slug-available?slug=${slug}`)).body).toMatchObject({
    available: true,
  });
  expect((await other('GET /catalog/slug-available?slug=admin')).body).toMatchObject({
    available: false,
  });

  // The other store's catalogue was never published, so its former slug is free again.
  const own = (await other<CatalogSettings>('GET /catalog')).body.slug;
  await other('PATCH /catalog', { slug: 'bia-fitness' });
  expect((await call(`GET /catalog/slug-available?slug=${own}`)).body).toMatchObject({
    available: true,
  });
});

test('a domain belongs to one store, and every new one is checked anew', async () => {
  const [call, other] = [await shop.signedIn(), await shop.newShop('Compasso Fitness')];
  const patch = (customDomain: string) => call<CatalogSettings>('PATCH /catalog', { customDomain });
  const verify = () => call<CustomDomainCheck>('POST /catalog/custom-domain/verify');

  await patch('www.lojaflor.example');
  expect((await verify()).body.verified).toBe(true);
  expect(
    (await other('PATCH /catalog', { customDomain: 'www.lojaflor.example' })).body,
  ).toMatchObject({
    error: { details: { fields: { customDomain: 'Este domínio já é usado por outra loja.' } } },
  });

  expect((await patch('loja.flor.example')).body.customDomainVerifiedAt).toBeNull();
  expect((await verify()).body.verified).toBe(false);
  const { dns } = shop.api.control.services;
  dns['loja.flor.example'] = { cname: [], a: ['203.0.113.10'] };
  expect((await verify()).body.verified).toBe(true);
  dns['loja.flor.example'] = { cname: [], a: ['198.51.100.7'] };
  expect((await verify()).body.verified).toBe(false);
  expect((await call<CatalogSettings>('GET /catalog')).body.customDomainVerifiedAt).toBeNull();
  await patch('lojaflor.com.br');
  expect((await verify()).body.instructions[1]).toContain('registro do tipo A, com o nome @');
  expect((await patch('')).body).toMatchObject({
    customDomain: null,
    customDomainVerifiedAt: null,
  });
});

async function bannerFile() {
  const picture = sharp({ create: { width: 60, height: 30, channels: 3, background: '#888' } });
  const form = new FormData();
  form.append('file', new File([new Uint8Array(await picture.png().toBuffer())], 'banner.png'));
  return form;
}

test('banners keep their pictures, and their order and texts are saved', async () => {
  const call = await shop.signedIn();
  const picture = await bannerFile();
  const upload = () => call<BannerUpload>('POST /catalog/banners', picture);
  await call('PATCH /catalog', { banners: [] });
  const first = (await upload()).body.banner;
  const { banners, banner: second } = (await upload()).body;
  expect(banners).toEqual([first, second]);
  expect((await fetch(second.imageUrl)).status).toBe(200);

  const sent = [{ ...second, title: 'Verão', imageUrl: 'https://elsewhere.example/x.png' }, first];
  const saved = await call<CatalogSettings>('PATCH /catalog', { banners: sent });
  expect(saved.body.banners).toEqual([{ ...second, title: 'Verão' }, first]);

  const link = (to: string) => call('PATCH /catalog', { banners: [{ ...first, link: to }] });
  for (const page of ['https://loja.example/a:b', 'loja.example/verao', '/p/12?cor=a:b', '']) {
    expect([page, (await link(page)).status]).toEqual([page, 200]);
  }
  for (const script of [
    'javascript:alert(1)',
    'JavaScript:/x/',
    'java\tscript:x',
    'data:text/html,x',
  ]) {
    expect([script, (await link(script)).status]).toEqual([script, 422]);
  }
});

test('a banner without room comes in by the save that makes some', async () => {
  const call = await shop.signedIn();
  const picture = await bannerFile();
  const upload = async () => (await call<BannerUpload>('POST /catalog/banners', picture)).body;
  let before = (await upload()).banners;
  while (before.length < maxBanners) before = (await upload()).banners;

  const { banners, banner } = await upload();
  expect(banners).toEqual(before);
  const next = [...before.slice(1), banner];
  const saved = await call<CatalogSettings>('PATCH /catalog', { banners: next });
  expect(saved.body.banners).toEqual(next);
});
