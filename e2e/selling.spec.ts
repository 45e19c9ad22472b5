/*
 * Runs the counter through whole sales and the disturbances around them: lost connections, closed
 * pages, second tabs, barcode readers, slow devices and work by keyboard alone. Helpers at the top
 * find tiles, buttons and cart lines. `startSale` leads up to the payment page and returns the
 * stock with which `bagsSold` later compares. Sales are checked in the server's database as well
 * as on the page, because the device can confirm a sale before the server knows it. Faults and
 * delays are set through `shop.api.control` and have to be in place before the press that sends
 * the request.
 */
import type { Page, Request } from '@playwright/test';
import { formatMoney, type SessionRecord } from '@torvi/contracts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { screens } from './accessibility.ts';
import { barcodeReader, keysAtPace } from './barcodeReader.ts';
import { beginNextSale, expect, hold, type Shop, test } from './shop.ts';

/** Product for R$ 139,90 with a stock of seven. */
const bag = 'Bolsa de academia preta';
const bagPrice = 139_90;

/**
 * The name is matched from the start of the label, so `Granola` finds the tile with the longer
 * name. It goes into the pattern unescaped, so characters such as parentheses would act as pattern
 * syntax.
 */
const tile = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^Adicionar ${name}`) });
const charge = (page: Page) => page.getByRole('button', { name: /^Cobrar/ });
const conclude = (page: Page) => page.getByRole('button', { name: /^Concluir venda/ });
const cartLines = (page: Page) =>
  page.getByRole('list', { name: 'Itens da venda' }).getByRole('listitem');

/**
 * Reads the server's database rather than the page, so each call returns the current stock. A
 * missing name stops the test here instead of giving undefined values further on.
 */
const productNamed = (shop: Shop, name: string) => {
  const product = products.all(shop.api.db).find((each) => each.name === name);
  if (!product) throw new Error(`No product is called ${name}`);
  return product;
};

/** Returns the number of sales of the bag, the change of its stock, and the amount paid. */
function bagsSold(shop: Shop, stockBefore: number) {
  // Counts sales from the counter whose first item is the bag. With seven in stock before and six
  // left, `taken` is 1. Orders, stock and money are counted apart, so a sale that is booked twice
  // or in part shows up.
  const sold = orders
    .all(shop.api.db)
    .filter(({ source, items }) => source === 'pos' && items[0]?.name === bag);
  return {
    orders: sold.length,
    taken: stockBefore - productNamed(shop, bag).stock,
    paidCents: sold.flatMap(({ payments }) => payments).reduce((sum, p) => sum + p.amountCents, 0),
  };
}

/**
 * The address must end here, so that requests to `/api/orders/sync` don't count.
 */
const isOrder = (request: Request) => request.url().endsWith('/api/orders');

const once = { orders: 1, taken: 1, paidCents: bagPrice };

/** Adds a bag to the cart and opens the payment page with cash selected. */
async function ringUp(page: Page, shop: Shop) {
  await shop.open('/vender');
  await tile(page, bag).click();
  await charge(page).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
}

async function startSale(page: Page, shop: Shop) {
  // Removes the bag's earlier sales from the demo store, so that only this test's sales are counted.
  for (const order of orders.all(shop.api.db)) {
    if (order.items[0]?.name === bag) orders.remove(shop.api.db, order.id);
  }
  // Read after the removals and before the sale, so that the later difference is due to this test
  // alone.
  const { stock } = productNamed(shop, bag);
  await shop.signIn();
  await ringUp(page, shop);
  return stock;
}

// The first two kinds lose the answer after the server has booked the sale, the third loses the
// request itself. The device must queue the sale in each case, whether or not it is booked
// already.
for (const { what, kind } of [
  { what: 'whose answer never arrives', kind: 'disconnect-after' },
  { what: 'whose answer is a failure of a server in between', kind: 'lose' },
  { what: 'that does not reach the server at first', kind: 'disconnect' },
] as const) {
  test(`a sale ${what} waits on the device and is booked once, in its own store`, async ({
    page,
    shop,
  }) => {
    const stock = await startSale(page, shop);
    // All requests fail, since the browser itself repeats a request after a connection error.
    shop.api.control.play({ on: 'POST /orders', kind });
    // Keeps the queued sale from being sent until the other store is the active one.
    const letQueueGo = shop.api.control.hold({ on: 'POST /orders/sync', times: 1 });
    await conclude(page).click();
    await expect(page).toHaveURL(/\/vender\/concluido\/offline/);
    // Counted before the queue is released. Where just the answer was lost, the sale is there
    // already, and the later sync must not add a second.
    expect(bagsSold(shop, stock).orders).toBe(kind === 'disconnect' ? 0 : 1);

    // Meanwhile, another tab switches to another store. The sale must still be booked in the first one.
    const { companies, company } = await shop.call<SessionRecord>('GET', '/auth/me');
    const other = companies.find(({ id }) => id !== company?.id);
    await shop.call('POST', '/auth/switch-company', { companyId: other?.id });
    letQueueGo();
    // Waits until the sync has reached the server. Without this, the next check could be met by
    // the first request alone and would say nothing about the second.
    await expect.poll(() => shop.api.control.receivedBy('POST /orders/sync')).toHaveLength(1);
    await expect.poll(() => bagsSold(shop, stock)).toEqual(once);
  });
}

for (const { what, kind } of [
  { what: 'before the server hears of it', kind: 'disconnect' },
  { what: 'after the server has booked it', kind: undefined },
] as const) {
  test(`a page that dies at the press, ${what}, has sold, and the next one says so`, async ({
    page,
    shop,
    context,
  }) => {
    const stock = await startSale(page, shop);
    // Keeps the cart as it was before the sale, to put it back further down.
    const cartBefore = await page.evaluate(() => localStorage.getItem('tv.cart') ?? '');
    // An undefined `kind` adds nothing to the object, so the request is merely delayed and then
    // booked.
    const goOn = shop.api.control.hold({ on: 'POST /orders', times: 1, ...(kind && { kind }) });
    // Listens before the press, or a quick request could be missed.
    const isSent = page.waitForRequest(isOrder);
    await conclude(page).click();
    await isSent;
    const next = await context.newPage();
    await page.close();
    // Released after the page is gone, so the answer finds nobody there to take it.
    goOn();
    await next.goto(`${shop.api.url}/produtos`);
    // The new page may say at first that the sale is saved and later that it is registered. This
    // check accepts either, and the last one waits for the final state.
    await expect(next.getByRole('heading', { name: /^Venda (salva|registrada)!$/ })).toBeVisible();
    await expect(next.getByRole('main')).toContainText(formatMoney(bagPrice));
    await expect(next.getByRole('heading', { name: 'Venda registrada!' })).toBeVisible();
    await expect.poll(() => bagsSold(shop, stock)).toEqual(once);

    // Browsers may write the cart to disk late, so the old cart can be back after a crash.
    await next.evaluate((text) => localStorage.setItem('tv.cart', text), cartBefore);
    await next.goto(`${shop.api.url}/vender`);
    // The array demands exactly one line. The bag of the restored cart has been sold and must not
    // come back beside the cap.
    await tile(next, 'Boné aba curva bege').click();
    await expect(cartLines(next)).toHaveText([/Boné aba curva bege/]);
  });
}

test('two tabs share one sale, which is charged in one of them', async ({
  page,
  shop,
  context,
}) => {
  const stock = await startSale(page, shop);
  const other = await context.newPage();
  // Both pages belong to one browser context and share its storage, so the second tab finds the
  // cart when it opens the payment directly.
  await other.goto(`${shop.api.url}/vender/pagamento`);
  await expect(other.getByRole('heading', { name: /^Pagamento de R\$ 139,90/ })).toBeVisible();
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  // The sale is over for this tab as well. If it stayed on the payment page, the same cart could
  // be charged again.
  await expect(other).toHaveURL(`${shop.api.url}/vender`);
  await expect.poll(() => bagsSold(shop, stock)).toEqual(once);
});

/**
 * Runs inside the page through `page.evaluate`, so it can use nothing from this module. It looks
 * for the key of the stored product list in the default database of idb-keyval.
 */
function hasProductsOnDevice(): Promise<boolean> {
  return new Promise((resolve) => {
    const opening = indexedDB.open('keyval-store');
    opening.onsuccess = () => {
      const database = opening.result;
      const keys = database.transaction('keyval').objectStore('keyval').getAllKeys();
      keys.onsuccess = () => {
        // Each poll opens a connection of its own, so this one is closed before the answer is
        // given.
        database.close();
        resolve(keys.result.includes('tv.list.products.pos'));
      };
    };
  });
}

test('a device that lost its connection right after signing in sells, and tells the server later', async ({
  page,
  shop,
}) => {
  const { stock } = productNamed(shop, bag);
  await shop.signIn('vendas@loja.example');
  await shop.open('/inicio');
  // This wait and the next have to come before the server goes away, because the counter is then
  // opened from what the device has stored.
  await expect.poll(() => page.evaluate(hasProductsOnDevice)).toBe(true);
  await shop.isKeptOnDevice();
  await shop.api.goAway();

  await ringUp(page, shop);
  await page.getByRole('radio', { name: /^Fiado/ }).click();
  await page.getByRole('button', { name: 'Escolher cliente para o fiado' }).click();
  await page.getByRole('button', { name: 'Daniela Pires' }).click();
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);
  await expect(page.getByRole('heading', { name: /Venda (salva|registrada)/ })).toBeVisible();

  // The owner signs in on this device. The waiting sale is sent, but stays credited to the first user.
  await shop.api.comeBack();
  await shop.signIn();
  await shop.open('/vender');
  // The stock shows that the waiting sale has arrived, so the order is read after this.
  await expect.poll(() => productNamed(shop, bag).stock).toBe(stock - 1);
  const [sale] = orders.all(shop.api.db).filter((order) => order.createdOffline);
  expect(sale).toMatchObject({
    totalCents: bagPrice,
    status: 'completed',
    customerName: 'Daniela Pires',
  });
  expect(sale?.sellerName).not.toBe('Helena Prado');
});

test('whoever presses again while a code is looked up goes to the payment once, and only from the counter', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/vender');
  await tile(page, bag).click();
  // Presses twice while the lookup is still pending, and returns the function that lets the answer
  // through. The caller thus decides where the page is by then.
  async function chargeWhileLookingUp(code: string) {
    const answer = shop.api.control.hold({ on: 'GET /products/lookup', times: 1 });
    await page.getByRole('searchbox').fill(code);
    await page.keyboard.press('Enter');
    await charge(page).dblclick();
    return answer;
  }
  // The helper resolves to the release function, which is called at once.
  (await chargeWhileLookingUp('7890000000017'))();
  await expect(page).toHaveURL(/\/vender\/pagamento/);
  // One step back must lead to the counter. Had the double press opened the payment twice, the
  // payment would still be showing.
  await page.goBack();
  await expect(page).toHaveURL(/\/vender$/);

  // This time the answer comes after the user has left the counter, and must not pull her to the
  // payment.
  const answer = await chargeWhileLookingUp('7890000000024');
  await page.getByRole('link', { name: 'Clientes' }).click();
  answer();
  // That nothing happens can't be waited for, so the late answer gets a second in which it could
  // cause a navigation.
  await page.waitForTimeout(1_000);
  await expect(page).toHaveURL(/\/clientes$/);
});

test('a sale that is recorded while a slow phone undoes the back key, pressed twice, is confirmed at its own address', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // The clicks from here on leave customers, counter and payment in the history, in this order.
  // The two steps back further down rely on it.
  await shop.open('/clientes');
  await page.getByRole('link', { name: 'Vender' }).first().click();
  await tile(page, bag).click();
  await charge(page).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  // Delays `history.go`, until the test calls `letStepsGo`.
  await page.evaluate(`{
    const go = history.go.bind(history);
    const held = [];
    history.go = (steps) => held.push(steps);
    window.letStepsGo = () => {
      history.go = go;
      held.forEach((steps) => go(steps));
    };
  }`);
  const letAnswerCome = shop.api.control.hold({ on: 'POST /orders' });
  await conclude(page).click();
  // The page undoes this step with `history.go`, which is held. The address therefore stays at the
  // counter while the sale is being recorded.
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL(/\/vender$/);
  letAnswerCome();
  const confirmation = page.getByRole('heading', { name: 'Venda registrada!' });
  await expect(confirmation).toBeVisible();
  // A second step back, with the first still not undone, leads out of the counter altogether. The
  // steps released next have to end at the confirmation all the same.
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL(/\/clientes$/);
  await page.evaluate('letStepsGo()');
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect(confirmation).toBeVisible();
  // The reload drops what the page had in memory, so the confirmation must be found again from its
  // address.
  await page.reload();
  await expect(confirmation).toBeVisible();
});

test('what she has paid in part stays with the sale, and ends with it', async ({ page, shop }) => {
  const stock = await startSale(page, shop);
  await page.getByRole('radio', { name: /^Débito/ }).click();
  await page.getByRole('button', { name: 'Dividir' }).click();
  // The field takes digits as cents: 10000 is R$ 100,00.
  await page.getByLabel('Valor nesta forma').fill('10000');
  await page.getByRole('button', { name: /^Adicionar R\$ 100,00/ }).click();
  await page.goBack();
  await tile(page, bag).click();
  await charge(page).click();
  // Two bags cost 2 × 139,90 = 279,80, which leaves 179,80 after the 100,00 already paid.
  await expect(page.getByText('Pago R$ 100,00 · falta R$ 179,80')).toBeVisible();

  // With one bag less and a lower price, the customer has paid more than the total.
  await page.goBack();
  // Both bags are still in the cart. At 40,00 each they cost 80,00, so the 100,00 paid is 20,00
  // too much. The page is reloaded afterwards to take up the changed storage.
  await page.evaluate(() => {
    const cart = JSON.parse(localStorage.getItem('tv.cart') ?? '');
    cart.state.lines[0].unitPriceCents = 40_00;
    localStorage.setItem('tv.cart', JSON.stringify(cart));
  });
  await page.reload();
  await charge(page).click();
  await expect(page.getByText('Os pagamentos passam do total em R$ 20,00.')).toBeVisible();
  await page.getByRole('button', { name: /^Remover pagamento/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect.poll(() => bagsSold(shop, stock)).toEqual({ orders: 1, taken: 2, paidCents: 80_00 });

  await beginNextSale(page);
  await tile(page, bag).click();
  await charge(page).click();
  // The full price is due again, so the payments of the last sale weren't carried over.
  await expect(page.getByText(`Total ${formatMoney(bagPrice)}`)).toBeVisible();
});

test('after a start without a connection, customers who came lately are found', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/vender');
  await expect(tile(page, bag)).toBeVisible();
  await page.keyboard.press('F4');
  const ana = page.getByRole('button', { name: /Ana Beatriz Lopes/ });
  // Waits for the customers while the server is still there, because after the reload the sheet
  // has the stored copy alone to draw on.
  await expect(ana).toBeVisible();
  await shop.isKeptOnDevice();
  await shop.api.goAway();
  await page.reload();

  await tile(page, bag).click();
  await page.keyboard.press('F4');
  const sheet = page.getByRole('dialog', { name: 'Cliente da venda' });
  await sheet.getByRole('searchbox').fill('beatriz');
  await expect(sheet.getByRole('region', { name: 'Clientes' }).getByRole('button')).toHaveCount(1);
  await ana.click();
  await expect(page.getByLabel('Venda atual')).toContainText('Ana Beatriz Lopes');
});

test("a second tap on a tile doesn't close what the first one asks", async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  const now = Date.now();
  // Stops `Date.now` but not the timers, so the first two taps fall on the same moment, however
  // slowly the test runs.
  await page.clock.setFixedTime(now);
  // The position is kept because the second tap must hit the same point even if the dialog covers
  // the tile by then. A click through the locator would wait for the tile to be reachable.
  const { x, y } = (await tile(page, 'Granola').boundingBox()) ?? { x: 0, y: 0 };
  const tap = () => page.mouse.click(x + 5, y + 5);
  await tap();
  const question = page.getByLabel('Quanto?');
  await expect(question).toBeFocused();
  await tap();
  await page.keyboard.type('0,35');
  await expect(question).toHaveValue('0,35');
  // A second later, the tap counts as a click outside the dialog and closes it.
  await page.clock.setFixedTime(now + 1_000);
  await tap();
  await expect(question).toBeHidden();
});

test('a weight that is typed before its field is there counts whole', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('searchbox', { name: 'Buscar produto' }).fill('granola');
  await expect(tile(page, 'Granola')).toBeVisible();
  await page.keyboard.press('Enter');
  // Typed without waiting for the field, one key every 60 ms, so the first characters can come
  // before it exists.
  await page.keyboard.type('1,25', { delay: 60 });
  await expect(page.getByLabel('Quanto?')).toHaveValue('1,25');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Venda atual')).toContainText('1,25 kg');
});

test('a size that is typed before it is asked for is the one that is sold', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/vender');
  const search = page.getByRole('searchbox', { name: 'Buscar produto' });
  await search.fill('camiseta dry');
  await expect(tile(page, 'Camiseta dry fit branca')).toBeVisible();
  // Slows the processor to a quarter of its speed, so that the keys can overtake the dialog for
  // the sizes.
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  // The inner call prepares the keys and resolves to the function that presses them, hence the two
  // awaits.
  await (await keysAtPace(page, ['Enter', 'g', 'g', 'Enter'], 80))();
  await expect(cartLines(page)).toHaveText([/Camiseta dry fit branca.*GG/]);
  // A `g` that fell into the search instead of the size dialog would be left here.
  await expect(search).toHaveValue('');
});

test('a queue of 250 sales arrives whole, but for the one that cannot be read', async ({
  page,
  shop,
}) => {
  const stock = await startSale(page, shop);
  // Both ways to the server are cut, so the sale stays in the queue until it has been multiplied
  // there.
  shop.api.control.play({ on: 'POST /orders', kind: 'disconnect' });
  shop.api.control.play({ on: 'POST /orders/sync', kind: 'disconnect' });
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);

  await page.evaluate(async () => {
    const open = indexedDB.open('keyval-store');
    await new Promise((resolve) => {
      open.onsuccess = resolve;
    });
    const store = open.result.transaction('keyval', 'readwrite').objectStore('keyval');
    const read = store.get('tv.outbox');
    await new Promise((resolve) => {
      read.onsuccess = resolve;
    });
    // The transaction is still active here, since this code runs directly after the success event.
    // Waiting for something other than the store at this point would let it commit before `put`.
    const [sale] = read.result;
    const queue = Array.from({ length: 250 }, (_, index) => {
      // The first entry is the original sale, which may be on its way to the server already.
      const clientRequestId = index === 0 ? sale.clientRequestId : `sale-number-${index}`;
      // A note of 1,001 characters makes this the one entry that is refused. The sales queued
      // behind it must arrive in spite of it.
      const notes = index === 120 ? 'x'.repeat(1_001) : null;
      const input = { ...sale.input, clientRequestId, notes };
      // The original sale may still be saved as open, for the moment until its confirmation page has appeared.
      return { ...sale, isOpen: false, clientRequestId, input };
    });
    const write = store.put(queue, 'tv.outbox');
    await new Promise((resolve) => {
      write.onsuccess = resolve;
    });
  });
  // Lifted after the queue has been written, so that the whole of it is there when sending begins.
  shop.api.control.stopFaults();
  await shop.open('/vender');
  // These are the 250 sales less the refused one. A stock of seven ends at 7 − 249 = −242, so a
  // lack of stock must not stop a queued sale.
  const arrived = { orders: 249, taken: 249, paidCents: 249 * bagPrice };
  await expect.poll(() => bagsSold(shop, stock), { timeout: 120_000 }).toEqual(arrived);
  await expect(page.getByText(/não (pôde|puderam) ser/).first()).toBeVisible();
});

test('cart, payment, confirmation, receipt and server name the same total', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // Surcharge, fractional quantity, discount, coupon and delivery fee each take part in the total,
  // and page and server could drift apart by a cent at each of them. The surcharge is set before
  // the counter is opened.
  const surcharge = { surchargeEnabled: true, surchargePercent: 2.5 };
  await shop.call('PATCH', '/company/settings/sales', surcharge);
  await shop.open('/vender');

  // A fractional quantity of a product with a promotion price, and a normal product.
  await page.getByRole('button', { name: /^Quantidade rápida/ }).click();
  await page.getByRole('textbox').fill('0,335');
  await page.getByRole('button', { name: 'Usar' }).click();
  const search = page.getByRole('searchbox', { name: 'Buscar produto' });
  await search.fill('tapete');
  await page.keyboard.press('Enter');
  await search.fill(bag);
  await page.keyboard.press('Enter');

  await page.keyboard.press('F6');
  await page.getByRole('button', { name: '5%', exact: true }).click();
  await page.getByRole('button', { name: /^Aplicar/ }).click();
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('button', { name: 'Aplicar cupom' }).click();
  await expect(page.getByLabel('Código do cupom')).toBeFocused();
  await page.keyboard.type('treino10', { delay: 70 });
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Entrega', exact: true }).click();
  await page.getByRole('radio', { name: /^Entrega/ }).click();
  await page.getByLabel('Taxa de entrega').fill('12,34');
  await page.getByRole('button', { name: /^Confirmar/ }).click();

  await expect(page.getByLabel('Venda atual')).toContainText('Taxa adicional');
  // The label of the button is the reference for the checks that follow. `\s` also matches a
  // no-break space, and if no amount is found, the fallback text makes the next comparison fail.
  const total = (await charge(page).innerText()).match(/R\$\s[\d.,]+/)?.[0] ?? 'no total';
  await charge(page).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await expect(conclude(page)).toContainText(total);
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/[\w-]{36}$/);
  await expect(page.getByText(total).first()).toBeVisible();

  // The last part of the address is the order's id, which leads to the same sale in the database
  // and on the receipt.
  const id = page.url().split('/').at(-1);
  const sale = orders.all(shop.api.db).find((order) => order.id === id);
  expect(formatMoney(sale?.totalCents ?? 0)).toBe(total);
  await shop.open(`/recibo/${id}`);
  await expect(page.getByRole('article')).toContainText(total);
});

test('a barcode reader adds what it reads, wherever the focus is', async ({ page, shop }) => {
  const { barcode } = productNamed(shop, bag);
  const scan = await barcodeReader(page, barcode ?? '');
  await shop.signIn();
  await shop.open('/vender');
  const count = page.getByLabel('Venda atual');

  await tile(page, 'Boné aba curva bege').click();
  await scan();
  await expect(cartLines(page)).toHaveCount(2);
  await expect(count).toContainText('2 peças');

  // The focus rests on buttons that a key could press. The pieces go from 2 to 3 and 4, and to 5
  // from within the search. A pressed button would show in that count or in the address.
  await charge(page).focus();
  await scan();
  await page.getByRole('button', { name: 'Remover Boné aba curva bege' }).focus();
  await scan();
  await page.keyboard.press('F2');
  await page.keyboard.type('meia', { delay: 60 });
  await scan();
  // The field ends up empty, without the code and without the `meia` typed before it.
  await expect(page.getByRole('searchbox', { name: 'Buscar produto' })).toHaveValue('');
  await expect(count).toContainText('5 peças');
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('button', { name: 'Esvaziar carrinho' }).click();
  await expect(page.getByRole('button', { name: 'Esvaziar', exact: true })).toBeFocused();
  // The button that empties the cart has the focus. If the scan pressed it, the five pieces would
  // be gone instead of becoming six.
  await scan();
  await expect(count).toContainText('6 peças');
});

test('what is scanned over a sheet joins the sale, and a CPF is looked for', async ({
  page,
  shop,
}) => {
  const scanBag = await barcodeReader(page, productNamed(shop, bag).barcode ?? '', 2);
  await shop.signIn();
  await shop.open('/vender');
  await tile(page, bag).click();
  await page.keyboard.press('F4');
  const search = page.getByRole('searchbox', { name: 'Nome, telefone ou CPF' });
  await search.click();
  await page.keyboard.type('mari', { delay: 60 });
  // Scanned in the middle of a name. The digits must not end up behind `mari`, while the bag has
  // to reach the cart under the sheet.
  await scanBag();
  await expect(page.getByLabel('Venda atual')).toContainText('2 peças');
  await expect(search).toHaveValue('mari');
  // A CPF belongs to the search for customers and replaces what was there: first the name, then
  // the other number.
  for (const taxId of ['52998224725', '11144477735']) {
    await (await barcodeReader(page, taxId))();
    await expect(search).toHaveValue(taxId);
  }
});

test('an unknown code is told until its article is in the sale, also beside the payment', async ({
  page,
  shop,
}) => {
  const scanUnknown = await barcodeReader(page, '7890000000017');
  const scanBag = await barcodeReader(page, productNamed(shop, bag).barcode ?? '');
  const notice = page.getByRole('alert').filter({ hasText: '1 produto ficou fora da venda' });
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: 'Quantidade rápida' }).click();
  // The quantity is typed but not confirmed. The scan that follows takes it over, which gives
  // seven bags.
  await page.getByLabel('Outra quantidade').pressSequentially('7', { delay: 60 });
  await scanBag();
  await expect(cartLines(page)).toHaveText([/Bolsa de academia preta.*7/]);

  await page.getByRole('button', { name: 'Quantidade rápida' }).click();
  // The twelve is meant for the article with the unknown code. It outlasts the visit to the
  // payment page and goes to the item entered by hand: 500 is R$ 5,00, and 12 × 5,00 = 60,00.
  await page.getByRole('button', { name: '12x' }).click();
  await scanUnknown();
  await expect(notice).toBeVisible();
  await charge(page).click();
  await expect(page).toHaveURL(/pagamento/);
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'Voltar' }).click();

  await page.getByRole('button', { name: 'Venda avulsa' }).click();
  await page.getByLabel('Valor').pressSequentially('500', { delay: 60 });
  await page.getByRole('button', { name: 'Adicionar R$ 60,00' }).click();
  await expect(notice).toBeHidden();
  // The quantity is used up by now, so this scan adds a single bag: 7 + 1 = 8.
  await scanBag();
  await expect(cartLines(page)).toHaveText([/Bolsa de academia preta.*8/, /Item avulso.*12/]);
});

test('what is weighed asks how much, and adds it to what is in the sale', async ({
  page,
  shop,
}) => {
  const { barcode, id } = productNamed(shop, 'Granola artesanal a granel');
  // Changed before the page loads its products. The stock of 0.5 is enough for 0,35 kg but not for
  // 0,35 + 0,2 = 0,55, so the second portion brings the message about the stock.
  products.change(shop.api.db, id, { priceCents: 40_00, code: '12', stock: 0.5 });
  const scanBag = await barcodeReader(page, productNamed(shop, bag).barcode ?? '');
  const scanGranola = await barcodeReader(page, barcode ?? '');
  const howMuch = page.getByRole('textbox', { name: 'Quanto?' });
  await shop.signIn();
  await shop.open('/vender');
  await tile(page, 'Granola').click();
  await expect(howMuch).toBeFocused();
  await page.keyboard.type('0,35', { delay: 70 });
  // Waits, so that the scanner's keys aren't taken for part of the typed quantity.
  await page.waitForTimeout(100);
  await scanBag();
  await expect(howMuch).toHaveValue('0,35');
  // The price is 0,35 × 40,00 = 14,00. The bag stands first in the cart because it was scanned
  // before the granola was confirmed.
  await page.getByRole('button', { name: 'Adicionar 0,35 kg R$ 14,00' }).click();
  await expect(cartLines(page)).toHaveText([/Bolsa/, /Granola.*0,35 kg/]);

  // Finds the product by its short code, as is usual in bakeries.
  await page.keyboard.press('F2');
  await page.keyboard.type('12', { delay: 70 });
  await page.keyboard.press('Enter');
  await expect(howMuch).toBeFocused();
  // A dot works as the decimal separator here, so this is 0,2 kg and not 200.
  await page.keyboard.type('0.200', { delay: 70 });
  await page.waitForTimeout(100);
  await page.keyboard.press('Enter');
  const weight = page.getByRole('button', { name: /^0,55 kg/ });
  await expect(page.getByText(/^Estoque de "Granola/)).toBeVisible();
  // The message may cover the quantity only while it is moving in.
  const isCovered = () =>
    weight.evaluate((button) => {
      // Asks which element lies at the middle of the button. If it isn't the button or a part of
      // it, something covers it.
      const { x, y, width, height } = button.getBoundingClientRect();
      return !button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  await expect.poll(isCovered, { timeout: 3_000 }).toBe(false);
  await weight.click();
  await expect(page.getByRole('textbox', { name: 'Quantidade', exact: true })).toBeFocused();
  await page.keyboard.press('Escape');

  await expect(howMuch).toBeHidden();
  // A scan adds one whole kilogram without asking: 0,55 + 1 = 1,55. The quantity chosen beforehand
  // spares the question at the tile as well: 1,55 + 1,25 = 2,8.
  await scanGranola();
  await expect(cartLines(page)).toHaveText([/Bolsa/, /Granola.*1,55 kg/]);
  await page.getByRole('button', { name: 'Quantidade rápida' }).click();
  await page.getByLabel('Outra quantidade').pressSequentially('1.250', { delay: 60 });
  await page.getByRole('button', { name: 'Usar' }).click();
  await tile(page, 'Granola').click();
  await expect(cartLines(page)).toHaveText([/Bolsa/, /Granola.*2,8 kg/]);
});

test('codes that are scanned before the products are there join the sale, each', async ({
  page,
  shop,
}) => {
  const names = [bag, 'Boné aba curva bege'];
  // Holds back the product list, so that both codes come in while there is nothing to look them up
  // in.
  const letProductsCome = shop.api.control.hold({ on: 'GET /products/pos' });
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('searchbox', { name: 'Buscar produto' }).click();
  for (const name of names) {
    await (await barcodeReader(page, productNamed(shop, name).barcode ?? ''))();
  }
  letProductsCome();
  await expect(cartLines(page)).toHaveCount(2);
  for (const name of names) await expect(cartLines(page).filter({ hasText: name })).toBeVisible();
});

test('who goes back for a price that has changed meanwhile sells at the new one', async ({
  page,
  shop,
}) => {
  await startSale(page, shop);
  // The cart still has the bag at 139,90 when the server's price becomes 99,90, so the sale is
  // refused. Removing the line and adding the bag again takes up the new price.
  products.change(shop.api.db, productNamed(shop, bag).id, { priceCents: 99_90 });
  await conclude(page).click();
  await expect(page.getByText('Confira o carrinho e cobre de novo.')).toBeVisible();

  await page.goBack();
  await page.getByRole('button', { name: `Remover ${bag}` }).click();
  await tile(page, bag).click();
  await charge(page).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await conclude(page).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
});

test('who closes a sheet types on in the search', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await tile(page, bag).click();
  const search = page.getByRole('searchbox', { name: 'Buscar produto' });
  await search.click();

  await page.keyboard.press('F4');
  await page.getByRole('button', { name: /Ana Beatriz Lopes/ }).click();
  await expect(search).toBeFocused();
  await page.keyboard.press('F6');
  await expect(page.getByRole('textbox', { name: 'Desconto em porcentagem' })).toBeFocused();
  // Slows down the dialog's closing animation. Typing must work before it has ended.
  await page.evaluate(() => {
    const slow = new CSSStyleSheet();
    slow.replaceSync('[data-closed] { transition-duration: 1min !important }');
    document.adoptedStyleSheets.push(slow);
  });
  await page.keyboard.press('Escape');
  // Twenty seconds are less than the slowed minute, so the focus has to return before the
  // animation is over.
  await expect(search).toBeFocused({ timeout: 20_000 });
  await page.keyboard.type('meia');
  await expect(search).toHaveValue('meia');
});

test.describe('on a phone whose taps give buttons no focus', () => {
  test.use({ viewport: screens.phone, hasTouch: true });

  test('a sheet that a tap closes leaves the search alone, one that Escape closes goes back to it', async ({
    page,
    shop,
  }) => {
    // Registered before the first page loads, so that it applies to the pages opened below.
    // Cancelling `mousedown` keeps a button from taking the focus, and `blur` takes it away from
    // the field that had it.
    await page.addInitScript(() =>
      addEventListener('mousedown', (event) => {
        if (!(event.target as Element).closest('button')) return;
        event.preventDefault();
        (document.activeElement as HTMLElement).blur();
      }),
    );
    await shop.signIn();
    await shop.open('/vender');
    const search = page.getByRole('searchbox', { name: 'Buscar produto' });
    const sheet = page.getByRole('dialog');
    await search.tap();
    await page.getByRole('button', { name: 'Adicionar Camiseta manga longa UV' }).tap();
    await sheet.getByRole('button', { name: 'Fechar' }).tap();
    // Focus in a text field brings up the keyboard of a phone, so after a tap it goes to the
    // heading and not to the search.
    await expect(page.getByRole('heading', { level: 1 })).toBeFocused();

    await search.tap();
    await page.getByRole('button', { name: 'Adicionar Camiseta manga longa UV' }).tap();
    // Escape goes to the element with the focus, so the sheet must have it first.
    await expect(sheet).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(search).toBeFocused();
  });
});

test('what is scanned once a sale is done begins the next one', async ({ page, shop }) => {
  const scan = await barcodeReader(page, productNamed(shop, bag).barcode ?? '');
  await startSale(page, shop);
  await conclude(page).click();
  await expect(page.getByRole('heading', { name: 'Venda registrada!' })).toBeVisible();
  // The first scan begins a new sale and the second joins it. Three pieces would mean that the
  // sold bag was still in the cart.
  await scan();
  await scan();
  await expect(page.getByLabel('Venda atual')).toContainText('2 peças');
});

test('what joins a long sale is in view', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await expect(tile(page, bag)).toBeVisible();
  // Takes the barcode of each product's first variant. The empty array makes `flatMap` drop
  // products that have none.
  const codes = products.all(shop.api.db).flatMap(({ variants }) => variants[0]?.barcode ?? []);
  for (const code of codes.slice(0, 8)) await (await barcodeReader(page, code))();
  await expect(cartLines(page)).toHaveCount(8);
  await expect(cartLines(page).last()).toBeInViewport({ ratio: 0.9 });
});

test('the arrows bring what Enter sells into view, and stay there', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  const bag = tile(page, 'Bolsa de academia preta');
  // The wheel acts on what lies under the pointer, so the pointer is moved to the tiles first.
  // Within this test, `bag` is a locator and hides the name declared at the top.
  await bag.hover();
  await page.mouse.wheel(0, 600);
  await expect(bag).not.toBeInViewport();

  await page.keyboard.press('F2');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await expect(bag).toBeInViewport();
  // The pointer still rests where the tiles have scrolled beneath it. Even so, both presses have
  // to sell what the arrows have chosen.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Venda atual')).toContainText('2 peças');
});

test('the keyboard alone rings up a sale', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await expect(tile(page, bag)).toBeVisible();
  await hold(page, '/');
  await page.keyboard.type('bolsa', { delay: 60 });
  await page.keyboard.press('Enter');
  await expect(cartLines(page)).toHaveCount(1);
  await page.keyboard.press('Escape');

  await page.waitForTimeout(60);
  await page.keyboard.press('+');
  // Two bags at 139,90 each. The keys change the quantity of the line, so no second line appears.
  await expect(cartLines(page)).toContainText('R$ 279,80');
  await page.keyboard.press('-');
  await expect(cartLines(page)).toContainText('R$ 139,90');
  await page.keyboard.press('Delete');
  await expect(cartLines(page)).toHaveCount(0);
  // With an empty cart, this key must not lead to the payment. At the end of the test, with one
  // line left, it does.
  await page.keyboard.press('F8');
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  await page.getByRole('button', { name: 'Desfazer' }).click();
  await tile(page, 'Corda de pular').click();
  await expect(cartLines(page)).toHaveCount(2);
  // A key that is held down removes one line, not both.
  await hold(page, 'Delete');
  await expect(cartLines(page)).toHaveCount(1);
  await page.keyboard.press('F8');
  await expect(page).toHaveURL(`${shop.api.url}/vender/pagamento`);
});

test('who cannot see the counter hears what Enter adds, what was added, and who buys', async ({
  page,
  shop,
}) => {
  // Collects the announcements in order. Over the whole test there must be fewer than 14, the
  // length of `academia preta`, although 31 characters are typed into the searches.
  const said: string[] = [];
  // Lets code in the page call back into the test. The function outlasts navigations, so it can be
  // set up before the counter is opened.
  await page.exposeFunction('note', (text: string) => said.push(text));
  await shop.signIn();
  await shop.open('/vender');
  await expect(tile(page, bag)).toBeVisible();
  await page.evaluate(() => {
    const listen = new MutationObserver((changes) => {
      for (const { target } of changes) {
        // A change of text is reported on the text node, which has no `closest`, so its parent
        // element is asked instead.
        const element = target instanceof Element ? target : target.parentElement;
        const text = element?.closest('[role=status]')?.textContent;
        if (text) Reflect.get(window, 'note')(text);
      }
    });
    listen.observe(document.body, { subtree: true, childList: true, characterData: true });
  });
  // Looks at the latest announcement alone, so the expected text must still be the last one when
  // the poll sees it.
  const expectSaid = (text: string) => expect.poll(() => said.at(-1)).toBe(text);

  await page.keyboard.press('F2');
  await page.keyboard.type('academia preta', { delay: 70 });
  await expectSaid(`${bag}, R$ 139,90, 7 em estoque, 1 de 1`);
  await page.keyboard.press('Enter');
  await expectSaid(`Na venda: 1x ${bag}. Total R$ 139,90.`);
  await page.keyboard.type('xadrez', { delay: 70 });
  await expectSaid('Nenhum produto encontrado');

  await page.keyboard.press('F4');
  await page.keyboard.type('ana beatriz', { delay: 70 });
  await expectSaid('1 resultado');
  await page.getByRole('button', { name: /^Ana Beatriz/ }).press('Enter');
  await expectSaid('Cliente: Ana Beatriz Lopes.');
  // The text for screen readers must not change with every key.
  expect(said.length).toBeLessThan('academia preta'.length);
});

test('on a phone the cart has its own address, and removals are undone in it', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 800 });
  await shop.signIn();
  await shop.open('/vender/carrinho');
  const sheet = page.getByRole('dialog', { name: /^Carrinho/ });
  // The cart was opened by its address, with no counter before it in the history. Closing it must
  // lead there all the same.
  await sheet.getByRole('button', { name: 'Fechar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  await tile(page, bag).click();
  await page.getByRole('button', { name: 'Ver carrinho: 1 item, R$ 139,90' }).click();
  await sheet.getByRole('button', { name: `Remover ${bag}` }).click();
  await expect(sheet.getByText('Removido')).toBeVisible();
  await sheet.getByRole('button', { name: 'Desfazer' }).click();
  await expect(cartLines(page)).toHaveCount(1);

  await sheet.getByRole('button', { name: 'Cupom' }).click();
  const coupon = page.getByRole('dialog', { name: 'Cupom de desconto' });
  await expect(coupon).toBeVisible();
  // Each step back closes one layer, first the coupon and then the cart, and the counter remains.
  await page.goBack();
  await expect(coupon).toHaveCount(0);
  await expect(sheet).toBeVisible();
  await page.goBack();
  await expect(sheet).toHaveCount(0);
  await expect(page).toHaveURL(`${shop.api.url}/vender`);
});

test('back closes what lies over the counter before it leaves', async ({ page, shop }) => {
  await page.setViewportSize({ width: 360, height: 800 });
  await shop.signIn();
  // Opened first, so that the last step back has a page to lead to.
  await shop.open('/pedidos');
  await page.getByRole('link', { name: 'Vender' }).click();
  await tile(page, 'Camiseta dry fit branca').click();
  const sizes = page.getByRole('dialog', { name: 'Camiseta dry fit branca' });
  await expect(sizes).toBeVisible();

  // The dialog for the sizes uses up this step, so the address stays at the counter. The next step
  // has nothing left to close and leaves.
  await page.goBack();
  await expect(sizes).toHaveCount(0);
  await expect(page).toHaveURL(`${shop.api.url}/vender`);
  await page.goBack();
  await expect(page).toHaveURL(`${shop.api.url}/pedidos`);
});
