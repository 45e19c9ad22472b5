import type { Page } from '@playwright/test';
import { members } from '@torvi/local-api/accounts/members.ts';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { newTotpSecret, totpCode } from '@torvi/local-api/accounts/totp.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { encrypt } from '@torvi/local-api/database/secrets.ts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { beginNextSale, expect, type Shop, test } from './shop.ts';

const owner = 'dona@loja.example';

async function enter(page: Page, password = demoPassword(), email = owner) {
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Senha', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Entrar' }).click();
}

/** Returns the account menu, which exists only when the user is signed in. */
const account = (page: Page) => page.getByRole('button', { name: 'Conta de Helena Prado' });

const storeMenu = (page: Page, name: string) => page.getByRole('button', { name: `Loja: ${name}` });

async function leaveWithoutServer(page: Page, answer: string, warning = 'Até a conexão voltar') {
  await account(page).click();
  await page.getByRole('menuitem', { name: 'Sair' }).click();
  const question = page.getByRole('alertdialog', { name: 'Sair sem conexão?' });
  await expect(question).toContainText(warning);
  await question.getByRole('button', { name: answer }).click();
}

function ownerOf(shop: Shop) {
  const user = userWithEmail(shop.api.db, owner);
  if (!user) throw new Error('The demo shop has no owner');
  return user;
}

test('a wrong password is told on its field, the right one opens the wanted address', async ({
  page,
  shop,
}) => {
  await shop.open('/clientes?q=ana#topo');
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeDisabled();
  await enter(page, 'errada');
  await expect(page.getByRole('alert')).toHaveText('E-mail ou senha incorretos.');
  await expect(page.getByLabel('E-mail')).toHaveValue(owner);

  await enter(page);
  await expect(page).toHaveURL(`${shop.api.url}/clientes?q=ana#topo`);
  await expect(account(page)).toBeVisible();
});

for (const next of [
  '//evil.example',
  '/%5Cevil.example',
  '/%09/evil.example',
  '/.//evil.example',
]) {
  test(`an address that asks for ${next} leads home`, async ({ page, shop }) => {
    await shop.open(`/entrar?next=${next}&email=${owner}`);
    await expect(page.getByLabel('Senha', { exact: true })).toBeFocused();
    await enter(page);
    await expect(page).toHaveURL(`${shop.api.url}/inicio`);
  });
}

test('an account with two-step verification asks for a code', async ({ page, shop }) => {
  const { db } = shop.api;
  const secret = newTotpSecret();
  users.change(db, ownerOf(shop).id, { mfaSecret: encrypt(db, secret) });

  await shop.open('/entrar');
  await enter(page);
  const code = page.getByLabel('Código');
  await expect(code).toBeFocused();
  await code.fill(' 12345 ');
  await expect(page.getByRole('button', { name: 'Confirmar' })).toBeDisabled();
  await code.fill('000000');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('Código incorreto. Confira e tente de novo.');

  await page.getByRole('button', { name: 'Voltar' }).click();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await page.getByRole('button', { name: 'Entrar' }).click();
  await code.fill(totpCode(secret));
  await page.getByRole('button', { name: 'Confirmar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

test('a code that comes too late leads back to the password', async ({ page, shop }) => {
  users.change(shop.api.db, ownerOf(shop).id, { mfaSecret: newTotpSecret() });
  await shop.open('/entrar');
  await enter(page);
  await expect(page.getByLabel('Código')).toBeVisible();
  shop.api.db.exec('delete from links');
  await page.getByLabel('Código').fill('123456');
  await page.getByRole('button', { name: 'Confirmar' }).click();
  await expect(page.getByRole('alert')).toHaveText(
    'O prazo para digitar o código acabou. Entre de novo.',
  );
  await expect(page.getByLabel('E-mail')).toHaveValue(owner);
});

test('a session that ended elsewhere leads to the sign-in and back', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos');
  await expect(account(page)).toBeVisible();
  for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);

  await page.reload();
  await expect(page).toHaveURL(`${shop.api.url}/entrar?next=%2Fprodutos`);
  await enter(page);
  await expect(page).toHaveURL(`${shop.api.url}/produtos`);
});

test('with two stores and none open, the user chooses', async ({ page, shop }) => {
  users.change(shop.api.db, ownerOf(shop).id, { lastCompanyId: null });
  await shop.signIn();
  await shop.open('/inicio');
  await page.getByRole('button', { name: 'Compasso Praia' }).click();
  await expect(account(page)).toBeVisible();
});

test('someone without a store is told so, and can leave', async ({ page, shop }) => {
  const { id } = ownerOf(shop);
  for (const member of members.find(shop.api.db, { userId: id }))
    members.remove(shop.api.db, member.id);
  await shop.signIn();
  await shop.open('/inicio');
  await expect(page.getByText('Você não tem acesso a nenhuma loja')).toBeVisible();
  await page.getByRole('button', { name: 'Sair' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);
});

test('a server out of reach is told, and found again', async ({ page, shop }) => {
  await shop.signIn();
  shop.api.control.play({ on: 'GET /auth/me', kind: 'refuse' });
  await shop.open('/inicio');
  await expect(page.getByText('Não conseguimos falar com o Torvi')).toBeVisible();
  shop.api.control.stopFaults();
  await page.getByRole('button', { name: 'Tentar de novo' }).click();
  await expect(account(page)).toBeVisible();
});

test('after one visit the app starts without a connection', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/inicio');
  await shop.isKeptOnDevice();
  await shop.api.goAway();
  await shop.open('/produtos/novo');
  await expect(account(page)).toBeVisible();
});

test('who leaves without a connection stays out when it is back', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await shop.isKeptOnDevice();
  await shop.api.goAway();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await beginNextSale(page);
  await shop.open('/inicio');
  await leaveWithoutServer(page, 'Ficar', '1 venda ainda não foi enviada');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(account(page)).toBeVisible();
  await leaveWithoutServer(page, 'Sair mesmo assim');
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);

  await shop.api.comeBack();
  await shop.open('/inicio');
  await expect(page.getByRole('heading', { name: 'Entrar' })).toBeVisible();
  await expect.poll(() => sessions.all(shop.api.db)).toHaveLength(0);
});

test('a sign-out that is made up for late does not end the next session', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/inicio');
  shop.api.control.play({ on: 'POST /auth/logout', kind: 'refuse', status: 503, times: 1 });
  await leaveWithoutServer(page, 'Sair mesmo assim');
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);

  const letGo = shop.api.control.hold({ on: 'POST /auth/logout', times: 1 });
  await page.reload();
  await enter(page);
  // The sign-in must wait for the delayed sign-out. Otherwise it would finish within this time.
  await page.waitForTimeout(700);
  letGo();
  await expect(account(page)).toBeVisible();
  await page.reload();
  await expect(account(page)).toBeVisible();
});

test('"Sair" asks about unsaved work, once', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  const name = page.getByLabel('Nome do produto');
  await name.fill('Legging preta');
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  async function leave(answer: string) {
    await account(page).click();
    await page.getByRole('menuitem', { name: 'Sair' }).click();
    await question.getByRole('button', { name: answer }).click();
  }

  await leave('Continuar editando');
  await expect(question).toHaveCount(0);
  await expect(name).toHaveValue('Legging preta');
  await leave('Sair sem salvar');
  await expect(page).toHaveURL(`${shop.api.url}/entrar`);
  await expect(question).toHaveCount(0);
});

test('a sign-in in one tab leaves the work of the same person in the other', async ({
  page,
  shop,
  context,
}) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  const name = page.getByLabel('Nome do produto');
  await name.fill('Legging preta');
  // Waits until the app has loaded the products for the sales page in the background. Otherwise that request would
  // notice the ended session and sign out the tab.
  await expect.poll(() => shop.api.control.receivedBy('GET /products/pos').length).toBe(1);
  for (const { id } of sessions.all(shop.api.db)) sessions.remove(shop.api.db, id);

  const other = await context.newPage();
  await other.goto(`${shop.api.url}/produtos`);
  await enter(other);
  await expect(account(other)).toBeVisible();
  await page.bringToFront();
  await expect(name).toHaveValue('Legging preta');
  await page.getByLabel('Nome do produto').fill('Legging azul');
  await expect.poll(() => shop.api.control.receivedBy('GET /auth/me').length).toBeGreaterThan(2);
  await expect(name).toHaveValue('Legging azul');
});

test('a store switched in one tab is switched in the other', async ({ page, shop, context }) => {
  await shop.signIn();
  await shop.open('/inicio');
  const other = await context.newPage();
  await other.goto(`${shop.api.url}/pedidos`);
  await expect(storeMenu(other, 'Compasso Fitness')).toBeVisible();

  await storeMenu(page, 'Compasso Fitness').click();
  await page.getByRole('menuitem', { name: 'Compasso Praia' }).click();
  await expect(storeMenu(other, 'Compasso Praia')).toBeVisible();
});
