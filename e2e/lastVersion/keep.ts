/*
 * Runs from top to bottom as a script: it starts a local API on an empty temporary folder, fills
 * the store through API calls, and uses the app's own screens only for the offline sale at the
 * end. The figures are read before that sale, so they describe the database alone. Browser and API
 * are closed before the database file is copied, and the temporary folder is deleted last.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliCompressSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import {
  type Customer,
  defaultPaymentMethods,
  type Product,
  type Purchase,
} from '@torvi/contracts';
import { startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { chromiumArgs, findChromium } from '../../tools/chromium.ts';
import { beginNextSale, Shop } from '../shop.ts';
import { figuresOf } from './figures.ts';

/*
  Saves the state of a small store in this version: the database, the browser's storage, and figures for comparison.
  `update.spec.ts` opens this state with the next version.
*/
const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
/**
 * Writes next to this script and replaces the state saved before. `kept` in `update.spec.ts`
 * unpacks it.
 */
const keep = (name: string, content: string | Buffer) =>
  writeFileSync(here(name), brotliCompressSync(content));

const data = mkdtempSync(join(tmpdir(), 'torvi-'));
/**
 * The app is served from `dist`, so it must be built first. The free port chosen here ends up in
 * the saved browser storage, where `update.spec.ts` replaces it with its own.
 */
const api = await startLocalApi({ data, port: 0, app: here('../../dist') });
const browser = await chromium.launch({ executablePath: findChromium(), args: chromiumArgs });
/**
 * `browser.newPage` creates a context of its own for each page, so several people can be signed in
 * side by side.
 */
const person = async () => new Shop(await browser.newPage({ locale: 'pt-BR' }), api);
const password = 'senha-comprida';

/** Invites a new member, who accepts and so gets an account. */
async function invite(shop: Shop, email: string, access: object) {
  await shop.call('POST', '/team/invites', { email, ...access });
  // Takes the last part of the link in the newest mail, so no other mail may be sent between the
  // invitation and this line.
  const token = api.control.mails.at(-1)?.link?.split('/').at(-1);
  const guest = await person();
  await guest.call('POST', '/auth/invites/accept', { token, name: email, password });
}

const page = await browser.newPage({ locale: 'pt-BR' });
const shop = new Shop(page, api);
await shop.signUp();
const ownStore = (await shop.call<{ id: string }>('GET', '/company')).id;
await invite(shop, 'caio@loja.example', {
  role: 'custom',
  permissions: ['sales.create', 'stock.manage'],
});
const colleague = await person();
await colleague.call('POST', '/auth/signup', {
  name: 'Rui Lima',
  email: 'rui@loja.example',
  password,
  storeName: 'Loja do Rui',
  acceptTerms: true,
});
await invite(colleague, 'bia@loja.example', { role: 'admin' });
// Makes the first store the current one again, so that everything below is added there.
await shop.call('POST', '/auth/switch-company', { companyId: ownStore });

const bank = await shop.call<{ id: string }>('POST', '/finance/accounts', {
  name: 'Banco',
  openingBalanceCents: 1_000_00,
});
// Ties the methods other than 'cash' and 'fiado' to the account created above, whose balance is
// one of the figures.
await shop.call('PATCH', '/company/settings/payment', {
  // Payments arrive on the same day, so that the account balance doesn't depend on the date.
  methods: defaultPaymentMethods.map((method) => ({
    ...method,
    daysToReceive: 0,
    accountId: ['cash', 'fiado'].includes(method.id) ? null : bank.id,
  })),
});

const add = <Row>(path: string, row: object) => shop.call<Row>('POST', path, row);
const counted = { manageStock: true, initialStock: 20 };
/**
 * Prices are in cents: 24_90 is R$ 24,90. The accent in the name matters, because the figures
 * include a search for "cafe".
 */
const coffee = await add<Product>('/products', {
  ...counted,
  name: 'Café torrado',
  priceCents: 24_90,
  barcode: '7891000000017',
});
const bread = await add<Product>('/products', {
  ...counted,
  name: 'Pão de queijo',
  priceCents: 39_90,
  unit: 'kg',
});
const shirt = await add<Product>('/products', {
  name: 'Camiseta',
  priceCents: 59_90,
  manageStock: true,
  options: [{ name: 'Tamanho', values: ['P', 'M'] }],
  variants: ['P', 'M'].map((name) => ({ name, options: { Tamanho: name }, stock: 5 })),
});
const joao = await add<Customer>('/customers', { name: 'João Sá', phone: '11987654321' });
const ana = await add<Customer>('/customers', { name: 'Ana Reis' });

const supplier = await add<{ id: string }>('/suppliers', { name: 'Torrefação Serra' });
/**
 * The one instalment covers the whole purchase: 12 × R$ 11,50 = R$ 138,00.
 */
const purchase = await add<Purchase>('/purchases', {
  supplierId: supplier.id,
  items: [{ productId: coffee.id, description: 'Café', quantity: 12, unitCostCents: 11_50 }],
  installments: [{ dueDate: '2026-01-10', amountCents: 138_00, paid: true }],
});
await add(`/purchases/${purchase.id}/confirm`, {});
// Only 10 of the 12 pieces arrive, so the state includes a purchase that is partly received.
await add(`/purchases/${purchase.id}/receive`, {
  items: purchase.items.map(({ id }) => ({ itemId: id, receivedQty: 10 })),
});

const one = { productId: coffee.id, quantity: 1 };
const size = { productId: shirt.id, variantId: shirt.variants[0]?.id, quantity: 1 };
const inCash = { method: 'cash', amountCents: 24_90 };
await add('/orders', { items: [one], payments: [inCash] });
// Half a kilo of bread for R$ 19,95 is paid by pix, and the shirt for R$ 59,90 by card.
await add('/orders', {
  items: [{ productId: bread.id, quantity: 0.5 }, size],
  payments: [
    { method: 'pix', amountCents: 19_95 },
    { method: 'credit_card', amountCents: 59_90, installments: 2 },
  ],
});
await add('/orders', {
  items: [size],
  customerId: joao.id,
  payments: [{ method: 'store_credit', amountCents: 59_90 }],
});
// A part payment: of the R$ 59,90 that João put on his account, R$ 39,90 stay open.
await add(`/customers/${joao.id}/account`, {
  type: 'payment',
  amountCents: 20_00,
  paymentMethod: 'pix',
});
// An order left open: three coffees cost R$ 74,70, and only R$ 24,90 are paid.
await add('/orders', {
  items: [{ ...one, quantity: 3 }],
  customerId: ana.id,
  source: 'manual',
  complete: false,
  payments: [inCash],
});

const tile = page.getByRole('button', { name: /^Adicionar Café/ });
await shop.open('/vender');
await tile.waitFor();
// The sale below runs without the API, so the goods must be stored in the browser before the
// requests are blocked.
await shop.isKeptOnDevice();
const figures = await figuresOf(shop);

// One sale is made offline and not sent yet. The next one is already in the cart.
await page.route('**/api/**', (route) => route.abort());
await tile.click();
await page.getByRole('button', { name: /^Cobrar/ }).click();
await page.getByRole('radio', { name: /^Dinheiro/ }).click();
await page.getByRole('button', { name: /^Concluir venda/ }).click();
await beginNextSale(page);
await tile.click();
await page.getByRole('button', { name: /^Cobrar/ }).waitFor();
/**
 * Playwright leaves IndexedDB out of the storage state unless it is asked for.
 */
const { origins } = await page.context().storageState({ indexedDB: true });

await browser.close();
await api.close();
keep('shop.db.br', readFileSync(join(data, 'torvi.db')));
// Leaves out the cookies, so whoever opens this state has to sign in again.
keep('device.json.br', JSON.stringify({ cookies: [], origins }));
writeFileSync(here('figures.json'), `${JSON.stringify(figures, null, 2)}\n`);
rmSync(data, { recursive: true });
