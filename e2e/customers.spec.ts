/*
 * Checks that work on a customer is neither lost nor booked twice when something happens in
 * between: another tab saves, the session ends, or a colleague takes the payment. Each test lets
 * that event in through a second page, the database or the API, and then finishes the action on
 * the first page.
 */
import type { Customer } from '@torvi/contracts';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { expect, Shop, test } from './shop.ts';

test('two tabs that edit one customer leave each other their work', async ({
  page,
  shop,
  context,
}) => {
  await shop.signIn();
  const { id } = await shop.call<{ id: string }>('POST', '/customers', { name: 'Rosa Lima' });
  const editor = `${shop.api.url}/clientes/${id}/editar`;
  const other = await context.newPage();
  // Both forms are loaded before either is saved, so the first tab still holds the customer
  // without an e-mail when it saves last.
  await Promise.all([page.goto(editor), other.goto(editor)]);
  await page.getByLabel('Observações').fill('Prefere tamanho M');

  await other.getByLabel('E-mail').fill('rosa@exemplo.com.br');
  await other.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(other.getByText('Cadastro atualizado!')).toBeVisible();
  await page.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(page.getByText('Cadastro atualizado!')).toBeVisible();
  // The later save must not put its old, empty e-mail over the one from the other tab. Both
  // changes have to be there.
  expect(await shop.call('GET', `/customers/${id}`)).toMatchObject({
    notes: 'Prefere tamanho M',
    email: 'rosa@exemplo.com.br',
  });
});

test('a half-filled customer outlives the back button and the end of the session', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/clientes');
  await page.getByRole('button', { name: 'Novo cliente' }).click();
  const name = page.getByLabel('Nome');
  await name.fill('Rosa Lima');

  // Going back with unsaved input must raise the question instead of leaving.
  await page.goBack();
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await expect(question).toHaveCount(0);

  // Waits until the app has loaded the products for the sales page in the background. Otherwise that request would
  // notice the ended session before the click on "Salvar cliente" does.
  await expect.poll(() => shop.api.control.receivedBy('GET /products/pos').length).toBe(1);
  // Ends the sessions on the server only. The browser does not know of it until the click on
  // "Salvar cliente" is turned down.
  for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);
  const enter = page.getByRole('button', { name: 'Entrar', exact: true });
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await page.getByLabel('E-mail').fill('dona@loja.example');
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await enter.click();
  // The form comes back filled but not saved, which is why the button is pressed once more below.
  await expect(name).toHaveValue('Rosa Lima');
  await expect(page.getByText('O que você digitava está de volta.')).toBeVisible();
  await page.getByRole('button', { name: 'Salvar cliente' }).click();
  await expect(page.getByRole('heading', { name: 'Rosa Lima' })).toBeVisible();
});

test('a typed payment is not booked again if a colleague books it before its method is chosen', async ({
  page,
  secondDevice,
  shop,
}) => {
  await shop.signIn();
  const { id } = await shop.call<Customer>('POST', '/customers', { name: 'Rosa Lima' });
  const account = `/customers/${id}/account`;
  await shop.call('POST', account, { type: 'charge', amountCents: 50_00 });
  await shop.open(`/clientes/${id}?aba=conta`);
  await page.getByRole('button', { name: 'Receber pagamento' }).click();
  const sheet = page.getByRole('dialog');
  // Fills in the whole debt of R$ 50,00. The button keeps this amount even after the debt is gone.
  await sheet.getByRole('button', { name: /^Tudo/ }).click();

  const colleague = new Shop(secondDevice, shop.api);
  await colleague.signIn('vendas@loja.example');
  const payment = { type: 'payment', amountCents: 50_00, paymentMethod: 'cash' };
  await colleague.call('POST', account, payment);
  // The sheet must have learnt of the other payment before the method is chosen, as that order is
  // the case under test.
  await expect(sheet.getByText('Rosa Lima · sem dívida em aberto')).toBeVisible();
  await sheet.getByRole('radio', { name: 'Dinheiro' }).click();
  const receive = sheet.getByRole('button', { name: 'Confirmar recebimento de R$ 50,00' });
  await receive.click();
  await expect(page.getByText(/Algo mudou em “Rosa Lima”, e nada foi feito/)).toBeVisible();
  await expect(receive).toBeEnabled();
  // The charge of R$ 50,00 and one payment cancel out. A second payment would leave the balance R$
  // 50,00 away from zero.
  expect(await shop.call<Customer>('GET', `/customers/${id}`)).toMatchObject({ balanceCents: 0 });
});
