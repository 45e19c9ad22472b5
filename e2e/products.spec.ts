/*
 * Exercises the product list: searching, sorting, filtering, quick adding and the actions on a
 * row, then the way back to where one was. Page and address are checked together, since the
 * address carries search, category and order. Where timing matters, `shop.api.control` holds a
 * request until the test releases it, which shows what the page does before the server has
 * answered. Database reads serve to find ids, to add many products beforehand and to confirm a
 * change.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { products } from '@torvi/local-api/products/products.ts';
import { expect, type Shop, test } from './shop.ts';

const searchBox = (page: Page) => page.getByRole('searchbox', { name: 'Buscar por nome' });
/**
 * The links in the table stand for its rows, so their count is the number of products shown.
 */
const names = (page: Page) => page.getByRole('table').getByRole('link');

/**
 * Looks the product up again on each call, which makes it usable in a poll, and throws if there is
 * none.
 */
function productNamed(shop: Shop, name: string) {
  const product = products.all(shop.api.db).find((each) => each.name === name);
  if (!product) throw new Error(`No product is called ${name}`);
  return product;
}

test('a search finds as one types, and is still there after a look at the product', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos');
  // Types key by key and never presses Enter, so the results must come from typing alone.
  await searchBox(page).pressSequentially('top nad');
  await expect(names(page)).toHaveText(['Top nadador lilás', 'Top nadador preto']);
  await expect(page).toHaveURL(/\?q=top\+nad$/);

  // Clicks the price instead of the link, since the whole row must lead to the product.
  await page.getByRole('row', { name: 'Top nadador lilás' }).getByText('R$ 69,90').click();
  await expect(page).toHaveURL(/\/produtos\/[\w-]+$/);
  await page.goBack();
  await expect(searchBox(page)).toHaveValue('top nad');
  await expect(names(page)).toHaveCount(2);

  // The link in the menu opens the list without the search.
  await page.getByRole('link', { name: 'Produtos', exact: true }).click();
  await expect(searchBox(page)).toHaveValue('');
  await expect(names(page)).toHaveCount(30);
});

test('a list is found again where it was left, also after a reload', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos');
  // Only the first 30 products are shown at once; the shop has 44, as the count of 48 after four
  // additions shows.
  await expect(names(page)).toHaveCount(30);
  const place = () => page.evaluate(() => scrollY);
  await page.evaluate(() => scrollTo(0, 700));
  // Playwright scrolls to a target that is out of view, which would change the place to be
  // remembered. This row has to be visible at 700 already.
  await names(page).nth(14).click();
  await expect(page).toHaveURL(/\/produtos\/[\w-]+$/);
  // The product must open at its top. Waiting for 0 also keeps the next check from seeing the old
  // 700.
  await expect.poll(place).toBe(0);

  await page.goBack();
  await expect.poll(place).toBe(700);
  await page.reload();
  await expect.poll(place).toBe(700);
});

test('order and category are in the address, and a search without result leads out of all', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos?ordem=price_desc');
  await expect(names(page).first()).toHaveText('Tênis leve preto');
  await page.getByRole('tab', { name: 'Shorts' }).click();
  await expect(names(page)).toHaveCount(4);
  await page.getByRole('button', { name: 'Ordenar produtos: Maior preço' }).click();
  await page.getByRole('menuitemradio', { name: 'Nome (A-Z)' }).click();
  // Sorting by name is the default, so the order disappears from the address while the category
  // stays.
  await expect(page).toHaveURL(/\/produtos\?categoria=[\w-]+$/);

  // The search text is longer than the server accepts.
  await searchBox(page).fill(`shorts ${'x'.repeat(150)}`);
  // Those 157 characters must lead to an empty result, not to an error.
  await expect(page.getByRole('heading', { name: 'Nenhum produto encontrado' })).toBeVisible();
  await page.getByRole('button', { name: 'Limpar filtros' }).click();
  await expect(names(page)).toHaveCount(30);
  await expect(page).toHaveURL(/\/produtos$/);
});

test('a link to products without cost says so, but only to who may see costs', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos?filtro=sem-custo');
  await expect(page.getByText(/^\d+ produtos?\. Sem o custo, a margem/)).toBeVisible();
  await page.getByRole('button', { name: 'Tirar o filtro Sem custo' }).click();
  await expect(page).toHaveURL(/\/produtos$/);

  await shop.signIn('vendas@loja.example');
  await shop.open('/produtos?filtro=sem-custo');
  // The filter in the address has no effect for this account. Waiting for the full list also gives
  // meaning to the absences checked below.
  await expect(names(page)).toHaveCount(30);
  await expect(page.getByText('Sem custo')).toHaveCount(0);
  await expect(page.getByRole('columnheader', { name: 'Custo' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^(Destacar|Excluir) / })).toHaveCount(0);
});

test('products are added one after another, each once', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos');
  await page.getByRole('button', { name: 'Cadastro rápido' }).click();
  const sheet = page.getByRole('dialog', { name: 'Cadastro rápido' });
  const name = sheet.getByLabel('Nome do produto');

  for (const product of ['Meia rosa', 'Meia lilás', 'Meia verde', 'Meia azul']) {
    // Keeps the answer back until `goOn`, so that the keys below arrive while the product is still
    // being sent.
    const goOn = shop.api.control.hold({ on: 'POST /products', times: 1 });
    await expect(name).toBeFocused();
    // Typed at normal speed: fast keys followed by Enter count as a barcode scan.
    await page.keyboard.type(product, { delay: 70 });
    await page.keyboard.press('Enter');
    await page.keyboard.type('1990', { delay: 70 });
    await page.keyboard.press('Enter');
    // The first Enter led to the price and the second sent the product. This third one must do
    // nothing, or the product would be added twice.
    await page.keyboard.press('Enter');
    goOn();
    await expect(sheet.getByText(`${product} adicionado`)).toBeVisible();
    await expect(name).toHaveValue('');
  }
  // The sheet lists just the last three, although four requests were made.
  await expect(sheet.getByRole('listitem')).toHaveCount(3);
  expect(shop.api.control.receivedBy('POST /products')).toHaveLength(4);

  await page.keyboard.press('Escape');
  await expect(page.getByText('4 produtos adicionados')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Produtos (48)' })).toBeVisible();
});

test('a refused product stays typed, and who wants to tell more goes on in the form', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos');
  await page.getByRole('button', { name: 'Cadastro rápido' }).click();
  // The blanks around the name must survive the failure as typed, but be gone from what is handed
  // to the form.
  await page.getByLabel('Nome do produto').fill(' Boné azul ');
  await page.getByLabel('Preço de venda').fill('49,90');
  shop.api.control.play({ on: 'POST /products', kind: 'fail' });
  await page.getByRole('button', { name: 'Adicionar produto' }).click();
  await expect(page.getByRole('dialog', { name: /^Erro inesperado/ })).toHaveCount(1);
  await expect(page.getByLabel('Nome do produto')).toHaveValue(' Boné azul ');

  await page.getByRole('button', { name: 'Mais detalhes' }).click();
  await expect(page).toHaveURL(/\/produtos\/novo$/);
  // The details travel in the history entry, as the address doesn't contain them.
  const entry = await page.evaluate(() => history.state.usr);
  expect(entry).toEqual({ prefill: { name: 'Boné azul', priceCents: 49_90 } });
});

test('a row is starred, copied and deleted on the spot', async ({ page, shop }) => {
  const { id } = productNamed(shop, 'Bermuda ciclista');
  await shop.signIn();
  await shop.open('/produtos?q=bermuda');
  const star = page.getByRole('button', { name: 'Destacar Bermuda ciclista' });
  const unstar = page.getByRole('button', { name: 'Remover Bermuda ciclista dos destaques' });
  // Holds the first request and then refuses it. The star must change at once and change back when
  // the refusal arrives; the second click is let through.
  const refuse = shop.api.control.hold({
    on: `POST /products/${id}/favorite`,
    kind: 'refuse',
    times: 1,
  });
  await star.click();
  await expect(unstar).toBeVisible();
  refuse();
  await expect(star).toBeVisible();
  await star.click();
  await expect(unstar).toBeVisible();
  // The star changes before the server has answered, so only the database tells when it's stored.
  await expect.poll(() => productNamed(shop, 'Bermuda ciclista').isFeatured).toBe(true);

  const copy = shop.api.control.hold({ on: `POST /products/${id}/duplicate` });
  await page.getByRole('row', { name: 'Bermuda ciclista' }).hover();
  // A double click while the request is held must make a single copy, hence two rows below and not
  // three.
  await page.getByRole('button', { name: 'Duplicar Bermuda ciclista' }).dblclick();
  copy();
  await expect(page.getByText('Cópia de "Bermuda ciclista" criada')).toBeVisible();
  await expect(names(page)).toHaveCount(2);

  // By keyboard, because messages still cover the first rows.
  await page.getByRole('button', { name: 'Excluir Bermuda ciclista' }).first().press('Enter');
  await expect(names(page)).toHaveCount(1);
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(names(page)).toHaveCount(2);
});

test('where a row has no room for its buttons, they wait in a menu', async ({ page, shop }) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await shop.signIn();
  await shop.open('/produtos');
  const row = page.getByRole('row', { name: 'Bermuda ciclista' });
  await expect(row).toContainText('69,90');
  await row.getByRole('button', { name: 'Ações de Bermuda ciclista' }).click();
  await page.getByRole('menuitem', { name: 'Excluir' }).click();
  await expect(row).toHaveCount(0);
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(row).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('the categories begin in line with the list', async ({ page, shop }) => {
    await shop.signIn();
    await shop.open('/produtos');
    const all = page.getByRole('tab', { name: 'Todos' });
    const search = page.getByRole('searchbox');
    await expect(all).toBeVisible();
    // Without a box the result is NaN, which never equals 0. A fallback of 0 for both would pass
    // although nothing was measured.
    const left = async (element: typeof all) => (await element.boundingBox())?.x ?? Number.NaN;
    // Measures the parent of the search input, as that frame is what lines up with the tabs.
    const indent = async () => (await left(all)) - (await left(search.locator('..')));
    await expect.poll(indent).toBe(0);
  });

  test('in a list of hundreds, the way back leads to the product one came from', async ({
    page,
    shop,
  }) => {
    const example = productNamed(shop, 'Vale-presente');
    // Adds 300 products before the page opens. Numbers of three digits keep any name from being
    // part of another, so "Vale 250" finds one link. Each gets its own id to be a separate
    // product.
    for (let number = 100; number < 400; number++) {
      products.put(shop.api.db, { ...example, id: randomUUID(), name: `Vale ${number}` });
    }
    await shop.signIn();
    await shop.open('/produtos');
    const voucher = page.getByRole('link', { name: 'Vale 250' });
    // Rows appear as one scrolls, so it scrolls and looks again until the product is there. The
    // short timeout keeps each round from waiting in vain.
    await expect(async () => {
      await page.mouse.wheel(0, 3_000);
      await expect(voucher).toBeVisible({ timeout: 100 });
    }).toPass();
    await voucher.scrollIntoViewIfNeeded();
    // Taken after the scrolling and before the click, so it's the position that going back must
    // restore.
    const place = await voucher.boundingBox();

    await voucher.click();
    await expect(page).toHaveURL(/\/produtos\/[\w-]+$/);
    await page.goBack();
    await expect(voucher).toBeInViewport();
    const top = async () => (await voucher.boundingBox())?.y;
    // A precision of -1 allows a difference of less than 5 pixels.
    await expect.poll(top).toBeCloseTo(place?.y ?? 0, -1);
  });
});
