/*
 * Drives the settings page for online payments in a browser and reads the server's state back
 * through `shop.call`. The first test takes one account from connecting to disconnecting; its
 * steps build on each other, so their order matters. The second makes the local API lose single
 * answers and expects the page to show what the server really holds. The third signs in without
 * the needed permission and checks the requests the API has received.
 */
import type { Company, PaymentGatewayList } from '@torvi/contracts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

/**
 * The masked text expected after the dialog closes ends in the last four characters of this value,
 * so both must change together.
 */
const token = 'APP_USR-11112222-segredo-da-loja-7f3a';

test('the owner moves from the simulator to her own account', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/configuracoes/pagamentos-online');
  await page.getByRole('button', { name: 'Conectar conta real' }).click();
  const dialog = page.getByRole('dialog');
  const connect = dialog.getByRole('button', { name: 'Conectar e conferir' });
  // The field is still empty here, so the click must lead the user to it instead of connecting.
  await connect.click();
  const field = dialog.getByLabel('Access Token');
  await expect(field).toBeFocused();
  await expect(field).toHaveAttribute('autocomplete', 'new-password');
  await expectAccessible(page, 'connecting an account');

  // After canceling the password dialog, the typed token must still be there.
  await field.fill(` ${token} `);
  await connect.click();
  await page.getByRole('dialog', { name: 'Confirme sua senha' }).getByText('Cancelar').click();
  // The field keeps the blanks exactly as typed, and the next click connects with this value, so
  // blanks around a token must not make it fail.
  await expect(field).toHaveValue(` ${token} `);
  await expect(dialog.getByRole('alert')).toHaveCount(0);
  await connect.click();
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await page.getByRole('button', { name: 'Confirmar' }).click();
  await expect(dialog.getByText('Conta conferida')).toBeVisible();
  await dialog.getByLabel('Assinatura secreta do webhook').fill('segredo-do-webhook');
  await dialog.getByRole('button', { name: 'Salvar assinatura' }).click();
  await expect(dialog.getByText('Assinatura secreta salva: cada aviso')).toBeVisible();
  await dialog.getByRole('button', { name: 'Concluir' }).click();

  // The server has already assigned the payment methods to the new account, so there is nothing to save.
  await expect(page.getByText('••••7f3a')).toBeVisible();
  // `toHaveValue` compares the option's value, while `selectOption` further down picks the same
  // option by its visible label.
  await expect(page.getByLabel('Pix', { exact: true })).toHaveValue('mercadopago');
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  // Count 0 means that the button isn't rendered at all. Once something has changed it exists, but
  // can still be disabled.
  await expect(save).toHaveCount(0);

  const method = (name: string) => page.getByRole('button', { name, exact: true });
  await method('Cartão de crédito').click();
  await expect(page.getByText('Cartão de crédito desligado nesta conta.')).toBeVisible();
  await method('Boleto').click();
  await expect(page.getByText('Boleto desligado nesta conta.')).toBeVisible();
  // Pix is the last method still on, so this click is refused and the server keeps `['pix']`.
  await method('Pix').click();
  await expect(page.getByText('Deixe pelo menos uma forma ligada nesta conta.')).toBeVisible();
  const { gateways } = await shop.call<PaymentGatewayList>('GET', '/payments/gateways');
  expect(gateways).toMatchObject([{ methods: ['pix'], hasWebhookSecret: true }]);

  await page.getByLabel('Pix', { exact: true }).selectOption('Não oferecer');
  await page.getByLabel('Cartão de crédito', { exact: true }).selectOption('Não oferecer');
  await page.getByLabel('Boleto', { exact: true }).selectOption('Não oferecer');
  await expect(save).toBeDisabled();
  await expectAccessible(page, 'nobody receives anything');
  await page.getByLabel('Pix', { exact: true }).selectOption('Mercado Pago');
  // 5 % off R$ 200,00 leaves the R$ 190,00 of the example text.
  await page.getByLabel('Desconto no Pix').fill('5');
  await expect(page.getByText('no Pix sai por R$ 190,00')).toBeVisible();
  await save.click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();
  const { settings } = await shop.call<Company>('GET', '/company');
  expect(settings.payment.online).toMatchObject({ pixDiscountPercent: 5, cardProvider: null });
  // `findLast` picks the save, the latest PATCH. Its body may hold `online` alone, so that saving
  // here can't overwrite other settings.
  const saved = shop.api.control.received.findLast(({ method: verb }) => verb === 'PATCH');
  expect(Object.keys(saved?.body as object)).toEqual(['online']);

  await page.getByRole('button', { name: 'Mais ações de Mercado Pago' }).click();
  await page.getByRole('menuitem', { name: 'Desconectar' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Desconectar' }).click();
  await expect(page.getByText(/^Conta desconectada\./)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Conectar Mercado Pago' })).toBeVisible();
  await expect(page.getByLabel('Pix', { exact: true })).toHaveValue('');
  await expect(save).toHaveCount(0);
});

test('what the server did shows although its answer got lost', async ({ page, shop }) => {
  await shop.signIn();
  // `page.request` shares the cookies of the page, so the password confirmed here counts for the
  // browser too and no password dialog interrupts the connecting below.
  await page.request.post(`${shop.api.url}/api/auth/reauth`, {
    headers: { 'x-requested-with': 'fetch' },
    data: { password: demoPassword() },
  });
  const { control } = shop.api;
  // With `times: 1` only the next matching request loses its answer, so the page can ask again and
  // find out what happened.
  const lose = (on: string) => control.play({ on, kind: 'lose', status: 502, times: 1 });
  await shop.open('/configuracoes/pagamentos-online');
  await page.getByRole('button', { name: 'Conectar conta real' }).click();
  const dialog = page.getByRole('dialog');
  const connect = dialog.getByRole('button', { name: 'Conectar e conferir' });
  await dialog.getByLabel('Access Token').fill(token);
  lose('POST /payments/gateways');
  await connect.click();
  await expect(dialog.getByText('Conta conferida')).toBeVisible();
  await dialog.getByRole('button', { name: 'Concluir' }).click();

  const { gateways } = await shop.call<PaymentGatewayList>('GET', '/payments/gateways');
  const path = `/payments/gateways/${gateways[0]?.id}`;
  lose(`PATCH ${path}`);
  await page.getByRole('button', { name: 'Pausar' }).click();
  await expect(page.getByRole('button', { name: 'Reativar' })).toBeVisible();

  // Meanwhile, another user disconnects the account.
  await shop.call('DELETE', path);
  // The page still offers the deleted account. The click must explain the failure and also remove
  // the account from view.
  await page.getByRole('button', { name: 'Reativar' }).click();
  await expect(page.getByText('Conta de pagamento não encontrada.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Conectar Mercado Pago' })).toBeVisible();
});

test('who may not manage payments learns whom to ask', async ({ page, shop }) => {
  await shop.signIn('gerente@loja.example');
  await shop.open('/configuracoes/pagamentos-online');
  await expect(page.getByText('Só quem tem a permissão de gerenciar pagamentos')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Pagamento no site' })).toHaveCount(0);
  // Read only after the notice is visible, when the page has already decided what to load. Hiding
  // the section isn't enough: the accounts must not even be requested.
  const paths = shop.api.control.received.map(({ path }) => path);
  expect(paths).not.toContain('/payments/gateways');
});
