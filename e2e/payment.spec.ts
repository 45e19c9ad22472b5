import type { Locator, Page } from '@playwright/test';
import { type Customer, defaultPaymentMethods } from '@torvi/contracts';
import { coupons, couponWithCode } from '@torvi/local-api/coupons/coupons.ts';
import { customers } from '@torvi/local-api/customers/customers.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expectAccessible, screens } from './accessibility.ts';
import { barcodeReader } from './barcodeReader.ts';
import { beginNextSale, expect, type Shop, test } from './shop.ts';

const storeNamed = (shop: Shop, name: string) => {
  const store = stores.all(shop.api.db).find((each) => each.name === name);
  if (!store) throw new Error(`No store called ${name}`);
  return store;
};

const customerNamed = (shop: Shop, name: string) => {
  const customer = customers.all(shop.api.db).find((each) => each.name === name);
  if (!customer) throw new Error(`No customer called ${name}`);
  return customer;
};

/** Opens the payment page with an item for R$ 45,90 in the cart. */
async function openPayment(
  page: Page,
  shop: Shop,
  { mode = 'venda', cart = {}, email = 'dona@loja.example' } = {},
) {
  const item = {
    key: 'custom:1',
    productId: null,
    variantId: null,
    name: 'Bainha feita à mão',
    variantName: null,
    unit: 'un',
    quantity: 1,
    listPriceCents: 45_90,
    defaultPriceCents: 45_90,
    unitPriceCents: 45_90,
    notes: null,
  };
  const companyId = storeNamed(shop, 'Compasso Fitness').id;
  const saved = { state: { companyId, lines: [item], ...cart }, version: 2 };
  await shop.signIn(email);
  await page.addInitScript((text) => localStorage.setItem('tv.cart', text), JSON.stringify(saved));
  await shop.open(`/vender/pagamento?modo=${mode}`);
  await page.getByRole('main').waitFor();
}

/** Makes the server refuse the next sale. `until` delays the response. */
async function refuseSale(page: Page, until?: Promise<void>) {
  const error = { code: 'VALIDATION', message: 'Confira o carrinho.' };
  await page.route(
    '**/api/orders',
    async (route) => {
      await until;
      await route.fulfill({ status: 422, json: { error } });
    },
    { times: 1 },
  );
}

/** Tells whether an element is fully visible, not covered by the page's header or footer. */
const isFree = (element: Locator) =>
  element.evaluate((node) => {
    const { left, top, bottom } = node.getBoundingClientRect();
    const isSeenAt = (y: number) => node.contains(document.elementFromPoint(left + 20, y));
    return isSeenAt(top + 2) && isSeenAt(bottom - 2);
  });

/** Types at the speed of a person, since faster keys count as a barcode scan. */
const type = (page: Page, keys: string) => page.keyboard.type(keys, { delay: 70 });

/** Returns the sales that were made in this test. */
const sales = (shop: Shop) =>
  orders.all(shop.api.db).filter(({ items }) => items[0]?.name === 'Bainha feita à mão');

test('cash with change, by keyboard alone', async ({ page, shop }) => {
  await openPayment(page, shop);
  await expect(page.getByRole('button', { name: 'Escolha a forma de pagamento' })).toBeDisabled();
  await type(page, '14000');
  await expect(page.getByRole('alert')).toHaveText('Menor que o valor a pagar.');
  await expect(page.getByRole('button', { name: 'Faltam R$ 5,90 no recebido' })).toBeDisabled();
  await page.keyboard.press('Enter');

  await page.getByLabel('Valor recebido').fill('');
  await type(page, '5000');
  await expect(
    page.getByRole('button', { name: 'Concluir venda · troco R$ 4,10', exact: true }),
  ).toBeEnabled();
  await expectAccessible(page, 'cash with change');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop))
    .toMatchObject([
      {
        status: 'completed',
        payments: [{ method: 'cash', amountCents: 45_90, receivedCents: 50_00, changeCents: 4_10 }],
      },
    ]);
});

test('a paid sale that still has to be delivered becomes an order', async ({ page, shop }) => {
  await openPayment(page, shop, { cart: { deliveryType: 'delivery', deliveryFeeCents: 8_00 } });
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Salvar como pedido' }).click();
  await expect(page.getByRole('radio', { name: 'Pix' })).toBeChecked();
  await expect(page.getByText('Ainda vai sair da loja?')).toHaveCount(0);
  await page.getByRole('button', { name: 'Salvar pedido' }).click();
  const answer = page.getByRole('button', { name: 'Sim, anotar' });
  await answer.waitFor();
  // The answers ignore clicks for half a second, in case of a double click.
  await page.waitForTimeout(600);
  await answer.click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop))
    .toMatchObject([{ completedAt: null, payments: [{ method: 'pix', amountCents: 53_90 }] }]);
});

test('part in cash and the rest in installments, by keyboard alone', async ({ page, shop }) => {
  await openPayment(page, shop);
  await expect(page.getByRole('radio', { name: 'Dinheiro' })).toBeVisible();
  await page.keyboard.press('1');
  await page.getByRole('button', { name: 'Dividir' }).press('Enter');
  await type(page, '3000');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Forma para o restante' })).toBeVisible();
  await type(page, '4');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: '1x', exact: true })).toBeFocused();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('F8');
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop)[0]?.payments)
    .toMatchObject([
      { method: 'cash', amountCents: 30_00 },
      { method: 'credit_card', amountCents: 15_90, installments: 3 },
    ]);
});

test('the rest in cash tells its change, whatever was pressed before its amount is typed', async ({
  page,
  shop,
}) => {
  await openPayment(page, shop);
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Dividir' }).click();
  await type(page, '2000');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Forma para o restante' })).toBeVisible();
  const conclude = page.getByRole('button', { name: /^Concluir venda/ });
  await type(page, '13000');
  await expect(conclude).toContainText('troco R$ 4,10');
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  // After the customer list is closed, typed digits go into the cash amount again and choose no payment method.
  await page.getByRole('button', { name: 'Adicionar cliente' }).click();
  await page.getByPlaceholder('Nome, telefone ou CPF').fill('ana beatriz');
  // A second Enter that reaches the field must not complete the sale.
  const received = page.getByLabel('Valor recebido');
  await received.evaluate((field) => {
    const enter = () =>
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    field.addEventListener('focus', enter, { once: true });
  });
  await page.keyboard.press('Enter');
  await expect(received).toBeFocused();
  await type(page, '4000');
  await expect(conclude).toContainText('troco R$ 14,10');
  await page.getByRole('button', { name: 'R$ 50', exact: true }).click();
  await type(page, '3000');
  await expect(conclude).toContainText('troco R$ 4,10');
  await page.keyboard.press('Enter');
  await expect
    .poll(() => sales(shop)[0]?.payments)
    .toMatchObject([
      { method: 'pix', amountCents: 20_00 },
      { method: 'cash', amountCents: 25_90, receivedCents: 30_00, changeCents: 4_10 },
    ]);
});

test('on a small phone the choice, the amount and the change are seen together', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openPayment(page, shop);
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const cash = page.getByRole('radio', { name: 'Dinheiro' });
  const key = (name: string) => page.getByRole('button', { name, exact: true });
  await cash.click();
  await expect(key('0')).toBeInViewport({ ratio: 1 });
  for (const name of ['5', '00', '0']) await key(name).click();
  await expect(page.getByText('R$ 4,10', { exact: true })).toBeInViewport();
  await expect(page.getByLabel('Valor recebido')).toBeInViewport();
  await expect(cash).toBeInViewport({ ratio: 1 });

  // The partial amount is typed with the phone's keyboard, so the app's own keypad appears only for the cash amount.
  await page.getByRole('button', { name: 'Dividir' }).click();
  await expect(key('0')).toBeHidden();
  await type(page, '3000');
  await page.getByLabel('Valor recebido').click();
  await expect(key('0')).toBeInViewport({ ratio: 1 });
  await expect(page.getByLabel('Valor recebido')).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('R$ 20,00', { exact: true })).toBeInViewport();
});

test('on a phone, part by Pix and the rest by card', async ({ page, shop, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.setViewportSize(screens.phone);
  await openPayment(page, shop);
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Dividir' }).click();
  await expect(page.getByLabel('Valor nesta forma')).toBeFocused();
  await type(page, '3000');
  await expect(page.getByRole('img', { name: 'QR Code Pix' })).toBeVisible();
  await page.getByRole('button', { name: 'Copiar código Pix' }).click();
  await expect(page.getByText('Código Pix copiado.')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('540530.00');
  await expectAccessible(page, 'a part by Pix');

  await page.getByRole('button', { name: 'Adicionar R$ 30,00 em Pix' }).click();
  await expect(page.getByRole('heading', { name: 'Forma para o restante' })).toBeVisible();
  await page.getByRole('radio', { name: 'Crédito' }).click();
  await page.getByRole('button', { name: '3x', exact: true }).click();
  await expect(page.getByText('3x de R$ 5,30').first()).toBeVisible();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop)[0]?.payments)
    .toMatchObject([
      { method: 'pix', amountCents: 30_00 },
      { method: 'credit_card', amountCents: 15_90, installments: 3 },
    ]);
});

test('on a low laptop, the code of a part by Pix and its next step come into view', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 1093, height: 500 });
  await openPayment(page, shop);
  const code = page.getByRole('img', { name: 'QR Code Pix' });
  const add = page.getByRole('button', { name: 'Adicionar R$ 30,00 em Pix' });
  await page.getByRole('radio', { name: 'Pix' }).click();
  await expect.poll(() => isFree(code)).toBe(true);
  await page.getByRole('button', { name: 'Dividir' }).click();
  await type(page, '3000');
  await expect.poll(() => isFree(add)).toBe(true);
  expect(await isFree(code)).toBe(true);

  // The user scrolls up to the total, and then clicks the disabled button in the footer. This must scroll to the field
  // that is still missing.
  await page.mouse.wheel(0, -1000);
  await expect.poll(() => isFree(add)).toBe(false);
  const missing = page.getByRole('button', { name: 'Falta R$ 15,90' });
  await expect(missing).toBeDisabled();
  await missing.click({ force: true });
  await expect(add).toBeFocused();
  await expect.poll(() => isFree(add)).toBe(true);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Forma para o restante' })).toBeVisible();
});

test('on credit somebody has to owe it, whatever is removed later', async ({ page, shop }) => {
  const { id, balanceCents } = customerNamed(shop, 'Daniela Pires');
  await openPayment(page, shop);
  await page.getByRole('radio', { name: 'Fiado' }).click();
  await expect(page.getByRole('button', { name: 'Escolher cliente para o fiado' })).toBeVisible();
  const missing = page.getByRole('button', { name: 'Escolha a cliente do fiado' });
  await expect(missing).toBeDisabled();
  await missing.click({ force: true });
  await page.getByRole('button', { name: 'Daniela Pires' }).click();
  await page.getByRole('button', { name: 'Dividir' }).click();
  await type(page, '3000');
  await page.getByRole('button', { name: 'Adicionar R$ 30,00 em Fiado' }).click();

  await page.getByRole('button', { name: 'Trocar' }).click();
  await page.getByRole('button', { name: 'Remover cliente da venda' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: 'Escolha a cliente do fiado' }).click();
  await page.getByRole('button', { name: 'Daniela Pires' }).click();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect.poll(() => customers.get(shop.api.db, id)?.balanceCents).toBe(balanceCents - 30_00);
});

for (const { store, sellsOnFiado } of [
  { store: 'on fiado too', sellsOnFiado: true },
  { store: 'not on fiado', sellsOnFiado: false },
]) {
  test(`in a store that sells ${store}, credit pays what it covers`, async ({ page, shop }) => {
    await shop.signIn();
    const methods = defaultPaymentMethods.filter(
      ({ type }) => sellsOnFiado || type !== 'store_credit',
    );
    await shop.call('PATCH', '/company/settings/payment', { methods });
    const customer = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
    const credit = { type: 'adjustment', direction: 'credit', amountCents: 30_00 };
    await shop.call('POST', `/customers/${customer.id}/account`, credit);

    await openPayment(page, shop, { cart: { customer: { ...customer, balanceCents: 0 } } });
    const byCredit = page.getByRole('radio', { name: 'Crédito na loja' });
    const onFiado = page.getByRole('radio', { name: 'Fiado' });
    await expect(byCredit).toBeVisible();
    await expect(onFiado).toHaveCount(0);
    await type(page, '5');
    await expect(page.getByRole('button', { name: 'Usar R$ 30,00 do crédito' })).toBeEnabled();
    // The credit isn't confirmed yet, and can still be replaced by another payment method.
    await page.getByRole('radio', { name: 'Crédito Cartão' }).click();
    await expect(page.getByRole('button', { name: 'Concluir venda · R$ 45,90' })).toBeEnabled();
    await byCredit.click();
    await page.keyboard.press('Control+Enter');

    // The app asks for the remaining amount, with the payment methods that the store accepts.
    await type(page, '1');
    await expect(byCredit).toHaveCount(0);
    await expect(onFiado).toHaveCount(sellsOnFiado ? 1 : 0);
    await page.keyboard.press('Control+Enter');
    await expect(page.getByRole('main')).toContainText('Crédito na lojaR$ 30,00');
    await expect.poll(() => customers.get(shop.api.db, customer.id)?.balanceCents).toBe(0);
  });
}

test('the credit of one customer pays nothing for another', async ({ page, shop }) => {
  await shop.signIn();
  const rosa = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const credit = { type: 'adjustment', direction: 'credit', amountCents: 30_00 };
  await shop.call('POST', `/customers/${rosa.id}/account`, credit);
  await openPayment(page, shop, { cart: { customer: rosa } });
  await page.getByRole('radio', { name: 'Crédito na loja' }).click();
  await page.getByRole('button', { name: 'Usar R$ 30,00 do crédito' }).click();
  await expect(page.getByText('Pago R$ 30,00 · falta R$ 15,90')).toBeVisible();

  await page.getByRole('button', { name: 'Trocar' }).click();
  await page.getByRole('button', { name: 'Daniela Pires' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await expect.poll(() => sales(shop)[0]?.payments).toMatchObject([{ amountCents: 45_90 }]);
});

test('an order can be paid in full in advance', async ({ page, shop }) => {
  await openPayment(page, shop, { mode: 'pedido' });
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  // Enter alone must not book the payment. The app asks first whether it was received.
  await page.getByLabel('Valor recebido').press('Enter');
  await page.getByRole('alertdialog', { name: 'Já recebeu R$ 45,90 em Dinheiro?' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Adicionar R$ 45,90 em Dinheiro' }).click();
  await expect(page.getByText('Pagamento completo. É só concluir.')).toBeVisible();
  await page.keyboard.press('F8');
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop))
    .toMatchObject([{ completedAt: null, payments: [{ method: 'cash', amountCents: 45_90 }] }]);
});

test('a deposit that was typed but not added is asked for once', async ({ page, shop }) => {
  await page.setViewportSize(screens.phone);
  await openPayment(page, shop, { mode: 'pedido' });
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByLabel('Valor recebido').fill('20,00');
  const question = page.getByRole('alertdialog', { name: 'Já recebeu R$ 20,00 em Dinheiro?' });
  const save = page.getByRole('button', { name: 'Salvar pedido' });
  // A double tap, an Enter and a barcode scan must not answer the question.
  await save.dblclick();
  await expect(question).toBeVisible();
  await page.keyboard.press('Enter');
  await (await barcodeReader(page, '7891000315507'))();
  // An Enter while the question is closing must not answer it either.
  await question.getByRole('button', { name: 'Sim, anotar' }).focus();
  await Promise.all(['Escape', 'Enter'].map((key) => page.keyboard.press(key)));
  await expect(question).toHaveCount(0);
  expect(sales(shop)).toEqual([]);

  await refuseSale(page);
  await save.dblclick();
  await expect(question).toBeVisible();
  await expectAccessible(page, 'the question about a deposit');
  await question.getByRole('button', { name: 'Sim, anotar' }).click();
  await expect(save).toBeEnabled();
  await save.click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop))
    .toMatchObject([{ payments: [{ method: 'cash', amountCents: 20_00 }] }]);
});

test('pieces on trial need a customer and a day', async ({ page, shop }) => {
  await page.clock.setFixedTime('2027-03-10T23:30:00-03:00');
  await openPayment(page, shop, { mode: 'condicional' });
  await page.getByRole('button', { name: 'Escolha a cliente da condicional' }).click();
  await page.getByRole('button', { name: 'Daniela Pires' }).click();
  await page.getByLabel('Devolver até').fill('2027-03-09');
  await page.getByRole('button', { name: 'Abrir condicional' }).click();
  await expect(page.getByText('Escolha até quando as peças podem voltar.')).toBeVisible();
  await page.getByRole('button', { name: 'Amanhã' }).click();
  await expect(page.getByLabel('Devolver até')).toHaveValue('2027-03-11');
  await page.getByRole('button', { name: 'Abrir condicional' }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => sales(shop))
    .toMatchObject([
      { isConditional: true, conditionalDueAt: '2027-03-11T23:00:00.000Z', payments: [] },
    ]);
});

test('without a connection the sale is confirmed, and sent once it is back', async ({
  page,
  shop,
}) => {
  await openPayment(page, shop);
  await shop.isKeptOnDevice();
  await shop.api.goAway();
  await page.reload();
  await page.getByRole('radio', { name: 'Pix' }).click();
  await expect(page.getByRole('img', { name: 'QR Code Pix' })).toBeVisible();
  await page.keyboard.press('ControlOrMeta+Enter');
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);

  await shop.api.comeBack();
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.getByRole('heading', { name: 'Venda registrada!' })).toBeVisible();
  await expect.poll(() => sales(shop)).toMatchObject([{ createdOffline: true }]);
});

test('without a connection credit is spent once, and what went elsewhere meanwhile is owed', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const rosa = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const account = `/customers/${rosa.id}/account`;
  const change = { type: 'adjustment', direction: 'credit', amountCents: 60_00 };
  await shop.call('POST', account, change);
  await openPayment(page, shop, { cart: { customer: { ...rosa, balanceCents: 60_00 } } });
  await shop.isKeptOnDevice();
  await page.context().setOffline(true);
  await page.getByRole('radio', { name: 'Crédito na loja' }).click();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await beginNextSale(page);
  await shop.open('/vender/pagamento');
  await expect(page.getByRole('radio', { name: 'Crédito na loja R$ 14,10' })).toBeVisible();

  await shop.call('POST', account, { ...change, direction: 'debit', amountCents: 30_00 });
  await page.context().setOffline(false);
  await page.evaluate(() => dispatchEvent(new Event('online')));
  const debt = 'O crédito de Rosa Lima não bastou: R$ 15,90 ficaram no fiado.';
  await expect(page.getByText(debt).first()).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Fiado' })).toBeVisible();
  expect(customers.get(shop.api.db, rosa.id)?.balanceCents).toBe(-15_90);
});

test('without a connection, sales that still wait count against the fiado limit', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const rosa = { name: 'Rosa Lima', creditLimitCents: 80_00 };
  const customer = await shop.call<Customer>('POST', '/customers', rosa);
  await openPayment(page, shop, { cart: { customer } });
  await shop.isKeptOnDevice();
  await page.context().setOffline(true);
  await page.getByRole('radio', { name: 'Fiado' }).click();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await beginNextSale(page);

  await shop.open('/vender/pagamento');
  await page.getByRole('radio', { name: 'Fiado' }).click();
  await expect(page.getByRole('alert')).toHaveText(
    'Passa do limite de fiado de Rosa Lima. Disponível: R$ 34,10.',
  );
  await expect(
    page.getByRole('button', { name: 'Escolha outra forma de pagamento' }),
  ).toBeDisabled();
  await page.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Concluir venda · R$ 45,90' }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);

  await page.context().setOffline(false);
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect.poll(() => sales(shop)).toHaveLength(2);
  expect(customers.get(shop.api.db, customer.id)?.balanceCents).toBe(-45_90);
});

test('where each sale needs a customer, the app asks for her once, and the server decides', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.call('PATCH', '/company/settings/sales', { requireCustomer: true });
  await openPayment(page, shop);
  await shop.isKeptOnDevice();
  const conclude = page.getByRole('button', { name: 'Concluir venda · R$ 45,90' });
  async function closeCustomerList() {
    await page.getByRole('heading', { name: 'Cliente da venda' }).waitFor();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await page.getByRole('radio', { name: 'Pix' }).click();
  await conclude.click();
  await closeCustomerList();
  await conclude.click();
  await expect(page.getByText('Esta loja pede cliente em toda venda.')).toHaveCount(2);

  await page.context().setOffline(true);
  await conclude.click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);
  await page.context().setOffline(false);
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect.poll(() => sales(shop)).toMatchObject([{ status: 'completed', customerId: null }]);
});

test('a barcode reader charges nothing, wherever the focus is', async ({ page, shop }) => {
  await openPayment(page, shop);
  const scan = await barcodeReader(page, '7891234567895');
  await expect(page.getByRole('radio', { name: 'Dinheiro' })).toBeVisible();
  await scan();
  await expect(page.getByText('Para incluir mais um produto, volte à venda.')).toBeVisible();
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);

  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: 'R$ 50', exact: true }).click();
  await page.getByLabel('Valor recebido').focus();
  await scan();
  await expect(page.getByLabel('Valor recebido')).toHaveValue('50,00');
  await page.getByRole('button', { name: 'Concluir venda' }).focus();
  await scan();
  await expect(page).toHaveURL(/\/vender\/pagamento/);
  expect(sales(shop)).toEqual([]);

  // The message about the scanned code must not block keyboard shortcuts.
  await expect(page.getByText('Para incluir mais um produto, volte à venda.')).toBeVisible();
  await page.keyboard.press('ControlOrMeta+Enter');
  await expect(page).toHaveURL(/\/vender\/concluido\//);
});

test('what is scanned while a sale is being recorded begins the next one', async ({
  page,
  shop,
}) => {
  const [cap] = products.all(shop.api.db).filter(({ name }) => name === 'Boné aba curva bege');
  await openPayment(page, shop);
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  const scan = await barcodeReader(page, cap?.barcode ?? '');
  const conclude = page.getByRole('button', { name: /^Concluir venda/ });

  // A refused sale stays in the cart.
  let refuse = () => {};
  await refuseSale(
    page,
    new Promise((resolve) => {
      refuse = resolve;
    }),
  );
  await conclude.click();
  await scan();
  await expect(page.getByText('O produto fica para a próxima venda.')).toBeVisible();
  refuse();
  await expect(conclude).toBeEnabled();
  await page.getByRole('button', { name: 'Voltar' }).click();
  const sale = page.getByRole('list', { name: 'Itens da venda' }).getByRole('listitem');
  await expect(sale).toHaveText([/Bainha/]);

  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await conclude.click();
  await beginNextSale(page);
  await expect(sale).toHaveText([/Boné aba curva bege/]);
  await expect.poll(() => sales(shop)).toMatchObject([{ items: [{ name: 'Bainha feita à mão' }] }]);
});

test('the cart of another store is neither shown nor charged', async ({ page, shop }) => {
  const companyId = storeNamed(shop, 'Compasso Praia').id;
  await openPayment(page, shop, { cart: { companyId } });
  await expect(page).toHaveURL(/\/vender$/);
});

test('a discount that has become too large is refused', async ({ page, shop }) => {
  await openPayment(page, shop, {
    email: 'vendas@loja.example',
    cart: { discount: { type: 'fixed', value: 40_00 } },
  });
  await expect(page.getByText(/^Acima do seu limite de \d+%/)).toBeVisible();
});

test('a coupon that was switched off goes at the first press, and the sale is paid in full', async ({
  page,
  shop,
}) => {
  await openPayment(page, shop, { cart: { couponCode: 'TREINO10', couponJudgedFor: null } });
  const conclude = page.getByRole('button', { name: /^Concluir venda/ });
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await expect(conclude).toContainText('R$ 41,31');
  const coupon = page.getByRole('button', { name: 'Remover Cupom TREINO10' });
  await expect(coupon).toBeVisible();
  await expect(page.getByText('− R$ 4,59')).toBeVisible();

  const stored = couponWithCode(shop.api.db, storeNamed(shop, 'Compasso Fitness').id, 'TREINO10');
  if (!stored) throw new Error('No such coupon');
  coupons.put(shop.api.db, { ...stored, isActive: false });
  await conclude.click();
  await expect(page.getByText('Cupom TREINO10 retirado da venda')).toBeVisible();
  await expect(coupon).toHaveCount(0);
  await expect(conclude).toContainText('R$ 45,90');
  await conclude.click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect.poll(() => sales(shop)).toMatchObject([{ couponCode: null, totalCents: 45_90 }]);
});

test('the counter offers what the shop has set, and its new Pix key', async ({
  page,
  shop,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await shop.signIn();
  await shop.open('/configuracoes/pagamentos');
  await page.getByRole('switch', { name: 'Desativar Cartão de débito' }).click();
  await page.getByRole('button', { name: 'Editar Cartão de crédito' }).click();
  const sheet = page.getByRole('dialog', { name: 'Cartão de crédito' });
  await sheet.getByLabel('Parcelas máximas').selectOption('até 3x');
  await sheet.getByLabel('Nome').fill('Maquininha azul');
  await page.getByRole('button', { name: 'Aplicar' }).click();
  await expect(page.getByText('Taxa 4,99% · até 3x · recebe em 30 dias')).toBeVisible();

  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await page.getByLabel('Tipo de chave').selectOption('Celular');
  await expect(save).toBeDisabled();
  await expectAccessible(page, 'payment settings without a Pix key');
  await page.getByLabel('Chave Pix', { exact: true }).fill('11 98888-7777');
  await save.click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();

  await openPayment(page, shop);
  const methods = page.getByRole('radiogroup', { name: 'Forma de pagamento' });
  await expect(methods.getByRole('radio')).toHaveText([
    /Dinheiro/,
    /Pix/,
    /Maquininha azul.*Até 3x/,
    /Fiado/,
  ]);
  await methods.getByRole('radio', { name: 'Pix' }).click();
  await page.getByRole('button', { name: 'Copiar código Pix' }).click();
  await expect(page.getByText('Código Pix copiado.')).toBeVisible();
  const code = await page.evaluate(() => navigator.clipboard.readText());
  expect(code).toContain('+5511988887777');

  // The owner turns off Pix on another device while the payment page is open here.
  const { id } = storeNamed(shop, 'Compasso Fitness');
  await expect.poll(() => shop.api.control.listeningStores).toEqual([id]);
  await shop.call('PATCH', '/company/settings/payment', { pix: { enabled: false } });
  await expect(page.getByText('Cadastre a chave Pix em')).toBeVisible();
});

test('a price that changed at another device is charged, and told before money is taken', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const goods = { name: 'Boné', priceCents: 50_00 };
  const { id } = await shop.call<{ id: string }>('POST', '/products', goods);
  const old = { listPriceCents: 40_00, defaultPriceCents: 40_00, unitPriceCents: 40_00 };
  const line = { key: `${id}:`, productId: id, variantId: null, name: 'Boné', unit: 'un', ...old };
  await openPayment(page, shop, { cart: { lines: [{ ...line, quantity: 2, notes: null }] } });
  await expect(page.getByText('O preço mudou. O total já foi atualizado.')).toBeVisible();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page.getByRole('heading', { name: 'Venda registrada!' })).toBeVisible();
  await expect.poll(() => orders.all(shop.api.db).at(-1)).toMatchObject({ totalCents: 100_00 });
});

test.describe('held sideways', () => {
  test.use({ viewport: { width: 844, height: 390 }, isMobile: true, hasTouch: true });

  test('a phone keeps the next step of a sale at the thumb', async ({ page, shop }) => {
    await shop.signIn();
    await shop.open('/vender');
    await page.getByRole('button', { name: 'Adicionar Camiseta manga longa UV' }).tap();
    const sheet = page.getByRole('dialog');
    await sheet.getByRole('radio', { name: 'Azul-claro' }).tap();
    await sheet.getByRole('radio', { name: /^M\b/ }).tap();
    await expect(sheet.getByRole('button', { name: /^Adicionar/ })).toBeInViewport({ ratio: 1 });

    await openPayment(page, shop);
    await page.getByRole('radio', { name: 'Pix' }).tap();
    await expect(page.getByRole('button', { name: /^Concluir venda/ })).toBeInViewport({
      ratio: 1,
    });
  });
});
