/*
 * Follows purchases from the stock suggestions to the received goods, the new prices and the bills
 * to pay. The tests prepare data through `shop.call`, act in the browser, and compare the page
 * with what the server's API or database holds. Several of them let something happen between two
 * steps of the user: a second device receives goods, another client changes the purchase, or an
 * answer is held until the user has moved on. The order of these steps is what makes each case, so
 * a release or an API call can't be moved freely.
 */
import type { Page } from '@playwright/test';
import type { Product, Purchase } from '@torvi/contracts';
import { purchases } from '@torvi/local-api/purchases/purchases.ts';
import { wrongBalances } from '@torvi/local-api/testing/wrongBalances.ts';
import { expect, Shop, test } from './shop.ts';

/** Creates a product with a stock of ten and sells nine pieces, so that it appears in the purchase suggestions. */
async function sellOut(shop: Shop, name: string, costCents: number): Promise<Product> {
  // Ten pieces less the nine sold leave one in stock, which the average costs further down build
  // on. The payment is 9 × 30,00 = 270,00, so a change of price or quantity must change it too.
  const stock = { manageStock: true, initialStock: 10, costCents };
  const product = { name, priceCents: 30_00, ...stock };
  const { id } = await shop.call<Product>('POST', '/products', product);
  await shop.call('POST', '/orders', {
    clientRequestId: `nine of ${id}`,
    items: [{ productId: id, quantity: 9 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: 270_00 }],
  });
  // Reads the product again, because the answer to its creation still has the stock from before
  // the order.
  return shop.call('GET', `/products/${id}`);
}

/** Receives some pieces of a single product in the open dialog. */
async function receive(page: Page, name: string, pieces: number) {
  const sheet = page.getByRole('dialog', { name: 'Receber mercadoria' });
  // Clears the quantities first, so that the total in the label of the button below is `pieces`
  // alone.
  await sheet.getByRole('button', { name: 'Zerar' }).click();
  await sheet.getByRole('textbox', { name: `Recebido de ${name}` }).fill(String(pieces));
  await sheet.getByRole('button', { name: `Receber ${pieces} peças` }).click();
  await expect(page.getByText(`${pieces} peças recebidas`, { exact: true })).toBeVisible();
}

test('what runs out is ordered, received in two parts on two devices, priced anew and sold', async ({
  page,
  shop,
  secondDevice: other,
}) => {
  await shop.signIn();
  const sarong = await sellOut(shop, 'Canga de praia', 10_00);
  const hat = await sellOut(shop, 'Chapéu de palha', 20_00);

  await shop.open('/estoque');
  await page.getByRole('tab', { name: /^Crítico/ }).click();
  for (const { name } of [sarong, hat]) {
    await page.getByRole('checkbox', { name: `Pôr ${name} na compra` }).click();
  }
  await page.getByRole('button', { name: 'Montar compra' }).click();

  // Goods: 10 × 12,00 + 5 × 36,00 = 300,00. The freight of 30,00 adds 10%, so the unit costs are 13,20 and 39,60.
  for (const [{ name }, quantity, cost] of [
    [sarong, '10', '12,00'],
    [hat, '5', '36,00'],
  ] as const) {
    await page.getByRole('textbox', { name: `Quantidade de ${name}` }).fill(quantity);
    await page.getByRole('textbox', { name: `Custo de ${name}` }).fill(cost);
  }
  await page.getByLabel('Frete').fill('30,00');
  await page.getByRole('combobox', { name: 'Fornecedor' }).click();
  const suppliers = page.getByRole('dialog', { name: 'Fornecedor' });
  await suppliers.getByRole('button', { name: 'Ponto Fit Acessórios' }).click();
  await page.getByRole('button', { name: '30/60 dias' }).click();
  await page.getByRole('button', { name: 'Salvar e confirmar pedido' }).click();
  await expect(page.getByText('2 contas a pagar lançadas em Finanças.')).toBeVisible();
  // The address must have changed before the id is cut from it. The id is the last 36 characters,
  // a length that the pattern checks.
  await expect(page).toHaveURL(/\/estoque\/compras\/[\w-]{36}$/);
  const id = page.url().slice(-36);

  // Another device receives the sarongs. The dialog that is already open here isn't updated.
  await page.getByRole('button', { name: 'Receber mercadoria' }).click();
  // The second device gets a `Shop` of its own on the same server, so both devices work on one set
  // of data.
  const stockroom = new Shop(other, shop.api);
  await stockroom.signIn('gerente@loja.example');
  await stockroom.open(`/estoque/compras/${id}`);
  await other.getByRole('button', { name: 'Receber mercadoria' }).click();
  await receive(other, sarong.name, 10);
  // Ten of fifteen pieces have arrived, which is 66.7%, rounded to 67.
  await expect(other.getByText('Recebida em parte (67%)')).toBeVisible();
  // This dialog was opened before the sarongs arrived. `receive` clears their line, so the five
  // hats alone complete the purchase.
  await receive(page, hat.name, 5);
  await expect(page.getByText(/^Recebida em .* por /)).toBeVisible();

  await page.getByRole('textbox', { name: `Novo preço de ${hat.name}` }).fill('89,90');
  await page.getByRole('button', { name: 'Aplicar preços' }).click();
  await expect(page.getByText('1 preço atualizado')).toBeVisible();
  await page.getByRole('link', { name: 'Vender' }).click();
  await page.getByLabel('Buscar produto').fill('chapéu de palha');
  await page.getByRole('button', { name: `Adicionar ${hat.name}` }).click();
  await page.getByRole('button', { name: /^Cobrar.*89,90/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);

  // Fetches the current product, whereas `hat` and `sarong` are copies from before the purchase.
  const now = (product: Product) => shop.call<Product>('GET', `/products/${product.id}`);
  // Average costs: (1 × 10,00 + 10 × 13,20) ÷ 11 = 12,91 and (1 × 20,00 + 5 × 39,60) ÷ 6 = 36,33.
  const priced = { stock: 5, costCents: 36_33, priceCents: 89_90 };
  // The hat's stock is 1 + 5 − 1 = 5, the last piece being the one sold above. That sale takes a
  // piece but leaves the average cost as it was.
  await expect.poll(() => now(hat)).toMatchObject(priced);
  expect(await now(sarong)).toMatchObject({ stock: 11, costCents: 12_91 });
  expect(wrongBalances(shop.api.db)).toEqual([]);
  const { totalCents, payables } = await shop.call<Purchase>('GET', `/purchases/${id}`);
  // The goods for 300,00 and the freight of 30,00, halved into the two bills of the terms 30/60.
  expect(totalCents).toBe(330_00);
  expect(payables.map(({ amountCents }) => amountCents)).toEqual([165_00, 165_00]);
});

test('what another device does with a purchase stays, and its page catches up', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const items = [{ description: 'Cabides', quantity: 2, unitCostCents: 50_00 }];
  const { id } = await shop.call<Purchase>('POST', '/purchases', { items });
  await shop.open(`/estoque/compras/${id}`);
  const notes = page.getByLabel('Observações');
  await notes.fill('Entrega pela manhã');
  // Changes the freight behind the open page, which still holds an unsaved note. Saving must keep
  // both: if the page sent its own old freight along, the 10,00 would be lost.
  await shop.call('PATCH', `/purchases/${id}`, { freightCents: 10_00 });
  await page.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(page.getByLabel('Frete')).toHaveValue('10,00');
  await expect(notes).toHaveValue('Entrega pela manhã');

  // The page still takes the purchase for a draft and offers to confirm it. The server refuses,
  // and after the message the page must show the confirmed state with the button for receiving.
  await shop.call('POST', `/purchases/${id}/confirm`);
  await page.getByRole('button', { name: 'Confirmar pedido' }).click();
  await expect(
    page.getByText('Para confirmar, a compra precisa ser um rascunho e ter pelo menos um item.'),
  ).toBeVisible();
  await expect(page.getByRole('button', { name: 'Receber mercadoria' })).toBeVisible();
});

const top = 'Top faixa sem bojo';

/** Adds four pieces of size P and six of size M to a new purchase. */
async function buyTops(page: Page) {
  // The result is matched from the start of its label, which may go on after the name. The last
  // button adds up both size fields, 4 + 6 = 10.
  await page.getByRole('button', { name: 'Adicionar produto' }).click();
  await page.getByRole('searchbox', { name: 'Buscar produto' }).fill(top);
  await page.getByRole('button', { name: new RegExp(`^${top}`) }).click();
  const grade = page.getByRole('dialog', { name: top });
  await grade.getByLabel(`${top} P`).fill('4');
  await grade.getByLabel(`${top} M`).fill('6');
  await grade.getByRole('button', { name: /^Adicionar 10 peças/ }).click();
}

test('a new purchase whose answer got lost is saved once, and rests while it is ordered', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // Reads the ids from the server's database. The set taken before the test starts tells purchases
  // that were there already from the one made here.
  const idsOfAll = () => purchases.all(shop.api.db).map(({ id }) => id);
  const before = new Set(idsOfAll());
  await shop.open('/estoque/compras/nova');
  await buyTops(page);
  const notes = page.getByLabel('Observações');
  await notes.fill('Entrega pela manhã');
  // The server saves the purchase but its answer is lost, once. The next attempt gets through and
  // must lead to the purchase already saved instead of creating a second.
  const goOn = shop.api.control.hold({ on: 'POST /purchases', kind: 'lose', times: 1 });
  await page.getByRole('button', { name: 'Salvar e confirmar pedido' }).click();
  // While the purchase is being saved, its fields are disabled, because the response would overwrite changes.
  await expect(page.locator('[inert]').filter({ has: notes })).toBeAttached();
  goOn();
  await expect(page.getByText('Pedido confirmado', { exact: true })).toBeVisible();
  await expect(page.getByRole('heading', { name: /^Compra #/ })).toBeVisible();
  await expect(notes).toHaveValue('Entrega pela manhã');
  expect(idsOfAll().filter((id) => !before.has(id))).toHaveLength(1);
});

test('a new purchase is not left unsaved by accident, and its draft can be thrown away', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/estoque/compras/nova');
  await buyTops(page);
  // Leaving with unsaved lines brings up the question. Continuing keeps the page with its ten
  // pieces, from which the draft is then saved.
  await page.getByRole('link', { name: 'Fornecedores' }).click();
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  await expect(question).toContainText('As alterações desta compra serão perdidas.');
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await page.getByRole('button', { name: 'Salvar rascunho' }).click();
  await expect(page.getByRole('heading', { name: /^Compra #/ })).toBeVisible();

  await page.getByRole('button', { name: 'Mais opções da compra' }).click();
  await page.getByRole('menuitem', { name: 'Excluir rascunho' }).click();
  // The menu item and the confirming button share their name, so the search is limited to the
  // dialog.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Excluir rascunho' }).click();
  await expect(page.getByText(/^Rascunho da compra #\d+ excluído/)).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/estoque/compras`);
});

test('who has left hears of it all the same when the server refuses new prices', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const hat = await sellOut(shop, 'Chapéu de palha', 20_00);
  const { id, items } = await shop.call<Purchase>('POST', '/purchases', {
    items: [{ productId: hat.id, description: hat.name, quantity: 5, unitCostCents: 36_00 }],
  });
  await shop.call('POST', `/purchases/${id}/confirm`);
  // Brings the purchase to the received state, in which the page shows the fields for new prices.
  await shop.call('POST', `/purchases/${id}/receive`, {
    items: items.map((item) => ({ itemId: item.id, receivedQty: 5 })),
  });
  await shop.open(`/estoque/compras/${id}`);
  await page.getByRole('textbox', { name: `Novo preço de ${hat.name}` }).fill('89,90');
  // The request is held first and fails later. Its answer must arrive after the user has gone to
  // another page, hence the check of the address before `letGo`.
  const letGo = shop.api.control.hold({
    on: `POST /purchases/${id}/apply-prices`,
    kind: 'fail',
  });
  await page.getByRole('button', { name: 'Aplicar preços' }).click();
  await page.getByRole('link', { name: 'Início' }).click();
  await expect(page).toHaveURL(/\/inicio/);
  letGo();
  // Exactly one message is expected, so an error that was reported twice would fail the test.
  await expect(page.getByText('Erro inesperado no servidor.')).toHaveCount(1);
});
