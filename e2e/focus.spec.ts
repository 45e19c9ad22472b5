/*
 * Works through the app by keyboard and checks where the focus lands after a payment, a deletion,
 * a change of screen or a change made by somebody else. Colleagues are played by `shop.call`,
 * which changes data while the page stays open, and some results are read straight from the
 * database. Several tests press Enter once more after the focus has moved, to show that nothing
 * further happens.
 */
import type { InventoryCount } from '@torvi/contracts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { expect, hold, test } from './shop.ts';

test('by keyboard, one goes on where one was: from a paid bill to the next, and into each new screen', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/lancamentos');
  const bills = page.getByRole('button', { name: /^Pagar/ });
  await bills.first().waitFor();
  const open = await bills.count();
  // The label "Pagar X" without its first word is the name of the list item, by which the paid
  // bill is found again after its button is gone.
  const name = (await bills.first().getAttribute('aria-label'))?.replace('Pagar ', '') ?? '';
  await bills.first().press('Enter');
  await page.getByRole('button', { name: 'Confirmar pagamento' }).press('Enter');
  await expect(bills).toHaveCount(open - 1);
  // The item itself must have the focus, not something inside it, so both conditions are joined on
  // one element.
  await expect(page.getByRole('listitem', { name }).and(page.locator(':focus'))).toBeVisible();
  // Tab skips the checkbox and the link, and moves to the same button of the next bill.
  await page.keyboard.press('Tab');
  await expect(bills.first()).toBeFocused();
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', { name: 'Registrar pagamento' }).waitFor();
  await page.keyboard.press('Escape');

  // The actions for selected bills follow the bills of the same day in the tab order.
  const boxes = page.getByRole('checkbox', { name: /^Selecionar / });
  // The first list with checkboxes holds the bills of one day. Selecting its last bill and
  // pressing Tab on its last button must lead out of the list to the actions.
  const day = page.getByRole('main').getByRole('list').filter({ has: boxes }).first();
  await day.getByRole('checkbox').last().press('Space');
  await expect(page.getByRole('status').filter({ hasText: '1 selecionado' })).toHaveCount(1);
  await day.getByRole('button').last().press('Tab');
  await expect(page.getByRole('button', { name: 'Limpar seleção' })).toBeFocused();

  await page.getByRole('link', { name: 'Clientes', exact: true }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Clientes' })).toBeFocused();
  await page.getByRole('link', { name: 'Ana Beatriz Lopes' }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Ana Beatriz Lopes' })).toBeFocused();

  await page.getByRole('button', { name: 'Voltar' }).press('Enter');
  await page.getByRole('button', { name: 'Novo cliente' }).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Nome' })).toBeFocused();
});

test('each part of a payment is made as chosen, whatever is typed or entered behind it', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /Caneleira de 2 kg/ }).click();
  await page.keyboard.press('F8');
  await page.getByRole('heading', { name: 'Pagamento de R$ 79,90' }).waitFor();
  await page.keyboard.press('2');
  await page.getByRole('button', { name: 'Dividir' }).press('Enter');
  // Typed digits are cents, so 3000 stands for R$ 30,00 of the R$ 79,90.
  await page.keyboard.type('3000', { delay: 70 });
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Forma para o restante' })).toBeFocused();
  // A held digit key chooses the payment method, and its repeats don't count as part of the amount. The digits typed
  // after it belong to the amount, and don't choose another method.
  for (const [way = '', amount = ''] of ['3 2001', '4 1030'].map((part) => part.split(' '))) {
    // The key is held before the amount is typed. If its repeats got into the field, the part of
    // 20,01 would have further digits in front.
    await hold(page, way);
    await page.keyboard.type(amount, { delay: 70 });
    await page.keyboard.press('Enter');
  }
  const parts = page.getByRole('button', { name: /^Remover pagamento/ });
  await expect(parts).toHaveCount(3);
  await parts.first().press('Enter');
  // The pause gives the page time to move the focus after the removal. The second Enter must then
  // not remove another part, so two of the three remain.
  await page.waitForTimeout(300);
  await page.keyboard.press('Enter');
  await expect(parts).toHaveCount(2);
  // The key 3 chooses the debit card again, now for what is left after the removal.
  for (const key of ['3', 'Enter', 'Enter', 'F8']) await page.keyboard.press(key);
  await page.getByRole('heading', { name: 'Venda registrada!' }).waitFor();
  // The first part of 30,00 was removed, so 20,01 and 10,30 remain, together 30,31. The last part
  // takes the rest: 79,90 less 30,31 is 49,59.
  expect(orders.all(shop.api.db).at(-1)?.payments).toMatchObject([
    { method: 'debit_card', amountCents: 20_01 },
    { method: 'credit_card', amountCents: 10_30 },
    { method: 'debit_card', amountCents: 49_59 },
  ]);
});

test('when a colleague cancels an order whose button has the focus, Enter does nothing to the next', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/pedidos?status=in_progress');
  const steps = page.getByRole('button', { name: /^(Pronto|Enviado) / });
  await expect(steps).toHaveCount(2);
  await steps.first().focus();
  const name = await steps.first().getAttribute('aria-label');
  // The button's label ends with the order's number after "#0", so a label ending in "#01042"
  // belongs to order 1042.
  const gone = orders.all(shop.api.db).find(({ number }) => name?.endsWith(`#0${number}`));
  await shop.call('POST', `/orders/${gone?.id}/cancel`, { reason: 'Desistiu' });
  await expect(steps).toHaveCount(1);
  // With the focused button gone, the focus goes to the row of the remaining order and not to its
  // button, which Enter would press.
  await expect(page.getByRole('row').filter({ has: steps })).toBeFocused();
  await page.keyboard.press('Enter');
  // An unwanted change would need a moment to show. Without the pause, the count could be checked
  // too early and pass.
  await page.waitForTimeout(500);
  await expect(steps).toHaveCount(1);
});

test('when a colleague takes an order further, Enter does not take it one step more', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/pedidos');
  const confirm = page.getByRole('button', { name: /^Confirmar #/ });
  await confirm.focus();
  // The label is read once, before the status changes, because the button it belongs to disappears
  // with the next step.
  const name = await confirm.getAttribute('aria-label');
  // Reads the order from the database at each call, so that later checks see its current status
  // and not the one from the start.
  const order = () => orders.all(shop.api.db).find(({ number }) => name?.endsWith(`#0${number}`));
  const path = `/orders/${order()?.id}`;

  await shop.call('POST', `${path}/status`, { status: 'confirmed' });
  // The row now offers the next step, "Preparar". The focus has to be on the row, so that the
  // Enter below doesn't press the new button.
  await expect(
    page.getByRole('row', { name: /Preparar$/ }).and(page.locator(':focus')),
  ).toBeVisible();
  await page.keyboard.press('Enter');

  await page.getByRole('link', { name: new RegExp(`#0${order()?.number}`) }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Pedido' })).toBeFocused();
  // This button is still on offer only if the Enter in the list left the order confirmed.
  await page.getByRole('button', { name: 'Iniciar preparação' }).focus();
  await shop.call('POST', `${path}/status`, { status: 'in_progress' });
  const title = page.getByRole('heading', { level: 2, name: /^Pedido/ });
  await expect(title).toBeFocused();

  await shop.call('POST', `${path}/status`, { status: 'shipped' });
  await page.getByRole('button', { name: 'Receber e concluir' }).focus();
  // The colleague pays the whole total, which turns "Receber e concluir" into "Concluir pedido"
  // while the focus is on the button.
  const payments = [{ method: 'pix', amountCents: order()?.totalCents }];
  await shop.call('POST', `${path}/payments`, { payments });
  await page.getByRole('button', { name: 'Concluir pedido' }).waitFor();
  await expect(title).toBeFocused();
  await page.keyboard.press('Enter');
  await page.waitForTimeout(500);
  // Enter on the heading must not complete the order, although a button that would do so is now on
  // the page.
  expect(order()?.status).toBe('shipped');
});

test('a held Enter presses once: it asks whether to delete a transfer, and no more', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/transferencias');
  const transfers = page.getByRole('button', { name: /^Excluir transferência/ });
  await transfers.first().focus();
  const count = await transfers.count();
  // The first press opens the question. The repeats of the held key must not answer it, or the
  // dialog would be gone again.
  await hold(page, 'Enter');
  await expect(page.getByRole('alertdialog')).toBeVisible();
  // After the deletion, the focus is on the next row, not on its delete button. A second Enter therefore does nothing.
  await page.keyboard.press('Enter');
  await expect(transfers).toHaveCount(count - 1);
  await page.keyboard.press('Enter');
  await page.waitForTimeout(300);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('after a deletion, Tab leads to what deletes the next, however soon it comes', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos/categorias');
  const leggings = page.getByRole('button', { name: 'Opções de Leggings' });
  const askToDelete = async () => {
    await leggings.press('Enter');
    await page.getByRole('menuitem', { name: 'Excluir' }).press('Enter');
    await page.getByRole('alertdialog').waitFor();
  };
  // Opening the first menu loads its code, which replaces the menu button. The test starts after that.
  await askToDelete();
  // Escape gives the focus back to the menu button, from which the second, real attempt starts.
  await page.keyboard.press('Escape');
  await expect(leggings).toBeFocused();
  await askToDelete();
  await page.getByRole('button', { name: 'Excluir categoria' }).press('Enter');
  await expect(page.getByRole('listitem', { name: /^Tops/ })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Opções de Tops' })).toBeFocused();

  await shop.open('/financas/transferencias');
  const transfers = page.getByRole('button', { name: /^Excluir transferência/ });
  await transfers.first().waitFor();
  const count = await transfers.count();
  // The label is read before the deletion, after which the second transfer moves up to the first
  // place.
  const second = (await transfers.nth(1).getAttribute('aria-label')) ?? '';
  await transfers.first().press('Enter');
  await page.getByRole('button', { name: 'Excluir', exact: true }).press('Enter');
  // Tab is pressed without waiting for the row to disappear. Checking the count first would hide a
  // focus that is set too late.
  await page.keyboard.press('Tab');
  await expect(transfers).toHaveCount(count - 1);
  await expect(page.getByRole('button', { name: second }).first()).toBeFocused();
});

test('who scrolls through a long count types on in the line where they were', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { items } = await shop.call<{ items: InventoryCount[] }>('GET', '/inventory');
  // Cancels the counts that are still open, so that the one created next is the only one in
  // progress.
  for (const { id, status } of items) {
    if (status === 'open') await shop.call('POST', `/inventory/${id}/cancel`);
  }
  const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
    name: 'Loja toda',
    scope: 'all',
  });
  await shop.open(`/estoque/inventarios/${id}`);
  const lines = page.getByRole('textbox', { name: /^Contado de/ });
  // Finds a line by its position once, but returns a locator by its name. The list renders only
  // part of its lines, so a position would point to another line after scrolling.
  const lineAt = async (index: number) => {
    const name = (await lines.nth(index).getAttribute('aria-label')) ?? '';
    return page.getByRole('textbox', { name, exact: true });
  };
  // These are the third and the thirteenth line. Once the thirteenth is gone from the page, the
  // third lies far behind.
  const [third, farther] = [await lineAt(2), await lineAt(12)];
  await third.click();
  await page.keyboard.type('5');
  // Scrolls until the line isn't rendered any more. Further lines load near the end of the list.
  await expect(async () => {
    await page.mouse.wheel(0, 1_500);
    await expect(farther).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await page.keyboard.type('3');
  // The 3 is typed while the line is scrolled away and must be added to the 5 that is already
  // there, neither replacing it nor going to a visible line.
  await expect(third).toHaveValue('53');
});
