/*
 * Checks what becomes of unsaved input when the app is closed and opened again. Most tests fill in
 * a form, call `interrupt`, which hides the page, leaves it, changes something on the server and
 * goes back, and then look at the fields and at the note that work is back. Drafts travel in the
 * browser's history entry, as `history.state.work`, with the path and the owner they belong to.
 * The faults and held answers of `shop.api.control` decide whether a save reached the server
 * before the page went away.
 */
import type { Page } from '@playwright/test';
import type { Coupon, Customer, Product, Purchase, SessionRecord } from '@torvi/contracts';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { customers } from '@torvi/local-api/customers/customers.ts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { photo } from './photo.ts';
import { expect, Shop, test } from './shop.ts';

/**
 * Simulates a phone that closes the app in the background and later opens the same page again. `meanwhile` runs while
 * the app is closed.
 */
async function interrupt(page: Page, meanwhile = async () => {}) {
  // The page is told that it is hidden before it is left, so work that it stores on that event is
  // stored by the time it unloads.
  await hide(page);
  await page.goto('about:blank');
  await meanwhile();
  await page.goBack();
}

/** Simulates a phone that shows another app. */
const hide = (page: Page) =>
  page.evaluate(() => {
    // An `unload` listener keeps the browser from restoring the page from its back/forward cache.
    addEventListener('unload', () => {});
    // `visibilityState` can't be assigned, so a property on the document itself covers the
    // inherited one. It is configurable because `hide` can run twice on the same document, as in
    // the first test.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  });

const owner = 'dona@loja.example';
const manager = 'gerente@loja.example';
const told = (page: Page) => page.getByText('O que você digitava está de volta.');

/** Checks that the app doesn't say that work is back. It would say so at once, and only for 4 seconds. */
async function expectNotTold(page: Page) {
  // An assertion that retries would be wrong here: `toHaveCount(0)` passes at once, before the
  // note has had time to appear, or later, once it is gone. One second is well inside the 4
  // seconds, so a single look is enough.
  await page.waitForTimeout(1_000);
  expect(await told(page).count()).toBe(0);
}

/**
 * Reads the database directly and returns a list, so that a customer saved twice shows as two
 * entries.
 */
const named = (shop: Shop, name: string) =>
  customers.all(shop.api.db).filter((customer) => customer.name === name);

test('a new product with its sizes comes back', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  await page.getByRole('textbox', { name: 'Nome do produto' }).fill('Boné de praia');
  await page.getByRole('textbox', { name: 'Preço de venda' }).fill('49,90');
  await page.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await page.getByRole('button', { name: 'Tamanho', exact: true }).click();
  // One entry with commas makes three sizes, which the saved product must list in the same order.
  await page.getByLabel('Adicionar valor de Tamanho').fill('P, M, G');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Adicionar foto', exact: true }).click();
  // The upload ends while the camera is open for the next photo.
  const letGo = shop.api.control.hold({ on: 'POST /uploads/images', times: 1 });
  await page.getByLabel('Escolher foto').setInputFiles(photo);
  await page.getByRole('button', { name: 'Foto 1 (capa)' }).waitFor();
  // Starts to wait before `letGo`, because the response could otherwise pass before anybody
  // listens for it.
  const isUploaded = page.waitForResponse(/uploads\/images/);
  await hide(page);
  letGo();
  await isUploaded;
  // The draft has to be written again after the upload, although the page is already hidden.
  // Closing the app before that would test a draft whose photo is still on its way.
  await page.waitForFunction(() => history.state.work?.draft.values.images[0]?.status === 'ready');

  await interrupt(page);
  await expect(told(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Foto 1 (capa)' })).toBeVisible();
  await page.getByRole('button', { name: 'Adicionar produto' }).click();
  await expect(page.getByText('"Boné de praia" adicionado!')).toBeVisible();
  const [hat] = products.all(shop.api.db).filter((product) => product.name === 'Boné de praia');
  // Saving after the return proves that the draft is usable and not merely displayed: sizes and
  // photo both reach the database.
  expect(hat?.variants.map(({ name }) => name)).toEqual(['P', 'M', 'G']);
  expect(hat?.mediaIds).toHaveLength(1);
});

test('typed changes come back beside those of others, and only to their user and store', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { company, companies } = await shop.call<SessionRecord>('GET', '/auth/me');
  const { id } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  await shop.open(`/clientes/${id}/editar`);
  const notes = page.getByLabel('Observações');
  await notes.fill('Prefere tamanho M');
  // The other user changes a field that this one didn't touch. The form must then show the typed
  // notes and the new e-mail address together.
  await interrupt(page, () =>
    shop.call('PATCH', `/customers/${id}`, { email: 'rosa@exemplo.com' }),
  );
  await expect(told(page)).toBeVisible();
  await expect(notes).toHaveValue('Prefere tamanho M');
  await expect(page.getByLabel('E-mail')).toHaveValue('rosa@exemplo.com');

  const name = page.getByLabel('Nome');
  // Picks a store other than the current one, so that switching really changes whose drafts may be
  // shown.
  const storeId = companies.find((store) => store.id !== company?.id)?.id;
  // The first round keeps the user and changes the store, the second changes the user. In both,
  // the draft of "Ana Reis" must stay out of sight.
  for (const { change, sign } of [
    {
      change: () => shop.call('POST', '/auth/switch-company', { companyId: storeId }),
      sign: /^Loja: Compasso Praia/,
    },
    { change: () => shop.signIn(manager), sign: /^Conta de Marcos Tavares/ },
  ]) {
    await shop.open('/clientes/novo');
    await name.fill('Ana Reis');
    await interrupt(page, async () => {
      await change();
      // The second tab shares cookies and storage with the first. Waiting there for the new store
      // or account makes sure that the device knows of the change before the first page returns.
      const tab = await page.context().newPage();
      const otherTab = new Shop(tab, shop.api);
      await otherTab.open('/inicio');
      await tab.getByRole('button', { name: sign }).waitFor();
      await otherTab.isKeptOnDevice();
    });
    // The heading shows that the form is there, so the empty name below is that of a loaded page.
    await expect(page.getByRole('heading', { name: 'Novo cliente' })).toBeVisible();
    await expect(name).toHaveValue('');
    await expectNotTold(page);
  }
});

test('a half-filled form comes back after signing in again', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/clientes/novo');
  const name = page.getByLabel('Nome');
  await name.fill('Rosa Lima');
  await interrupt(page, async () => {
    // Ends the sessions on the server while the browser still holds its cookie, so the app learns
    // on its return that it has to ask for a sign-in.
    for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);
  });
  await page.getByLabel('E-mail').fill(owner);
  // The phone also closes the sign-in page, for example while the user looks up the password.
  await interrupt(page);
  // The draft has now outlived two closures, the second of them on a page that isn't its own. It
  // must appear after the sign-in without the form being opened by hand.
  await page.getByLabel('E-mail').fill(owner);
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(told(page)).toBeVisible();
  await expect(name).toHaveValue('Rosa Lima');
});

test('changes to a record come back if they were not saved before the app closed', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const records = {
    customer: await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' }),
    product: await shop.call<Product>('POST', '/products', { name: 'Boné', priceCents: 49_90 }),
    purchase: await shop.call<Purchase>('POST', '/purchases', {
      items: [{ description: 'Boné', quantity: 1, unitCostCents: 20_00 }],
    }),
    coupon: await shop.call<Coupon>('POST', '/coupons', {
      code: 'PRAIA',
      discountType: 'percent',
      discountValue: 10,
    }),
  };
  const { customer, product, purchase, coupon } = records;
  // The notice about an unsure save, which must stay away here because the form itself already
  // tells.
  const unsure = page.getByText(/confira se foi salvo/);
  // Entries without `typed` get a text that contains the kind of fault, so the second round is
  // again a change to the record. Entries with `typed` can use the same text twice, since the
  // first round leaves nothing saved.
  for (const { path, api, label, typed, stored } of [
    {
      path: `/clientes/${customer.id}/editar`,
      api: `customers/${customer.id}`,
      label: 'Observações',
    },
    { path: `/produtos/${product.id}`, api: `products/${product.id}`, label: 'Nome do produto' },
    {
      path: `/estoque/compras/${purchase.id}`,
      api: `purchases/${purchase.id}`,
      label: 'Observações',
    },
    { path: `/cupons/${coupon.id}`, api: `coupons/${coupon.id}`, label: 'Descrição (opcional)' },
    { path: '/configuracoes/recibo', api: 'company/settings/receipt', label: 'Rodapé' },
    // The server removes the space at the end, and saves e-mail addresses in lower case.
    {
      path: '/configuracoes/loja',
      api: 'company',
      label: 'Nome da loja',
      typed: 'Azul ',
      stored: 'Azul',
    },
    {
      path: `/clientes/${customer.id}/editar`,
      api: `customers/${customer.id}`,
      label: 'E-mail',
      typed: 'Rosa@Exemplo.com',
      stored: 'rosa@exemplo.com',
    },
  ]) {
    const field = page.getByLabel(label).first();
    // Both faults cut the connection, so the page can't tell them apart. With `disconnect` the
    // change is not saved and must come back, with `disconnect-after` it is saved and must not be
    // announced as restored.
    for (const kind of ['disconnect', 'disconnect-after'] as const) {
      await shop.open(path);
      const text = typed ?? `Texto ${kind}`;
      await field.fill(text);
      shop.api.control.play({ kind, on: `PATCH /${api}` });
      // Listens before the click, and the app is closed only once the request is out. Otherwise
      // the closure could come before the save was tried at all.
      const isSent = page.waitForRequest((request) => request.method() === 'PATCH');
      await page.getByRole('button', { name: /^Salvar/ }).click();
      await isSent;
      // The fault ends while the app is closed, so it can't hit a save made after the return.
      await interrupt(page, async () => shop.api.control.stopFaults());
      const isSaved = kind === 'disconnect-after';
      // `stored` counts only when the save went through. For the store name this expects "Azul "
      // after `disconnect` and "Azul" after `disconnect-after`; entries without `stored` expect
      // the typed text both times.
      await expect(field).toHaveValue((isSaved && stored) || text);
      if (isSaved) await expectNotTold(page);
      else await expect(told(page)).toBeVisible();
      // The form itself shows what isn't saved.
      await expect(unsure).toHaveCount(0);
    }
  }
});

test('a restored price says that somebody else has changed it too', async ({ page, shop }) => {
  await shop.signIn();
  const hat = { name: 'Boné de praia', priceCents: 100_00 };
  const { id } = await shop.call<Product>('POST', '/products', hat);
  await shop.open(`/produtos/${id}`);
  const price = page.getByRole('textbox', { name: 'Preço de venda' });
  await price.fill('120,00');
  await interrupt(page, async () => {
    // Prices are in cents: the price was R$ 100,00, the user typed R$ 120,00 and the other user
    // saved R$ 90,00. The description changed on one side only, so it is no conflict and the
    // warning names the price alone.
    const changes = { priceCents: 90_00, description: 'De algodão' };
    await shop.call('PATCH', `/products/${id}`, changes);
  });
  const warning = 'Outra pessoa também mudou: Preço de venda. Confira antes de salvar.';
  await expect(page.getByText(warning)).toBeVisible();
  await expect(price).toHaveValue('120,00');
});

test('what was being saved does not come back to be saved twice', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/clientes');
  await page.getByRole('button', { name: 'Novo cliente' }).click();
  const name = page.getByLabel('Nome');
  await name.fill('Rosa Lima');
  // The answer is held back so that the app closes in the middle of the save. It is released while
  // the app is closed, and the server completes the save without the page hearing of it.
  const letGo = shop.api.control.hold({ on: 'POST /customers', times: 1 });
  const isSent = page.waitForRequest((request) => request.method() === 'POST');
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await isSent;
  await interrupt(page, async () => letGo());
  await expect(name).toHaveValue('');
  await expectNotTold(page);
  // Polls because the server finishes in its own time. The form had to come back empty, since a
  // restored one would invite the user to save a second Rosa Lima.
  await expect.poll(() => named(shop, 'Rosa Lima')).toHaveLength(1);
});

test('a draft that its screen fails at, maybe after an update, is given up', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { user, company } = await shop.call<SessionRecord>('GET', '/auth/me');
  await shop.open('/produtos/novo');
  const name = page.getByRole('textbox', { name: 'Nome do produto' });
  await name.waitFor();
  // `options: null` stands for a draft in a shape that the screen can't draw.
  const draft = { values: { name: 'Boné', options: null }, saved: {} };
  // Path and owner, which is the user's id and the store's id with a space between them, have to
  // match the current ones. A draft of somebody else would be passed over and the screen would
  // never fail.
  const work = { path: '/produtos/novo', owner: `${user.id} ${company?.id}`, draft };
  // Spreading the old state keeps whatever else the entry holds. The browser preserves
  // `history.state` over a reload, so the page starts with this draft.
  await page.evaluate((old) => history.replaceState({ ...history.state, work: old }, ''), work);
  await page.reload();
  await expect(
    page.getByRole('heading', { name: 'Não foi possível abrir esta tela' }),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Tentar de novo' }).click();
  // Trying again must not meet the same draft, or the user could never get past the error.
  await expect(name).toHaveValue('');
});

test('a counted delivery is booked as its user counted it, and the rest when it comes', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const hat = { name: 'Boné de praia', priceCents: 49_90, manageStock: true };
  const { id: productId } = await shop.call<Product>('POST', '/products', hat);
  const items = [{ productId, description: hat.name, quantity: 60, unitCostCents: 20_00 }];
  const { id } = await shop.call<Purchase>('POST', '/purchases', { items });
  await shop.call('POST', `/purchases/${id}/confirm`);
  await shop.open(`/estoque/compras/${id}`);
  const receive = page.getByRole('button', { name: 'Receber mercadoria' });
  await receive.click();
  // The user has counted 48 of the 60 ordered pieces, and leaves without confirming.
  await page.getByRole('textbox', { name: `Recebido de ${hat.name}` }).fill('48');

  // The order matters: the manager comes first, and must be offered the full 60 pieces without a
  // note. The owner comes second, which shows that the count was neither lost nor overwritten by
  // the manager's visit.
  for (const { email, account, offer, isRestored } of [
    { email: manager, account: 'Marcos Tavares', offer: 'Receber 60 peças', isRestored: false },
    { email: owner, account: 'Helena Prado', offer: 'Receber 48 peças', isRestored: true },
  ]) {
    await interrupt(page, () => shop.signIn(email));
    await page.getByRole('button', { name: `Conta de ${account}` }).waitFor();
    // Opens the purchase anew, so the count has to be found for this user and purchase even
    // without going back to the earlier page.
    await shop.open(`/estoque/compras/${id}`);
    await receive.click();
    await expect(page.getByRole('button', { name: offer })).toBeVisible();
    if (isRestored) await expect(told(page)).toBeVisible();
    else await expectNotTold(page);
  }
  await page.getByRole('button', { name: 'Receber 48 peças' }).click();
  await expect(page.getByText('48 peças recebidas')).toBeVisible();
  // The 48 pieces are the whole stock, as the product was created without any. The remainder
  // offered next is 60 − 48 = 12.
  expect(products.get(shop.api.db, productId)?.stock).toBe(48);
  await page.getByRole('button', { name: 'Receber o restante' }).click();
  await expect(page.getByRole('button', { name: 'Receber 12 peças' })).toBeVisible();
});
