/*
 * Follows orders through the shop's pages: lent bags, credit, deposits, returns, swaps, freight
 * and the sales history. Most tests start with `prepare`, whose fixed price and stock make the
 * sums in button names and books predictable. The page under test is operated like a user would,
 * while a colleague's actions come in through `shop.call` or a second device, and some states are
 * written straight into the API's database. Many tests therefore check that an open page notices
 * such a change and doesn't act on an outdated amount or status.
 */
import type { Locator } from '@playwright/test';
import type {
  Customer,
  FinanceEntry,
  Order,
  Product,
  ShippingQuote,
  TeamMember,
} from '@torvi/contracts';
import { ownDeliveryQuote } from '@torvi/local-api/demo/orderQuote.ts';
import { addOrder } from '@torvi/local-api/orders/keepOrder.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { barcodeReader } from './barcodeReader.ts';
import { expect, Shop, test } from './shop.ts';

/**
 * Creates a customer without debts, and a product for R$ 50,00 with a stock of ten. Returns functions for booking
 * orders and reading stock and balance.
 */
async function prepare(shop: Shop) {
  await shop.signIn();
  // Amounts are whole cents, with the underscore in front of the centavos: `50_00` is 5000 cents.
  const product = { name: 'Boné', priceCents: 50_00, manageStock: true, initialStock: 10 };
  const cap = await shop.call<Product>('POST', '/products', product);
  const rosa = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  return {
    rosa,
    // `more` is spread last, so a test can add facts such as a deposit or a delivery fee, and
    // could also replace the customer or the items.
    book: (quantity: number, more: object = {}) =>
      shop.call<Order>('POST', '/orders', {
        customerId: rosa.id,
        items: [{ productId: cap.id, quantity }],
        ...more,
      }),
    // Reads both values from the API on each call, so it can be used for polling. A negative
    // balance is the customer's debt, a positive one her credit.
    async books() {
      const { stock } = await shop.call<Product>('GET', `/products/${cap.id}`);
      const { balanceCents } = await shop.call<Customer>('GET', `/customers/${rosa.id}`);
      return { stock, balanceCents };
    },
  };
}

test('a lent bag is closed at its new price after a colleague has changed the freight', async ({
  page,
  shop,
}) => {
  const { book } = await prepare(shop);
  const { id } = await book(2, { conditional: {} });
  await shop.open('/pedidos?status=conditional');
  await page.getByRole('row', { name: 'Rosa Lima' }).getByRole('link', { name: 'Fechar' }).click();
  // The payment method is chosen before the freight changes, because the test is about what
  // becomes of this choice.
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await shop.call('PATCH', `/orders/${id}`, { deliveryFeeCents: 15_00 });
  await expect(page.getByText('Inclui entrega de R$ 15,00')).toBeVisible();
  // The button still names the amount the user has read, 2 × R$ 50,00. Pressing it must not close
  // the bag, because R$ 115,00 is due by now. Instead the chosen method is cleared, and the user
  // has to decide again.
  await page.getByRole('button', { name: 'Fechar e receber R$ 100,00' }).click();
  await expect(page.getByRole('button', { name: 'Escolha a forma de pagamento' })).toBeDisabled();

  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: 'Fechar e receber R$ 115,00' }).click();
  await expect(page.getByText('Condicional fechada: venda de R$ 115,00.')).toBeVisible();
});

// Both cases tell the same story with the same sums and differ in the kind of order and the button
// texts. The order's button names the amount, so it changes from 70,00 to 55,00. The bag's button
// reads the same both times, so there only the switch shows that the credit has to be confirmed
// again.
for (const { what, facts, open, pay, payAgain } of [
  {
    what: 'an order',
    facts: { complete: false },
    open: 'Registrar pagamento',
    pay: 'Usar R$ 70,00 de crédito',
    payAgain: 'Usar R$ 55,00 de crédito',
  },
  {
    what: 'a lent bag',
    facts: { conditional: {} },
    open: 'Fechar condicional',
    pay: 'Fechar com o crédito',
    payAgain: 'Fechar com o crédito',
  },
]) {
  test(`credit pays ${what} at its new price after a colleague has lowered the freight`, async ({
    page,
    secondDevice,
    shop,
  }) => {
    const { rosa, book, books } = await prepare(shop);
    const credit = { type: 'adjustment', direction: 'credit', amountCents: 100_00 };
    await shop.call('POST', `/customers/${rosa.id}/account`, credit);
    // One cap and the fee make 50,00 + 20,00 = R$ 70,00, which the credit of R$ 100,00 covers
    // completely.
    const { id } = await book(1, { ...facts, deliveryType: 'delivery', deliveryFeeCents: 20_00 });
    await shop.open(`/pedidos/${id}`);
    await page.getByRole('button', { name: open }).first().click();
    const sheet = page.getByRole('dialog');
    await sheet.getByRole('switch', { name: 'Usar R$ 70,00 de crédito' }).click();

    // The colleague needs a browser session of her own, so that the sheet on the first page stays
    // open and signed in.
    const colleague = new Shop(secondDevice, shop.api);
    await colleague.signIn('vendas@loja.example');
    await colleague.call('PATCH', `/orders/${id}`, { deliveryFeeCents: 5_00 });
    // Waits until the new total, 50,00 + 5,00, has reached the sheet. Only then does the next
    // click test a button pressed after the change.
    await expect(sheet.getByText('R$ 55,00').first()).toBeVisible();
    await sheet.getByRole('button', { name: pay }).click();
    const offer = sheet.getByRole('switch', { name: 'Usar R$ 55,00 de crédito' });
    // The first click has paid nothing: consent to use R$ 70,00 doesn't count for R$ 55,00, so the
    // switch is off again.
    await expect(offer).not.toBeChecked();
    await offer.click();
    await sheet.getByRole('button', { name: payAgain }).click();
    // Polled, because the click only starts the booking. 100,00 − 55,00 leaves R$ 45,00; any other
    // balance would mean that the old amount was taken or the credit was used twice.
    await expect.poll(books).toMatchObject({ balanceCents: 45_00 });
  });
}

test('the books stay right from a lent bag to its canceled sale', async ({ page, shop }) => {
  const { rosa, book, books } = await prepare(shop);
  const { id } = await book(4, { conditional: {} });
  // Lent pieces leave the stock at once, 10 − 4 = 6, but the customer owes nothing until the bag
  // is closed.
  expect(await books()).toEqual({ stock: 6, balanceCents: 0 });

  // The customer keeps three of the four caps and pays on credit (fiado).
  await shop.open('/pedidos?status=conditional');
  await page.getByRole('row', { name: 'Rosa Lima' }).getByRole('link', { name: 'Fechar' }).click();
  const bag = page.getByRole('group', { name: 'Devolvidas de Boné' });
  // The stepper counts pieces that come back, not pieces she keeps. One returned cap leaves 3 ×
  // 50,00 = R$ 150,00 to pay.
  await bag.getByRole('button', { name: 'Aumentar' }).click();
  await expect(page.getByRole('button', { name: 'Escolha a forma de pagamento' })).toBeDisabled();
  await page.getByRole('radio', { name: 'Fiado' }).click();
  await page.getByRole('button', { name: 'Fechar e receber R$ 150,00' }).click();
  await expect(page.getByText('Condicional fechada: venda de R$ 150,00.')).toBeVisible();
  // The following steps use the page of the sale without opening it, so the test has to arrive
  // there first.
  await expect(page.getByRole('heading', { name: /^Venda #/ }).first()).toBeVisible();
  expect(await books()).toEqual({ stock: 7, balanceCents: -150_00 });

  // She returns two of them later, in two steps.
  const { items } = await shop.call<Order>('GET', `/orders/${id}`);
  // This first return goes through the API, and the open page has to pick it up by itself. The cap
  // that came back when the bag was closed counts too, hence 2 of 4.
  const first = { items: [{ orderItemId: items[0]?.id, quantity: 1 }], refund: 'credit' };
  await shop.call('POST', `/orders/${id}/returns`, first);
  await expect(page.getByText('Devolvido: 2 de 4')).toBeVisible();
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Trocar ou devolver itens' }).click();
  await page
    .getByRole('group', { name: 'Devolver Boné' })
    .getByRole('button', { name: 'Aumentar' })
    .click();
  await page.getByRole('button', { name: 'Abater R$ 50,00 do fiado' }).click();
  await expect(page.getByText('R$ 50,00 abatidos do fiado.')).toBeVisible();
  await expect(page.getByText('Devolvido: 3 de 4')).toBeVisible();
  // Two more caps are back, 7 + 2 = 9, and each took R$ 50,00 off the debt: −150,00 + 100,00 =
  // −50,00.
  expect(await books()).toEqual({ stock: 9, balanceCents: -50_00 });

  // She pays the remaining debt.
  await page.getByRole('link', { name: 'Rosa Lima' }).click();
  await page.getByRole('button', { name: 'Receber', exact: true }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: 'Confirmar recebimento de R$ 50,00' }).click();
  await expect(page.getByText('Sem pendências')).toBeVisible();
  expect(await books()).toEqual({ stock: 9, balanceCents: 0 });

  // After the sale is canceled, her payment becomes credit.
  await shop.open(`/pedidos/${id}`);
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Cancelar venda' }).click();
  await page.getByRole('button', { name: 'Cliente desistiu' }).click();
  await page.getByRole('button', { name: 'Cancelar venda' }).click();
  await expect(page.getByText('Motivo: Cliente desistiu')).toBeVisible();
  // The cancellation brings back the last cap, 9 + 1 = 10. The R$ 50,00 she paid for it stays with
  // the store as her credit.
  expect(await books()).toEqual({ stock: 10, balanceCents: 50_00 });
  await shop.open(`/clientes/${rosa.id}?aba=conta`);
  await expect(page.getByText('Crédito na loja')).toBeVisible();
});

test('whoever fetches what she ordered pays what deposit and credit leave open', async ({
  page,
  shop,
}) => {
  const { rosa, book, books } = await prepare(shop);
  // The deposit covers R$ 50,00 of the R$ 200,00 for four caps. The order stays open because of
  // `complete: false`.
  const deposit = [{ method: 'cash', methodId: 'cash', amountCents: 50_00 }];
  const notes = 'Busca na véspera de Natal, às 16h';
  const { id } = await book(4, { complete: false, payments: deposit, notes });
  const credit = { type: 'adjustment', direction: 'credit', amountCents: 80_00 };
  await shop.call('POST', `/customers/${rosa.id}/account`, credit);

  await shop.open('/pedidos');
  // Typed without the accent, the word must still find "véspera" in the notes.
  await page.getByRole('searchbox', { name: 'Buscar pedidos' }).fill('vespera');
  await expect(page.getByText('1 pedido encontrado')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Rosa Lima' })).toContainText(notes);

  await shop.open(`/pedidos/${id}?acao=receber`);
  const fiado = page.getByRole('radio', { name: 'Fiado' });
  // While she has unused credit, paying on account is not offered. Turning on the switch for the
  // credit makes it available for the rest.
  await expect(fiado).toBeDisabled();
  await page.getByRole('switch', { name: 'Usar R$ 80,00 de crédito' }).click();
  await expect(fiado).toBeEnabled();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  const amount = page.getByLabel('Valor', { exact: true });
  // The field suggests what is left: 200,00 − 50,00 deposit − 80,00 credit = 70,00.
  await expect(amount).toHaveValue('70,00');
  // She pays only a part now, and the rest on another day.
  await amount.fill('30,00');
  await page.getByRole('button', { name: 'Registrar R$ 30,00' }).click();
  await expect(page.getByText('Ainda falta receber R$ 40,00.')).toBeVisible();

  await shop.open(`/pedidos/${id}?acao=receber`);
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  // This amount settles the order, so the button offers to complete it in the same step. The
  // partial payment before could only be recorded.
  await page.getByRole('button', { name: 'Receber R$ 40,00 e concluir' }).click();
  await expect(page.getByText('Venda concluída!')).toBeVisible();
  expect(await books()).toEqual({ stock: 6, balanceCents: 0 });
  const { payments } = await shop.call<Order>('GET', `/orders/${id}`);
  // The order of the entries matters: the credit is booked ahead of the cash that was given in the
  // same step. Together the four make up the R$ 200,00.
  expect(payments.map(({ label, amountCents }) => [label, amountCents])).toEqual([
    ['Dinheiro', 50_00],
    ['Crédito na loja', 80_00],
    ['Dinheiro', 30_00],
    ['Dinheiro', 40_00],
  ]);
});

test('an order of the catalogue arrives on the open board and is taken on there', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/pedidos');
  await expect(page.getByRole('row')).not.toHaveCount(0);
  const { db, control } = shop.api;
  // An event reaches only pages that are already listening. Publishing before the page has
  // connected would make the test fail now and then.
  await expect.poll(() => control.listeningStores).not.toEqual([]);
  // An existing order of the catalogue serves as the template, so that the new one has all the
  // fields such an order carries.
  const [like] = orders.all(db).filter(({ source }) => source === 'catalog');
  if (!like) throw new Error('The demo shop has no order of the catalogue');

  const { companyId } = like;
  const createdAt = new Date().toISOString();
  // Later spreads win over `like`, which gives the copy its own id and customer and removes
  // payments and history. The order is written directly to the database, so the page is told only
  // by the event below.
  const arrived = addOrder(db, {
    ...like,
    ...{ id: crypto.randomUUID(), status: 'open', customerName: 'Zuleica Braga', createdAt },
    ...{ payments: [], completedAt: null, canceledAt: null, payOnline: false, events: [] },
    hasTakenStock: false,
  });
  control.publish(companyId, 'order.created', {
    orderId: arrived.id,
    number: arrived.number,
    source: 'catalog',
  });

  // Row 0 is the table's header, so the newest order is row 1.
  const row = page.getByRole('row').nth(1);
  await expect(row).toContainText('Zuleica Braga');
  // The text only has to be in the document; `toBeAttached` doesn't ask for it to be visible.
  await expect(row.getByText('Pedido novo, chegou agora.')).toBeAttached();
  // The order list ignores clicks for a moment after its rows have moved.
  await page.waitForTimeout(500);
  await row.getByRole('button', { name: 'Confirmar' }).click();
  await expect(page.getByText('Pedido confirmado!')).toBeVisible();
  await expect(row).toContainText('Confirmado');
});

test('a button that is pressed twice takes an order one step', async ({ page, shop }) => {
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  const status = async () => (await shop.call<Order>('GET', `/orders/${id}`)).status;
  /**
   * Clicks twice, 300 ms apart. The pause is measured in the page, so that a slow machine delays test and app alike.
   */
  const pressTwice = (button: Locator) =>
    button.evaluate(async (element) => {
      // The position is measured once, before the first press. The second press hits whatever lies
      // at that point by then, like a finger that hasn't moved. If the first press has put the
      // button for the next step there, that button gets the click, unless it is disabled, since
      // `click()` does nothing on a disabled button.
      const { x, y } = element.getBoundingClientRect();
      const press = () =>
        document
          .elementFromPoint(x + 9, y + 9)
          ?.closest('button')
          ?.click();
      press();
      await new Promise((resolve) => setTimeout(resolve, 300));
      press();
    });

  await shop.open('/pedidos');
  const row = page.getByRole('row', { name: 'Rosa Lima' });
  await pressTwice(row.getByRole('button', { name: 'Confirmar' }));
  await expect(row.getByRole('button', { name: 'Preparar' })).toBeEnabled();
  // The status comes from the server. Had the second press counted on the button that took the
  // place of the first, it would be `in_progress`.
  expect(await status()).toBe('confirmed');

  // Paid in full, so the last step is a plain completion. An unpaid order would ask for the money
  // there.
  const payments = [{ method: 'pix', amountCents: 50_00 }];
  await shop.call('POST', `/orders/${id}/payments`, { payments });
  await shop.open(`/pedidos/${id}`);
  await pressTwice(page.getByRole('button', { name: 'Iniciar preparação' }));
  const ready = page.getByRole('button', { name: 'Marcar como pronto' });
  await expect(ready).toBeEnabled();
  expect(await status()).toBe('in_progress');

  // Another user is faster. Until the response arrives, the button must not change.
  const address = `/orders/${id}/status`;
  // The hold applies to one request only. The page's click therefore has to come before the
  // colleague's call, which otherwise would be the one to wait.
  const letGo = shop.api.control.hold({ on: `POST ${address}`, times: 1 });
  await ready.click();
  await shop.call('POST', address, { status: 'ready' });
  await expect(page.getByText('Pronto para retirada').first()).toBeVisible();
  // The page already shows the new status, but its own request is still pending, so the button
  // must neither change into the next step nor accept a click.
  await expect(ready).toBeDisabled();
  letGo();
  const finish = page.getByRole('button', { name: 'Concluir pedido' });
  await expect(finish).toBeEnabled();
  expect(await status()).toBe('ready');

  // When another user completes the order, the button must first be disabled. Otherwise a click could hit the button
  // that replaces it.
  const rests = finish.and(page.locator(':disabled')).waitFor();
  await shop.call('POST', address, { status: 'completed' });
  // The wait was started before the call, because the button may be disabled only briefly and a
  // later look could miss it.
  await rests;
  await expect(page.getByRole('main').getByRole('button', { name: 'Compartilhar' })).toBeEnabled();
});

test('what a colleague has received is not asked for again', async ({
  secondDevice: seller,
  shop,
}) => {
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  // The order is ready but unpaid, so the seller's button offers to receive the money and complete
  // the order in one step.
  await shop.call('POST', `/orders/${id}/status`, { status: 'ready' });
  await seller.setViewportSize({ width: 360, height: 740 });
  await new Shop(seller, shop.api).signIn('vendas@loja.example');
  await seller.goto(`${shop.api.url}/pedidos/${id}`);
  const finish = seller.getByRole('button', { name: 'Receber e concluir' });
  await expect(finish).toBeVisible();

  const payments = [{ method: 'cash', amountCents: 50_00 }];
  // The colleague pays and completes in one call. The seller's open page must then withdraw its
  // button, or she would ask for the R$ 50,00 a second time.
  await shop.call('POST', `/orders/${id}/payments`, { payments, complete: true });
  await expect(seller.getByText('Este pedido já foi concluído')).toBeVisible();
  await expect(finish).toBeHidden();
});

test('a payment method stays under the finger when its fields appear', async ({ page, shop }) => {
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  const cash = page.getByRole('radio', { name: 'Dinheiro' });
  // Rounded to whole pixels, so that fractions from the layout don't count as movement.
  const top = async () => Math.round((await cash.boundingBox())?.y ?? Number.NaN);

  // The position has to hold on a phone as well as on a desktop screen.
  for (const viewport of [
    { width: 360, height: 740 },
    { width: 1366, height: 768 },
  ]) {
    await page.setViewportSize(viewport);
    await shop.open(`/pedidos/${id}`);
    await page.getByRole('button', { name: 'Registrar pagamento' }).click();
    // Waits until the dialog has stopped moving.
    await cash.click({ trial: true });
    // The trial click above checks that the button is ready without choosing it. Waiting for the
    // running animations as well keeps `before` from being measured while the dialog is still
    // sliding.
    await page.getByRole('dialog').evaluate(async (dialog) => {
      await Promise.all(dialog.getAnimations().map(({ finished }) => finished));
    });
    const before = await top();
    await cash.click();
    await expect(page.getByLabel(/^Valor recebido/)).toBeVisible();
    await expect.poll(top).toBe(before);
  }
});

test('steps taken by keyboard lead from one order to the next', async ({ page, shop }) => {
  const { book } = await prepare(shop);
  // Two open orders of the same customer. Confirming one takes it out of the list filtered by
  // `status=open`, and the other remains.
  for (const quantity of [1, 2]) await book(quantity, { complete: false });
  await shop.open('/pedidos?status=open');
  await expect(page).toHaveTitle('Pedidos | Torvi');
  const rows = page.getByRole('row', { name: 'Rosa Lima' });
  await rows.first().getByRole('button', { name: 'Confirmar' }).press('Enter');
  await expect(rows).toHaveCount(1);
  // The confirmed row has disappeared together with the focused button. The focus must move on to
  // the remaining row, so that one Tab reaches its button, instead of starting at the top of the
  // page.
  await expect(rows).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(rows.getByRole('button', { name: 'Confirmar' })).toBeFocused();
});

test('the paid fee of a delivery goes back when the customer fetches it after all', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const { book } = await prepare(shop);
  // Cap and fee, 50,00 + 8,00, are paid in full. Lowering the fee to 0 therefore leaves exactly R$
  // 8,00 to give back.
  const { id } = await book(1, {
    complete: false,
    deliveryType: 'delivery',
    deliveryFeeCents: 8_00,
    payments: [{ method: 'cash', methodId: 'cash', amountCents: 58_00 }],
  });
  await shop.open(`/pedidos/${id}`);
  await page.getByRole('button', { name: 'Alterar frete' }).click();
  await page.getByLabel('Frete', { exact: true }).fill('0');
  await page.getByRole('radio', { name: 'Devolver em dinheiro' }).click();
  await page.getByRole('button', { name: 'Devolver R$ 8,00' }).click();
  await expect(page.getByText('Devolva R$ 8,00 em dinheiro.')).toBeVisible();
  await expect(page.getByText('Dinheiro devolvido')).toBeVisible();

  // The refund was made by Pix, not in cash. Its entry in the books must show Pix and the store's bank account.
  await page.getByRole('button', { name: 'Foi por Pix' }).click();
  await expect(page.getByText('Devolvido por Pix')).toBeVisible();
  // Read after the page has confirmed the switch to Pix, so the entry is already corrected. The
  // order refers to it by `refundEntryId`.
  const { refundEntryId } = await shop.call<Order>('GET', `/orders/${id}`);
  expect(await shop.call<FinanceEntry>('GET', `/finance/entries/${refundEntryId}`)).toMatchObject({
    paymentMethod: 'pix',
    accountName: 'Conta da empresa',
  });
});

test('a seller who may not give money back hears so before a paid fee is lowered', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const { book } = await prepare(shop);
  const email = 'vendas@loja.example';
  // The role is changed while the owner is still signed in. Only afterwards does the test continue
  // as the seller.
  const members = await shop.call<TeamMember[]>('GET', '/team/members');
  const member = members.find((each) => each.email === email);
  // The custom role may create sales and has no other permission, in particular none for refunds.
  const rights = { role: 'custom', permissions: ['sales.create'] };
  await shop.call('PATCH', `/team/members/${member?.id}`, rights);
  await shop.signIn(email);
  const { id } = await book(1, {
    complete: false,
    deliveryType: 'delivery',
    deliveryFeeCents: 8_00,
    payments: [{ method: 'pix', amountCents: 58_00 }],
  });
  await shop.open(`/pedidos/${id}`);
  await page.getByRole('button', { name: 'Alterar frete' }).click();
  const fee = page.getByLabel('Frete', { exact: true });
  await fee.fill('0');
  // The warning has to appear while she types, before anything is sent, since a fee of 0 would
  // make R$ 8,00 repayable.
  await expect(page.getByRole('alert')).toContainText('você não tem permissão para devolver');
  await expect(page.getByRole('radio', { name: 'Devolver em dinheiro' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Dar frete grátis' })).toBeDisabled();
  // Raising the fee gives nothing back, so she may do that: 50,00 + 10,00 = R$ 60,00, of which R$
  // 2,00 are still to be paid.
  await fee.fill('10,00');
  await page.getByRole('button', { name: 'Cobrar R$ 10,00' }).click();
  await expect(page.getByText('R$ 60,00').first()).toBeVisible();
});

/** Changes an order so that store and customer still have to agree on its delivery fee. */
function leaveFreightOpen({ api: { db } }: Shop, id: string, changes: Partial<ShippingQuote> = {}) {
  const store = stores.get(db, orders.get(db, id)?.companyId);
  // The quote is made for goods worth R$ 50,00, so callers have to book a single cap. Neither
  // postal code nor zone is given.
  const sent = { zipCode: null, zoneId: null, goodsCents: 50_00 };
  const quote = store ? ownDeliveryQuote(store, sent) : null;
  // `changes` comes last, so a caller can override any field of the quote, even `toAgree`. Without
  // a store there is no quote, and `null` is stored.
  const shippingQuote = quote && { ...quote, originalPriceCents: null, toAgree: true, ...changes };
  orders.change(db, id, { deliveryType: 'shipping', shippingQuote });
}

test('a customer who pays on the site is told of her freight, and then has a day', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  // The payment period ends at this very moment, so it is over when the page opens. The page must
  // nevertheless say that the time starts only once the freight is known.
  const ended = { payOnline: true, paymentExpiresAt: new Date().toISOString() };
  // The coupon code belongs with `couponFreeShipping` in the next line: the page names the code
  // and asks for a fee of 0 because of it.
  orders.change(shop.api.db, id, { ...ended, couponCode: 'FRETEZERO' });
  leaveFreightOpen(shop, id, { couponFreeShipping: true });

  await shop.open(`/pedidos/${id}`);
  await expect(page.getByText('O prazo só começa quando você informar o frete.')).toBeVisible();
  await page.getByRole('button', { name: 'Informar frete' }).last().click();
  await expect(page.getByText('frete grátis FRETEZERO. Informe R$ 0,00.')).toBeVisible();
  await page.getByLabel('Frete', { exact: true }).fill('0');
  await page.getByRole('button', { name: 'Dar frete grátis' }).click();
  await expect(page.getByText('A cliente tem até')).toContainText('(24 h)');
  const advice = page.getByText('Sem o pagamento em 24 horas, o pedido é cancelado.');
  // Waits longer than other messages are shown, which is 4 seconds.
  await page.waitForTimeout(4_500);
  await expect(advice).toBeVisible();

  // The fee is changed here, and then on another device. There must still be only one toast, and its button must send
  // the latest amount to the customer.
  await page.getByRole('button', { name: 'Alterar frete' }).click();
  await page.getByLabel('Frete', { exact: true }).fill('15,00');
  await page.getByRole('button', { name: 'Cobrar R$ 15,00' }).click();
  await expect(page.getByText('R$ 65,00').first()).toBeVisible();
  // The new advice replaces the earlier one instead of being stacked on top of it.
  await expect(advice).toHaveCount(1);
  await page.getByLabel('Voltar').first().click();
  await expect(page.getByRole('heading', { level: 1, name: 'Pedidos' })).toBeVisible();
  // The change arrives while the list is open, and the toast from the order's page is still there.
  // Its amount has to become 50,00 + 20,00 = R$ 70,00.
  await shop.call('PATCH', `/orders/${id}`, { deliveryFeeCents: 20_00 });

  // Answers the chat service's address locally, so the test needs no outside page. The route is
  // set on the context because one set on the page wouldn't cover the popup.
  await page.context().route('https://wa.me/**', (route) => route.fulfill({ body: '' }));
  // Waiting starts before the click, or the popup could open unnoticed.
  const chat = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Avisar Rosa' }).click();
  // `%2C` is the comma in an encoded address, so this matches 70,00, the amount set last and not
  // the one entered on this page.
  await (await chat).waitForURL(/wa\.me.*70%2C00.*pedidos/);
  await expect(advice).toBeHidden();
});

test('a freight that is agreed on later is paid with the order', async ({ page, shop }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  leaveFreightOpen(shop, id);
  // With the order in preparation, the next step would be to send it, which has to wait for the
  // freight.
  orders.change(shop.api.db, id, { status: 'in_progress' });

  // An order whose delivery fee isn't known can't be sent from the order list.
  await shop.open('/pedidos');
  // At this width the orders are list items, not the table rows that the tests on a wide screen
  // look for.
  const parcel = page.getByRole('listitem').filter({ hasText: 'Rosa Lima' });
  await expect(parcel).toContainText('Frete a combinar');
  await parcel.getByRole('link', { name: 'Informar frete' }).click();
  // Pressing Enter in the empty field must not set the fee to 0.
  await expect(page.getByRole('button', { name: 'Informe o valor' })).toBeDisabled();
  await page.getByLabel('Frete', { exact: true }).fill('25,00');
  // The server carries out the change, but the connection breaks before the answer. The page must
  // still go on to the next step, with the fee set once.
  shop.api.control.play({ on: `PATCH /orders/${id}`, kind: 'disconnect-after', times: 1 });
  await page.getByRole('button', { name: 'Cobrar R$ 25,00' }).click();
  await expect(page.getByRole('button', { name: 'Marcar como enviado' })).toBeVisible();
  await page.getByRole('button', { name: 'Receber' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  // Goods and freight are asked for together: 50,00 + 25,00 = R$ 75,00.
  await page.getByRole('button', { name: 'Registrar R$ 75,00' }).click();
  await expect(page.getByText('Pagamento registrado!')).toBeVisible();
});

test('on an order too, the keyboard stays with its steps, also when their toast is closed', async ({
  page,
  shop,
}) => {
  const { book } = await prepare(shop);
  const { id } = await book(1, { complete: false });
  await shop.open(`/pedidos/${id}`);
  await page.getByRole('button', { name: 'Confirmar pedido' }).press('Enter');
  // The focus is on the heading, so that Enter alone doesn't start the next step.
  const title = page.getByRole('heading', { level: 2, name: /^Pedido #/ });
  await expect(title).toBeFocused();
  // The close button disappears together with its toast. The focus has to return to the heading,
  // so that Tab still leads to the next step.
  await page.getByRole('button', { name: 'Fechar aviso' }).click();
  await expect(title).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Iniciar preparação' })).toBeFocused();
});

test('a swap asks what she takes, and a lost answer moves no piece twice', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // M has no price of its own and costs the R$ 100,00 of the dress, while G costs R$ 130,00. Only
  // G carries a barcode, so the scan can be told apart from choosing by hand.
  const sizes = [
    { name: 'M', options: { Tamanho: 'M' }, stock: 3 },
    {
      name: 'G',
      options: { Tamanho: 'G' },
      stock: 3,
      priceCents: 130_00,
      barcode: '7891234567895',
    },
  ];
  const options = [{ name: 'Tamanho', values: ['M', 'G'] }];
  const dress = { name: 'Vestido midi', priceCents: 100_00, manageStock: true };
  const created = { ...dress, options, variants: sizes };
  const { id: productId, variants } = await shop.call<Product>('POST', '/products', created);
  // Two dresses in M are bought and paid, which leaves one M and three G in stock.
  const { id } = await shop.call<Order>('POST', '/orders', {
    items: [{ productId, variantId: variants[0]?.id, quantity: 2 }],
    payments: [{ method: 'pix', amountCents: 200_00 }],
  });

  await shop.open(`/pedidos/${id}`);
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Trocar ou devolver itens' }).click();
  await page.getByRole('button', { name: 'Selecionar tudo' }).click();
  // No refund means a swap, so the button can't confirm anything until a replacement is chosen.
  await page.getByRole('radio', { name: 'Sem reembolso' }).click();
  await expect(
    page.getByRole('button', { name: 'Escolha a peça que vai no lugar' }),
  ).toBeDisabled();
  const other = page.getByRole('button', { name: /Vestido midi\s*M/ });
  await expect(other).toBeVisible();
  // The focus is still on the product that was chosen before.
  const scan = await barcodeReader(page, '7891234567895');
  await scan();
  // The scan searches for the code, which belongs to G alone, so M must leave the results.
  await expect(other).toHaveCount(0);
  await page.getByRole('button', { name: /Vestido midi\s*G/ }).click();
  // The swap starts with as many pieces as come back: 2 × 130,00 − 200,00 = R$ 60,00 more.
  await expect(page.getByText('custa R$ 60,00 a mais')).toBeVisible();
  // One piece instead of two costs R$ 130,00, which is R$ 70,00 less than what she returns.
  // Without a refund that difference would be lost, so the page points to the cash option.
  await page.getByRole('group', { name: 'Levar Vestido midi' }).getByLabel('Diminuir').click();
  await expect(page.getByText(/70,00 a menos.* escolha “Devolver em dinheiro”/)).toBeVisible();
  const on = `POST /orders/${id}/returns`;
  // The swap is booked, but its answer is lost. The page has to recognize it as done instead of
  // booking it again.
  shop.api.control.play({ on, kind: 'disconnect-after', times: 1 });
  await page.getByRole('button', { name: 'Confirmar troca de 2 peças' }).click();
  await expect(page.getByText('2x Vestido midi (M). Levou Vestido midi (G)')).toBeVisible();
  const after = await shop.call<Product>('GET', `/products/${productId}`);
  // Both M are back, 1 + 2 = 3, and one G has left, 3 − 1 = 2. A second booking would change these
  // numbers.
  expect(after.variants.map(({ stock }) => stock)).toEqual([3, 2]);
});

test('a day of the history is added up once all its sales are there', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/historico');
  const heads = page.getByRole('main').getByRole('heading', { level: 2 });
  // The number of sales and their total follow each other without a space in the heading's text,
  // hence the pattern.
  await expect(heads.first()).toHaveText(/\d vendas?R\$ \d/);
  const day = await heads.last().innerText();
  // The last day loaded may still lack sales, so its heading must show the date alone and no sum
  // that would be too low.
  expect(day).not.toContain('venda');
  // Looked up by its date from here on, because `heads.last()` would move to an older day as soon
  // as more are loaded.
  const last = heads.filter({ hasText: day });
  await last.scrollIntoViewIfNeeded();
  await page.mouse.wheel(0, 10_000);
  await expect(last).toHaveText(/\d vendas?R\$ \d/);
});

test('the sales of "Hoje" are those of the new day after midnight', async ({ page, shop }) => {
  // Must come before the pages are opened, so that they work with the controlled clock from the
  // start. The clock runs on normally until a test moves it.
  await page.clock.install();
  const { book } = await prepare(shop);
  await book(1, { payments: [{ method: 'cash', amountCents: 50_00 }] });
  await shop.open('/historico?periodo=today');
  const sale = page.getByRole('main').getByText('Rosa Lima');
  await expect(sale).toBeVisible();
  // Only the browser's clock jumps. The server and the sale keep the real date, so for the page
  // the sale is now a day old.
  await page.clock.fastForward('24:00:00');
  await expect(page.getByText('Nenhuma venda encontrada')).toBeVisible();

  // The server determines "today" itself, so the page has to load the report again after midnight.
  await shop.open('/estatisticas?periodo=today');
  await expect(page.getByText('Dias e horários de pico')).toBeVisible();
  // Set up before the clock moves, since the request may go out at once.
  const readAgain = page.waitForRequest(/reports\/sales\?period=today/);
  await page.clock.fastForward('24:00:00');
  await readAgain;

  // A page that was hidden checks the date as soon as it is visible again, not only at its next regular check.
  await shop.open('/historico?periodo=today');
  await expect(page.getByText('Nenhuma venda encontrada')).toBeVisible();
  // `new Date()` runs in the test and gives the real time, so the browser returns to the day of
  // the sale.
  await page.clock.setFixedTime(new Date());
  // The page was never really hidden, so the event that signals its return is sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The short limit makes sure that the event itself brings the sale back, not the next regular
  // check.
  await expect(sale).toBeVisible({ timeout: 2_000 });
});
