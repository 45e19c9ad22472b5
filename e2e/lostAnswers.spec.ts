/*
 * Checks what becomes of a change whose answer from the server is late or never comes, often while
 * somebody else changes the same data. The tests work the page through its Portuguese labels, and
 * play the colleague with direct requests through `shop.call`. A change is kept pending by taking
 * the browser offline, or by `shop.api.control`, which holds, refuses or disconnects requests.
 * Where the two collide, order matters: the press must be pending before the colleague acts, and
 * only then may the request go through. The outcome is read from the server, not just from the
 * page.
 */
import type { Page } from '@playwright/test';
import type {
  CompanySettings,
  Coupon,
  Customer,
  Order,
  PagedList,
  Product,
  Purchase,
  SessionRecord,
} from '@torvi/contracts';
import { expect, type Shop, test } from './shop.ts';

/** A bit more than the time in which the second tap of a double tap is refused, too. */
const doubleTapMs = 1_200;
const waiting = 'Continuamos tentando. Não precisa repetir, só deixe esta página aberta.';

/** Creates a customer who owes R$ 150,00, and opens the form for receiving R$ 50,00 from her. */
async function receiveFromRosa(page: Page, shop: Shop) {
  await shop.signIn();
  const { id } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const account = `/customers/${id}/account`;
  await shop.call('POST', account, { type: 'charge', amountCents: 150_00 });
  await shop.open(`/clientes/${id}?aba=conta`);
  await page.getByRole('button', { name: 'Receber pagamento' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByLabel('Valor recebido', { exact: true }).fill('50,00');
  // The button's name contains the amount, so `receive` matches only while exactly R$ 50,00 is
  // about to be booked. Locators are looked up anew at each use, which lets a test keep it across
  // a reload.
  return {
    account,
    receive: page.getByRole('button', { name: 'Confirmar recebimento de R$ 50,00' }),
    // A debt is a negative balance, so the sign is turned: a balance of -15000 cents gives 15000.
    // Each call asks the server again instead of relying on what the page shows.
    owed: async () => -(await shop.call<Customer>('GET', `/customers/${id}`)).balanceCents,
  };
}

// The colleague's payment has the same amount and method as the pending one. The debt goes from
// 150 to 100 and, with the new charge, to 180. A repetition that was booked on reconnecting would
// leave 130 already before the second press.
test('a payment that a colleague has booked meanwhile is booked again only at a second press', async ({
  page,
  shop,
}) => {
  const { account, receive, owed } = await receiveFromRosa(page, shop);
  // Only the browser context goes offline. The requests of `shop.call` still reach the server,
  // which is how the colleague can book meanwhile.
  await page.context().setOffline(true);
  await receive.click();
  await expect(page.getByText(waiting)).toBeVisible();
  await expect(receive).toBeDisabled();
  const payment = { type: 'payment', amountCents: 50_00, paymentMethod: 'cash' };
  await shop.call('POST', account, payment);
  // Rosa has also bought something, so she owes more than before.
  await shop.call('POST', account, { type: 'charge', amountCents: 80_00 });
  await page.context().setOffline(false);
  const refusal = 'Algo mudou enquanto isso. Confira e, se ainda for o caso, repita.';
  await expect(page.getByText(refusal)).toBeVisible();
  await expect(page.getByText(waiting)).toBeHidden();
  expect(await owed()).toBe(180_00);

  // A press right after the refusal would pass for the second tap of a double tap and be refused,
  // so the test lets that time run out first.
  await page.waitForTimeout(doubleTapMs);
  await receive.click();
  await expect(page.getByText('Recebimento de R$ 50,00 registrado!')).toBeVisible();
  expect(await owed()).toBe(130_00);
});

// Counterpart of the refusal above: only a charge of 80 arrives in between, so the held payment
// still goes through, and 150 + 80 - 50 leaves 180.
test('a debt that has only grown refuses no payment', async ({ page, shop }) => {
  const { account, receive, owed } = await receiveFromRosa(page, shop);
  // The hold takes one request only. The colleague's charge goes to the same path, so the page's
  // payment must be caught first. Otherwise the charge itself would hang, and `letGo` would never
  // be reached.
  const letGo = shop.api.control.hold({ on: `POST ${account}`, times: 1 });
  await receive.click();
  await expect(receive).toBeDisabled();
  await shop.call('POST', account, { type: 'charge', amountCents: 80_00 });
  letGo();
  await expect(page.getByText('Recebimento de R$ 50,00 registrado!')).toBeVisible();
  expect(await owed()).toBe(180_00);
});

// Follows an open sheet while the debt changes beneath it: 50 when it opens, 59 after another
// sale, 9 after the colleague takes 50. The sheet goes on offering the 50 that the customer was
// told when the debt grows, and the press is refused once the colleague's payment has come in.
test('a customer pays what she was told, though a colleague sells her more meanwhile', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { id } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const book = (type: string, amountCents: number) =>
    shop.call('POST', `/customers/${id}/account`, { type, amountCents, paymentMethod: null });
  await book('charge', 50_00);
  await shop.open(`/clientes/${id}?aba=conta`);
  await page.getByRole('button', { name: 'Receber pagamento' }).click();
  const sheet = page.getByRole('dialog');
  await sheet.getByRole('radio', { name: 'Dinheiro' }).click();
  const receive = sheet.getByRole('button', { name: /^Confirmar recebimento/ });

  await book('charge', 9_00);
  await expect(sheet.getByText('Rosa Lima · deve R$ 59,00')).toBeVisible();
  await expect(receive).toHaveText('Confirmar recebimento de R$ 50,00');
  await expect(sheet.getByText('Deve R$ 9,00')).toBeVisible();

  // A colleague has taken the same money. The cash that is typed afterwards doesn't confirm a second payment.
  await book('payment', 50_00);
  await expect(sheet.getByText('Rosa Lima · deve R$ 9,00')).toBeVisible();
  // Typing the cash must not count as agreeing to the new debt of 9, so the press afterwards is
  // still refused.
  await sheet.getByLabel(/^Valor recebido \(para/).fill('100,00');
  await receive.click();
  await expect(page.getByText(/Algo mudou em “Rosa Lima”, e nada foi feito/)).toBeVisible();
  // The refusal also clears the payment method. Until one is chosen again, the button asks for it
  // and stays disabled, so a hasty further press books nothing.
  await expect(sheet.getByRole('button', { name: 'Escolha a forma de pagamento' })).toBeDisabled();
  await sheet.getByRole('radio', { name: 'Dinheiro' }).click();
  await expect(receive).toHaveText('Confirmar recebimento de R$ 9,00');
  expect(await shop.call<Customer>('GET', `/customers/${id}`)).toMatchObject({
    balanceCents: -9_00,
  });
});

test('a sale is not canceled if a colleague has taken back one of its pieces', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const items = [{ name: 'Boné', quantity: 2, unitPriceCents: 50_00 }];
  const payments = [{ method: 'cash', amountCents: 100_00 }];
  const sale = await shop.call<Order>('POST', '/orders', { items, payments });
  await shop.open(`/pedidos/${sale.id}`);
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Cancelar venda' }).click();
  const letGo = shop.api.control.hold({ on: `POST /orders/${sale.id}/cancel`, times: 1 });
  const cancel = page.getByRole('button', { name: 'Cancelar venda' });
  await cancel.click();
  await expect(cancel).toBeDisabled();
  const returned = [{ orderItemId: sale.items[0]?.id, quantity: 1 }];
  await shop.call('POST', `/orders/${sale.id}/returns`, { items: returned, refund: 'cash' });
  letGo();
  await expect(page.getByText(/, e nada foi feito/)).toBeVisible();
  const after = await shop.call<Order>('GET', `/orders/${sale.id}`);
  // Of the 2 × 50 that were paid, just the 50 for the returned piece are refunded, and the sale is
  // still completed. A cancellation that ignored the return would have changed the status.
  expect(after).toMatchObject({ status: 'completed', refundedCents: 50_00 });
});

test('an order that was sent while the phone was offline is canceled only at a second press', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { id: customerId } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 50_00 }];
  const order = { customerId, items, complete: false };
  const { id } = await shop.call<Order>('POST', '/orders', order);
  const current = () => shop.call<Order>('GET', `/orders/${id}`);
  // Presses while the browser is offline, lets the colleague act once the notice shows that the
  // change is waiting, and reconnects. The waiting change then meets a state that is newer than
  // the one in which the button was pressed.
  async function pressOffline(button: string, colleague: () => Promise<unknown>) {
    await page.context().setOffline(true);
    await page.getByRole('button', { name: button }).click();
    await expect(page.getByText(waiting)).toBeVisible();
    await colleague();
    await page.context().setOffline(false);
  }
  await shop.open(`/pedidos/${id}`);
  const more = page.getByRole('button', { name: 'Mais opções' });

  // A change of other data refuses nothing.
  await more.click();
  await page.getByRole('menuitem', { name: 'Registrar pagamento' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByLabel('Valor', { exact: true }).fill('20,00');
  // The note changes the customer, but neither the order nor what is owed for it, so the payment
  // outlasts the gap and is booked without another press.
  await pressOffline('Registrar R$ 20,00', () =>
    shop.call('PATCH', `/customers/${customerId}`, { notes: 'Gosta de azul' }),
  );
  await expect(page.getByText('Pagamento registrado!')).toBeVisible();

  await more.click();
  await page.getByRole('menuitem', { name: 'Cancelar pedido' }).click();
  // Shipping changes the very order that is to be canceled, so this time the waiting request is
  // refused, and the order keeps its new status and the 20 already paid.
  await pressOffline('Cancelar pedido', () =>
    shop.call('POST', `/orders/${id}/status`, { status: 'shipped' }),
  );
  await expect(page.getByText(/Algo mudou enquanto isso/)).toBeVisible();
  expect(await current()).toMatchObject({ status: 'shipped', paidCents: 20_00 });
  await page.waitForTimeout(doubleTapMs);
  await page.getByRole('button', { name: 'Cancelar pedido' }).click();
  await expect.poll(async () => (await current()).status).toBe('canceled');
});

// Starts from 2 hangers. The page wants 5 of them, while the colleague sends 2 hangers and 3
// racks. Both edits must survive, which gives 5 hangers and 3 racks. If the last list simply won,
// the racks would be gone.
test('a purchase keeps what a colleague adds while changes wait for the connection', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const hangers = { description: 'Cabides', quantity: 2, unitCostCents: 50_00 };
  const racks = { description: 'Araras', quantity: 3, unitCostCents: 80_00 };
  const { id } = await shop.call<Purchase>('POST', '/purchases', { items: [hangers] });
  await shop.open(`/estoque/compras/${id}`);
  await page.getByRole('textbox', { name: 'Quantidade de Cabides' }).fill('5');
  shop.api.control.play({ on: `PATCH /purchases/${id}`, kind: 'refuse', status: 502, times: 2 });
  await page.getByRole('button', { name: 'Salvar alterações' }).first().click();
  await expect(page.getByText(waiting)).toBeVisible();
  // The colleague passes on the id of the stored item, so that both sides mean the same hangers
  // and the list doesn't get them as a second, new item.
  const [saved] = (await shop.call<Purchase>('GET', `/purchases/${id}`)).items;
  await shop.call('PATCH', `/purchases/${id}`, { items: [{ ...hangers, id: saved?.id }, racks] });
  await expect(page.getByText('Alterações salvas')).toBeVisible();
  expect((await shop.call<Purchase>('GET', `/purchases/${id}`)).items).toMatchObject([
    { description: 'Cabides', quantity: 5 },
    { description: 'Araras', quantity: 3 },
  ]);
});

// Closing the sheet gives up the pending payment. A later attempt that still got through would
// lower the debt from 150 to 100.
test('for somebody who has closed the sheet nothing is booked any more', async ({ page, shop }) => {
  const { account, receive, owed } = await receiveFromRosa(page, shop);
  shop.api.control.play({ on: `POST ${account}`, kind: 'disconnect' });
  await receive.click();
  await expect(page.getByText(waiting)).toBeVisible();
  await page.getByRole('button', { name: 'Fechar', exact: true }).click();
  await expect(page.getByText('Rosa Lima: confira se foi salvo')).toBeVisible();
  // With the faults gone, a leftover attempt would succeed and show up in the debt. Without this
  // line, the check below could pass even if the app kept trying.
  shop.api.control.stopFaults();
  // Waits longer than the longest pause between two attempts.
  await page.waitForTimeout(6_000);
  expect(await owed()).toBe(150_00);
});

test('after a restart, the user hears which payment may be missing, and nobody else does', async ({
  page,
  shop,
  context,
}) => {
  const { account, receive } = await receiveFromRosa(page, shop);
  const unsure = (tab: Page) => tab.getByText('Rosa Lima: confira se foi salvo');
  shop.api.control.play({ on: `POST ${account}`, kind: 'disconnect' });
  await receive.click();
  await expect(page.getByText(waiting)).toBeVisible();
  // While the first tab still waits for the response, the second one must not show the warning.
  const second = await context.newPage();
  await second.goto(`${shop.api.url}/clientes`);
  await expect(second.getByRole('heading', { level: 1, name: 'Clientes' })).toBeVisible();
  await second.waitForTimeout(1_000);
  await expect(unsure(second)).toHaveCount(0);
  // Closing the tab in the middle of the attempt plays the restart: the payment has no answer yet,
  // and the page that was waiting for it is gone.
  await page.close();

  // An open app reloads its page when somebody else signs in, which would interrupt the navigation of this test.
  await second.goto('about:blank');
  await shop.signIn('gerente@loja.example');
  await second.goto(`${shop.api.url}/clientes`);
  await expect(second.getByRole('heading', { level: 1, name: 'Clientes' })).toBeVisible();
  await second.waitForTimeout(1_000);
  await expect(unsure(second)).toHaveCount(0);

  await second.goto('about:blank');
  await shop.signIn();
  await second.goto(`${shop.api.url}/clientes`);
  await expect(unsure(second)).toBeVisible();
  await expect(second.getByText('O Torvi fechou antes da resposta do servidor.')).toBeVisible();
  // Other messages would have disappeared by now.
  await second.waitForTimeout(5_000);
  await second.getByRole('button', { name: 'Fechar aviso' }).click();
  await expect(unsure(second)).toHaveCount(0);
  await second.reload();
  await expect(second.getByRole('heading', { level: 1, name: 'Clientes' })).toBeVisible();
  await second.waitForTimeout(1_000);
  await expect(unsure(second)).toHaveCount(0);
});

test('the message about a refused payment stays until the payment is booked', async ({
  page,
  shop,
}) => {
  const { account, receive, owed } = await receiveFromRosa(page, shop);
  const refusal = page.getByText('Rosa Lima: não foi salvo');
  const customer = page.url();
  await page.context().setOffline(true);
  await receive.click();
  await expect(page.getByText(waiting)).toBeVisible();
  const payment = { type: 'payment', amountCents: 50_00, paymentMethod: 'cash' };
  await shop.call('POST', account, payment);
  await page.context().setOffline(false);
  await expect(refusal).toBeVisible();

  // An open app reloads its page when somebody else signs in, which would interrupt the navigation of this test.
  await page.goto('about:blank');
  await shop.signIn('gerente@loja.example');
  await page.goto(customer);
  await page.getByRole('button', { name: 'Receber pagamento' }).waitFor();
  await page.waitForTimeout(1_000);
  await expect(refusal).toHaveCount(0);

  await page.goto('about:blank');
  await shop.signIn();
  await page.goto(customer);
  await expect(refusal).toBeVisible();
  await page.getByRole('button', { name: 'Receber pagamento' }).click();
  await page.getByRole('radio', { name: 'Dinheiro' }).click();
  await page.getByLabel('Valor recebido', { exact: true }).fill('50,00');
  await receive.click();
  await expect(page.getByText('Recebimento de R$ 50,00 registrado!')).toBeVisible();
  await expect(refusal).toHaveCount(0);
  // 150 less the colleague's 50 and the 50 from the second form leaves 50. The refused attempt has
  // added nothing.
  expect(await owed()).toBe(50_00);
});

test('what is on its way while another tab opens another store lands in its own', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const me = await shop.call<SessionRecord>('GET', '/auth/me');
  const other = me.companies.find(({ id }) => id !== me.company?.id);
  // Reads the receipt of the company that the session is in at that moment, so the same function
  // serves for both stores.
  const receipt = async () =>
    (await shop.call<{ settings: CompanySettings }>('GET', '/company')).settings.receipt;
  await shop.open('/configuracoes/recibo');
  await page.getByLabel('Rodapé').fill('Volte sempre, Bia!');
  const letGo = shop.api.control.hold({ on: 'PATCH /company/settings/receipt', times: 1 });
  await page.getByRole('button', { name: 'Salvar alterações' }).click();
  // The switch happens while the save is held. If the store were taken from the session only when
  // the request goes on, the footer would end up in the wrong one.
  await shop.call('POST', '/auth/switch-company', { companyId: other?.id });
  letGo();
  await expect(page.getByText('Alterações salvas')).toBeVisible();
  expect(JSON.stringify(await receipt())).not.toContain('Bia');
  // Its absence from the other store isn't enough, since a save that got lost would look the same
  // there. So the original store must be looked at, too.
  await shop.call('POST', '/auth/switch-company', { companyId: me.company?.id });
  expect(JSON.stringify(await receipt())).toContain('Volte sempre, Bia!');
});

test('a customer is there once when her form was left and opened again while the server hung', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/clientes/novo');
  const lost = { on: 'POST /customers', kind: 'refuse', status: 502, times: 1 } as const;
  // One call both holds the request and has it refused with 502 afterwards, so the first form's
  // attempt fails when the second form is already filled in.
  const letGo = shop.api.control.hold(lost);
  await page.getByLabel('Nome').fill('Rosa Lima');
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await page.getByRole('link', { name: 'Clientes', exact: true }).first().click();
  await page.getByRole('button', { name: 'Sair sem salvar' }).click();
  await page.getByRole('button', { name: 'Novo cliente' }).click();
  await page.getByLabel('Nome').fill('Rosa Lima');
  letGo();
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  // The last part must have at least nine characters, so the address of the form itself, which
  // ends in "novo", doesn't match.
  await expect(page).toHaveURL(/\/clientes\/[^/]{9,}$/);
  // Gives a late attempt of the form that was left the time to create a second customer.
  await page.waitForTimeout(2_000);
  const { total } = await shop.call<PagedList<Customer>>('GET', '/customers?q=Rosa+Lima');
  expect(total).toBe(1);
});

test('edits that first read the stored record are saved once the connection is back', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const product = await shop.call<Product>('POST', '/products', { name: 'Saia', priceCents: 9_00 });
  const items = [{ description: 'Cabides', quantity: 2, unitCostCents: 50_00 }];
  const purchase = await shop.call<Purchase>('POST', '/purchases', { items });
  await shop.call('POST', '/variation-templates', { name: 'Letras', values: ['P', 'M'] });
  const [coupon] = await shop.call<Coupon[]>('GET', '/coupons');
  const fill = (label: string, value: string) => page.getByLabel(label).fill(value);
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();

  for (const { open, edit, save = 'Salvar alterações', saved } of [
    {
      open: `/produtos/${product.id}`,
      edit: () => fill('Nome do produto', 'Saia midi'),
      saved: 'Alterações salvas',
    },
    {
      open: `/estoque/compras/${purchase.id}`,
      edit: () => fill('Observações', 'Entrega pela manhã'),
      saved: 'Alterações salvas',
    },
    {
      open: `/cupons/${coupon?.id}`,
      edit: () => fill('Descrição', 'Só esta semana'),
      saved: 'Cupom atualizado!',
    },
    {
      open: '/produtos/variacoes',
      edit: () => press(/^Letras/).then(() => fill('Nome do modelo', 'Tamanhos')),
      save: 'Salvar modelo',
      saved: 'Modelo atualizado',
    },
    {
      open: '/usuarios',
      async edit() {
        await page.getByRole('link', { name: /Bia/ }).click();
        await page.getByRole('switch', { name: 'Gerenciar usuários' }).click();
      },
      saved: 'Acesso de Bia atualizado!',
    },
    {
      open: '/financas/metas',
      edit: () => page.getByRole('textbox').first().fill('90.000,00'),
      save: 'Salvar meta',
      saved: 'Meta salva',
    },
    {
      open: '/financas/contas',
      async edit() {
        await press(/^Ações de/);
        await page.getByRole('menuitem', { name: 'Formas de pagamento' }).click();
        await page.getByRole('checkbox', { name: /^Pix/ }).click();
      },
      save: 'Salvar',
      saved: 'Formas de pagamento salvas',
    },
    {
      open: '/catalogo/seo',
      edit: () => page.getByRole('textbox').first().fill('Moda fitness'),
      save: 'Salvar',
      saved: 'Alterações salvas!',
    },
    {
      open: '/configuracoes/recibo',
      edit: () => fill('Rodapé', 'Volte sempre!'),
      saved: 'Alterações salvas!',
    },
  ]) {
    await shop.open(open);
    await edit();
    // Set after the edit, so that the page and its data can load before. No path is given, so the
    // fault isn't limited to the save and can hit the reading that precedes it, too.
    shop.api.control.play({ kind: 'disconnect' });
    await press(save);
    await expect(page.getByText(waiting)).toBeVisible();
    shop.api.control.stopFaults();
    await expect(page.getByText(saved).first()).toBeVisible();
    await expect(page.getByText(waiting)).toBeHidden();
  }
});
