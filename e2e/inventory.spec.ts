/*
 * Counts stock with several people, devices and connections at once, and checks that the stock
 * afterwards agrees with the shelf. Each counting test opens a count over the API for known
 * products, enters quantities by scanner, keyboard or "+", and compares the screen with what the
 * server or the database holds. Sales and a colleague's scans are slipped in between, because a
 * count has to be combined with them and not simply replace the stock. The offline tests follow a
 * quantity from the field through `localStorage` to the server, also when its page is left or
 * closed. The last test covers how a count is opened.
 */
import type { Page } from '@playwright/test';
import type { InventoryCount, InventoryCountDetail } from '@torvi/contracts';
import { products } from '@torvi/local-api/products/products.ts';
import { expectAccessible, screens } from './accessibility.ts';
import { barcodeReader } from './barcodeReader.ts';
import { expect, Shop, test } from './shop.ts';

/** Product with a stock of 48. One more piece is reserved for a customer, but still on the shelf. */
const bar = 'Proteína em barra cacau';
/** Product for R$ 139,90 with a stock of seven. */
const bag = 'Bolsa de academia preta';

/**
 * Reads the database anew on each call, so a stock compared after a count is the current one. A
 * missing product throws here, with its name, instead of failing later on `undefined`.
 */
function productNamed(shop: Shop, name: string) {
  const product = products.all(shop.api.db).find((each) => each.name === name);
  if (!product) throw new Error(`No product is called ${name}`);
  return product;
}

const quantity = (page: Page, name: string) =>
  page.getByRole('textbox', { name: `Contado de ${name}` });

test('two people count while the shop sells, and the stock is then what hangs on the rail', async ({
  page,
  shop,
  secondDevice: other,
}) => {
  const { id: barId } = productNamed(shop, bar);
  const { id: bagId, barcode } = productNamed(shop, bag);
  await shop.signIn();
  const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
    name: 'Arara da frente',
    scope: 'products',
    productIds: [barId, bagId],
  });
  const address = `/estoque/inventarios/${id}`;
  // The second person works on a page of her own with her own account, but against the same API,
  // so both see the same count.
  const hers = new Shop(other, shop.api);
  await hers.signIn('gerente@loja.example');
  await Promise.all([shop.open(address), hers.open(address)]);

  // Counts the bags by scanning them. A scan must work while the focus is in another quantity or in the search field.
  const read = await barcodeReader(page, barcode ?? '');
  const scanField = page.getByRole('textbox', { name: 'Leia o código de barras' });
  // The scan field has the focus from the start, so the first scan needs no click.
  await expect(scanField).toBeFocused();
  await read();
  await expect(page.getByText('Contadas 1 · sistema 7')).toBeVisible();
  await quantity(page, bar).fill('4');
  await read();
  // The code arrived while this quantity had the focus. Its digits must not end up here, and the
  // scan must raise the bags from 1 to 2.
  await expect(quantity(page, bar)).toHaveValue('4');
  await expect(quantity(page, bag)).toHaveValue('2');
  // A digit typed after a scan belongs to the scanned product.
  await page.keyboard.type('2');
  // The digit replaces the quantity: appended to it, the field would show 22. The bars keep their
  // 4, although that field had the focus before the scan.
  await expect(quantity(page, bag)).toHaveValue('2');
  await expect(quantity(page, bar)).toHaveValue('4');
  await scanField.fill('bolsa');
  await read();
  // The scan raises the bags to 3 and leaves the search text alone.
  await expect(scanField).toHaveValue('bolsa');
  await scanField.fill('');
  // `..` is the parent of the field, which holds its buttons too. That picks the "+" of this
  // product, and it raises the bags from 3 to 4.
  await quantity(page, bag).locator('..').getByRole('button', { name: 'Aumentar' }).click();
  await expect(scanField).toBeFocused();
  await expect(quantity(page, bag)).toHaveValue('4');
  // The bars are 4 of 49, as the reserved piece is still on the shelf: −45. The bags are 4 of 7:
  // −3. Together that is −48.
  await expect(page.getByText('−48 peças')).toBeVisible();
  await expectAccessible(page, 'a count');

  // A counted bag is sold. Then the code is scanned once too often, which "Desfazer" takes back.
  await shop.call('POST', '/orders', {
    clientRequestId: 'sold-while-counting',
    items: [{ productId: bagId, quantity: 1 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: 139_90 }],
  });
  for (const counted of [5, 6]) {
    await read();
    await expect(quantity(page, bag)).toHaveValue(String(counted));
  }
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(quantity(page, bag)).toHaveValue('5');

  // The second user corrects the first one's count of the bars, as soon as it appears there. She leaves the page while the
  // quantity is still being sent.
  await expect(quantity(other, bar)).toHaveValue('4');
  // Replaces the first count of 4 for the bars. It is not added to it.
  await quantity(other, bar).fill('46');
  await other.getByRole('link', { name: 'Produtos' }).first().click();
  await expect(other).toHaveURL(/\/produtos/);

  // The count is applied from the first device, and has to include the 46 that the other one sent
  // while leaving its page.
  await page.getByRole('button', { name: 'Aplicar ajustes' }).click();
  const question = page.getByRole('dialog', { name: 'Aplicar a contagem?' });
  await expect(question).toContainText('2 itens mudam de saldo');
  // The bars lack 46 − 49 = −3. The bags lack 5 − 7 = −2, measured against the stock before the
  // sale, since the sold bag had been counted. That makes 5 pieces.
  await expect(question).toContainText('Falta de 5 peças');
  // Puts the focus on the button that would apply the count. A scan at this moment must not press
  // it, so the dialog has to stay open.
  await question.getByRole('button', { name: 'Aplicar ajustes' }).focus();
  await read();
  await expect(question).toBeVisible();
  await question.getByRole('button', { name: 'Aplicar ajustes' }).click();
  const outcome = page.getByRole('dialog', { name: 'Contagem aplicada' });
  await expect(outcome).toContainText('2 ajustes lançados no estoque.');
  // The differences are added to the current stock: 48 − 3 = 45 bars, and 7 − 1 sold − 2 = 4 bags.
  // Writing the counted 5 as the stock would bring the sold bag back.
  expect([productNamed(shop, bar).stock, productNamed(shop, bag).stock]).toEqual([45, 4]);

  await page.keyboard.press('Escape');
  await expect(page.getByText(/Os ajustes já estão no estoque/)).toBeVisible();
  // A count that has been applied takes no more scans.
  await expect(scanField).toHaveCount(0);
});

test('pieces that a colleague has scanned are not added again with "+", but those of another place are', async ({
  page,
  shop,
  secondDevice: other,
}) => {
  const { id: productId, barcode } = productNamed(shop, bag);
  await shop.signIn();
  const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
    name: 'Bolsas',
    scope: 'products',
    productIds: [productId],
  });
  const hers = new Shop(other, shop.api);
  await hers.signIn('gerente@loja.example');
  // The colleague scans through the API, without a screen, so the test decides exactly when her
  // pieces arrive.
  const scan = (qty: number) => hers.call('POST', `/inventory/${id}/scan`, { barcode, qty });
  // The count covers one product, so its first item is the one to look at.
  const countedQty = async () => {
    const { items } = await shop.call<InventoryCountDetail>('GET', `/inventory/${id}`);
    return items.items[0]?.countedQty;
  };
  const plus = quantity(page, bag).locator('..').getByRole('button', { name: 'Aumentar' });

  await scan(1);
  await shop.open(`/estoque/inventarios/${id}`);
  await expect(quantity(page, bag)).toHaveValue('1');
  await scan(6);
  // Presses "+" until the screen shows the seven bags on the shelf.
  await plus.evaluate(async (button: HTMLElement) => {
    // Runs inside the page and reads the field before each press, one press per frame. It stops at
    // 7 whether the presses or an update from the server brought the number there, as a person
    // watching the screen would.
    const field = button.parentElement?.querySelector('input');
    while (Number(field?.value) < 7) {
      button.click();
      await new Promise(requestAnimationFrame);
    }
  });
  await expect(
    page.getByText(new RegExp(`Não salvamos a mudança de \\+\\d em ${bag}\\.`)),
  ).toBeVisible();
  await expect(quantity(page, bag)).toHaveValue('7');
  // The server already had 1 + 6 = 7. Adding the presses as well could give up to 13, so they are
  // refused and the user is told which change was dropped.
  expect(await countedQty()).toBe(7);

  // The user goes on in the storeroom, while the colleague finds another bag.
  await scan(1);
  await plus.click();
  // The colleague's bag makes 8 and this press makes 9. Here the press counts as one more piece,
  // even if the screen still showed 7 when the button was pressed.
  await expect.poll(countedQty).toBe(9);
  await expect(quantity(page, bag)).toHaveValue('9');
});

test('quantities typed offline are saved after their page was left, or the user is told', async ({
  page,
  shop,
  context,
}) => {
  const names = [bar, bag, 'Boné aba curva bege', 'Meia cano médio branca'];
  await shop.signIn();
  const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
    name: 'Arara da frente',
    scope: 'products',
    productIds: names.map((name) => productNamed(shop, name).id),
  });
  const countedItems = async () =>
    (await shop.call<InventoryCount>('GET', `/inventory/${id}`)).summary.countedItems;
  const goTo = (name: string) => page.getByRole('link', { name, exact: true }).first().click();
  // Lists the keys under which the app notes quantities that the server hasn't confirmed yet. An
  // empty list means that nothing is waiting.
  const noted = () =>
    page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('tv.write.')));

  // Loads the code of the pages that the user visits offline.
  await shop.open('/clientes');
  await goTo('Fornecedores');
  await shop.open(`/estoque/inventarios/${id}`);
  await quantity(page, bar).waitFor();
  await context.setOffline(true);
  for (const name of names) {
    await quantity(page, name).fill('3');
    // Each quantity is sent in a request of its own.
    await page.waitForTimeout(800);
  }
  // The page changes at once, without waiting for the server.
  const customers = page.getByRole('link', { name: 'Clientes', exact: true }).first();
  // Clicks and reads the path in one go inside the page, so there is no time for a request in
  // between. A route that waited for the server would still show the old path.
  const path = await customers.evaluate((link: HTMLElement) => {
    link.click();
    return location.pathname;
  });
  expect(path).toBe('/clientes');
  await goTo('Fornecedores');
  // Two steps back, over the customers, lead to the count again. It must show the typed quantity
  // although the server knows nothing of it yet.
  await page.goBack();
  await page.goBack();
  await expect(quantity(page, bag)).toHaveValue('3');
  // The count is left before the connection returns, so the saving can't depend on its page being
  // open.
  await goTo('Clientes');
  await context.setOffline(false);
  await expect.poll(countedItems).toBe(4);
  // The notes must go once the server has the quantities, or they would be reported as unsure
  // later.
  await expect.poll(noted).toEqual([]);

  await page.goBack();
  // Waits for the quantity while still online, because the page couldn't load its data afterwards.
  await quantity(page, bag).waitFor();
  await context.setOffline(true);
  await quantity(page, bag).fill('5');
  await goTo('Clientes');
  await expect.poll(noted).toHaveLength(1);
  // Closing the page takes away everything held in memory. The note in `localStorage` is what
  // remains, and a new page of the same context can read it.
  await page.close();
  await context.setOffline(false);
  const next = await context.newPage();
  await next.goto(`${shop.api.url}/estoque/inventarios/${id}`);
  // The new page names the count and asks the user to check it, so the quantity is not lost in
  // silence.
  await expect(next.getByText('Arara da frente: confira se foi salvo')).toBeVisible();
  await next.getByRole('button', { name: 'Fechar aviso' }).click();

  // After signing out, nothing can be sent any more. So this asks about the form on the page, and then waits for as long
  // as the server answers.
  shop.api.control.play({ on: `PATCH /inventory/${id}/items`, delayMs: 3_000 });
  for (const name of names) {
    await quantity(next, name).fill('6');
    await next.waitForTimeout(800);
  }
  await next.getByRole('link', { name: 'Clientes', exact: true }).first().click();
  await next.getByRole('button', { name: 'Novo cliente' }).click();
  await next.getByLabel('Nome').fill('Rosa Lima');
  await next.getByRole('button', { name: /^Conta de / }).click();
  await next.getByRole('menuitem', { name: 'Sair' }).click();
  // The question is about the half-filled customer form. Agreeing to drop that must not drop the
  // quantities still on their way.
  await next.getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(next.getByRole('heading', { name: 'Entrar' })).toBeVisible();
  await shop.signIn();
  const { items } = (await shop.call<InventoryCountDetail>('GET', `/inventory/${id}`)).items;
  // All four quantities typed last have arrived, over the earlier 3 and 5, although the answers
  // were delayed by 3 seconds and the user signed out meanwhile.
  expect(items.map(({ countedQty }) => countedQty)).toEqual([6, 6, 6, 6]);
});

test.describe('on a phone', () => {
  test.use({ viewport: screens.phone });

  test('a piece that is sold before an offline count arrives stays sold', async ({
    page,
    shop,
  }) => {
    const { id: productId } = productNamed(shop, bag);
    await shop.signIn();
    const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
      name: 'Bolsas',
      scope: 'products',
      productIds: [productId],
    });
    await shop.open(`/estoque/inventarios/${id}`);
    await quantity(page, bag).focus();
    await page.context().setOffline(true);
    await quantity(page, bag).fill('7');
    await expect(page.getByText('Sem conexão com o servidor')).toBeVisible();
    // The sale reaches the server while the count of 7 is still on the phone, so the later arrival
    // is the older event.
    await shop.call('POST', '/orders', {
      items: [{ productId, quantity: 1 }],
      payments: [{ method: 'cash', methodId: 'cash', amountCents: 139_90 }],
    });
    await page.context().setOffline(false);

    await page.getByRole('button', { name: 'Aplicar' }).click();
    const question = page.getByRole('dialog', { name: 'Aplicar a contagem?' });
    // The 7 counted bags are compared with the 7 in stock when they were typed, so the count
    // agrees. Compared with the 6 left after the sale, it would add a bag that is gone.
    await expect(question).toContainText('1 item confere');
    await question.getByRole('button', { name: 'Aplicar ajustes' }).click();
    await expect(page.getByText('Nenhum ajuste: tudo conferiu.')).toBeVisible();
    expect(productNamed(shop, bag).stock).toBe(6);
  });

  test('a count is opened for one product, unless another one counts it already', async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    await shop.open('/estoque/inventarios');
    await expect(page.getByRole('link', { name: 'Abrir Araras da frente' })).toContainText(
      '26 de 52 itens contados',
    );
    await expectAccessible(page, 'the counts');

    await page.getByRole('button', { name: 'Nova contagem' }).click();
    const sheet = page.getByRole('dialog', { name: 'Nova contagem' });
    // Starting with the sheet's preset choice overlaps the count that is already open. The sheet
    // offers to open that one and creates nothing.
    await sheet.getByRole('button', { name: 'Começar a contar' }).click();
    await expect(sheet.getByRole('button', { name: 'Abrir a contagem #2' })).toBeVisible();
    await expectAccessible(page, 'a count that overlaps');

    await sheet.getByRole('radio', { name: 'Produtos' }).click();
    await sheet.getByRole('button', { name: 'Escolher produtos' }).click();
    const picker = page.getByRole('dialog', { name: 'Produtos da contagem' });
    await picker.getByRole('searchbox').fill('ciclista');
    // Waits until the search has narrowed the list to one product before choosing from it.
    await expect(picker.getByRole('listitem')).toHaveCount(1);
    await picker.getByRole('button', { name: 'Bermuda ciclista' }).click();
    await expectAccessible(page, 'the picker');
    await picker.getByRole('button', { name: 'Contar 1 produto' }).click();
    await sheet.getByRole('button', { name: 'Começar a contar' }).click();
    // One product gives 10 items here, so the number of items isn't the number of products chosen.
    await expect(page.getByText('Contagem #3 aberta com 10 itens')).toBeVisible();
    await expect(page).toHaveURL(/\/estoque\/inventarios\/[\w-]{36}$/);
  });
});
