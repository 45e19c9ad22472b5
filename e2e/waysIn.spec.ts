import type { Page } from '@playwright/test';
import { createLink } from '@torvi/local-api/accounts/links.ts';
import { newTotpSecret } from '@torvi/local-api/accounts/totp.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expect, type Shop, test } from './shop.ts';

const owner = 'dona@loja.example';
const seller = 'vendas@loja.example';

function userOf(shop: Shop, email: string) {
  const user = userWithEmail(shop.api.db, email);
  if (!user) throw new Error(`Nobody has the address ${email}`);
  return user;
}

/** Returns the path of the link in the last e-mail. */
function mailedLink(shop: Shop): string {
  const link = shop.api.control.mails.at(-1)?.link;
  if (!link) throw new Error('No e-mail with a link was sent');
  return link.replace(shop.api.url, '');
}

function inviteTo(shop: Shop, email: string, storeName = 'Compasso Praia'): string {
  const store = stores.all(shop.api.db).find(({ name }) => name === storeName);
  if (!store) throw new Error(`There is no store ${storeName}`);
  const token = createLink(shop.api.db, 'invite', {
    companyId: store.id,
    inviterId: userOf(shop, owner).id,
    email,
    role: 'seller',
    maxDiscountPercent: null,
  });
  return `/convite/${token}`;
}

async function fillStore(page: Page, name: string) {
  await page.getByLabel('Nome da loja').fill(name);
  await page.getByLabel('O que você vende?').selectOption('Moda fitness');
  await page.getByRole('button', { name: 'Continuar' }).click();
}

async function fillOwner(page: Page, email: string) {
  await page.getByLabel('Seu nome').fill('Ana Lima');
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Crie uma senha').fill('Abcdefg1');
  await page.getByRole('checkbox').check();
}

const create = (page: Page) => page.getByRole('button', { name: 'Criar minha loja' }).click();

test('a new owner creates a store and confirms the e-mail', async ({ page, shop }) => {
  await shop.open('/entrar');
  await page.getByRole('link', { name: 'Criar conta grátis' }).click();
  await fillStore(page, ' A ');
  await expect(page.getByRole('alert')).toHaveText('Informe o nome da loja');
  await fillStore(page, 'Aê');

  // The errors of the empty form are visible while it is filled in.
  await create(page);
  await fillOwner(page, ' Ana@Loja.Example ');
  await page.getByRole('checkbox').uncheck();
  await create(page);
  await expect(page.getByRole('alert')).toHaveText('É preciso aceitar os termos de uso');
  expect(shop.api.control.receivedBy('POST /auth/signup')).toHaveLength(0);

  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Continuar' }).click();
  await expect(page.getByLabel('Seu nome')).toHaveValue('Ana Lima');
  await page.getByRole('checkbox').check();
  await create(page);
  await expect(page).toHaveURL(`${shop.api.url}/inicio?bem-vindo=1`);
  const [signup] = shop.api.control.receivedBy('POST /auth/signup');
  expect(signup?.body).toMatchObject({
    storeName: 'Aê',
    segment: 'moda_fitness',
    email: 'ana@loja.example',
    phone: null,
  });

  await shop.open(mailedLink(shop));
  await expect(page.getByText('E-mail confirmado!')).toBeVisible();
  expect(shop.api.control.receivedBy('POST /auth/verify-email')).toHaveLength(1);
  await page.getByRole('link', { name: 'Ir para a loja' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

test('a refused sign-up tells what is wrong where it can be mended', async ({ page, shop }) => {
  await shop.open('/cadastro');
  await fillStore(page, 'Loja '.repeat(20));
  await fillOwner(page, owner);
  await create(page);
  await expect(page.getByRole('heading', { name: 'Crie sua loja grátis' })).toBeVisible();
  await expect(page.getByRole('alert')).toHaveText('Use no máximo 80 caracteres');

  await fillStore(page, 'Loja da Ana');
  await create(page);
  await expect(page.getByRole('alert')).toHaveText('Já existe uma conta com este e-mail.');
  await expect(page.getByLabel('E-mail')).toBeFocused();

  shop.api.control.play({ on: 'POST /auth/signup', kind: 'fail' });
  await page.getByLabel('E-mail').fill('ana@loja.example');
  await create(page);
  await expect(page.getByRole('alert')).toContainText('Erro inesperado no servidor.');

  // The response to the first request is lost. The repeated request must not fail because the account exists already.
  shop.api.control.stopFaults();
  shop.api.control.play({ on: 'POST /auth/signup', kind: 'lose', times: 1 });
  await create(page);
  await expect(page).toHaveURL(/\/inicio/);
});

test('a forgotten password is replaced, which ends every session', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open(`/recuperar-senha?email=${owner}`);
  await page.getByRole('button', { name: 'Enviar link' }).click();
  await expect(page.getByText(`Se ${owner} estiver cadastrado`)).toBeVisible();

  await shop.open(mailedLink(shop));
  const save = page.getByRole('button', { name: 'Salvar nova senha' });
  await page.getByLabel('Nova senha', { exact: true }).fill('abcdefg');
  await expect(save).toBeDisabled();
  await page.getByLabel('Nova senha', { exact: true }).fill('nova-senha');
  await page.getByLabel('Repita a nova senha').fill('nova senha');
  await save.click();
  await expect(page.getByRole('alert')).toHaveText('As senhas não conferem.');
  await page.getByLabel('Repita a nova senha').fill('nova-senha');
  await save.click();

  await expect(page).toHaveURL(`${shop.api.url}/entrar`);
  await expect(page.getByText('Senha alterada!')).toBeVisible();
  expect(shop.api.control.receivedBy('POST /auth/reset-password')).toHaveLength(1);
  await page.getByLabel('E-mail').fill(owner);
  await page.getByLabel('Senha', { exact: true }).fill('nova-senha');
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

test('links that no longer work say so and lead on', async ({ page, shop }) => {
  await shop.open('/redefinir-senha');
  await expect(
    page.getByText('Link inválido. Peça um novo em "Esqueci minha senha".'),
  ).toBeVisible();

  await shop.signIn();
  await shop.open('/suporte/entrar?token=usado-ontem');
  await expect(page.getByRole('alert')).toContainText('Este link expirou');
  await shop.open('/convite/usado-ontem');
  await expect(page.getByRole('heading', { name: 'Convite inválido' })).toBeVisible();
  await shop.open('/verificar-email?token=usado-ontem');
  await expect(page.getByRole('alert')).toContainText('Este link expirou');
  await page.getByRole('link', { name: 'Continuar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

test('someone new joins a team', async ({ page, shop }) => {
  const link = inviteTo(shop, 'novo@loja.example');
  await shop.open(link);
  await expect(
    page.getByText('Helena Prado convidou você como Vendedor. Convite para novo@loja.example.'),
  ).toBeVisible();
  await page.getByLabel('Seu nome').fill('Ana Lima');
  await page.getByLabel('Crie uma senha').fill('Abcdefg1');
  await page.getByRole('button', { name: 'Aceitar e entrar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
  await expect(page.getByText('Bem-vindo(a) à equipe!')).toBeVisible();
  // The invitation doesn't confirm the e-mail address, since the link may have been sent in another way.
  await expect(page.getByText('Confirme seu e-mail (novo@loja.example)')).toBeVisible();
  expect(shop.api.control.mails).toMatchObject([
    { to: 'novo@loja.example', subject: 'Confirme seu e-mail' },
  ]);
  // Signing in clears the cache. The app must not request the invitation again, since it has been used.
  expect(
    shop.api.control.receivedBy(`GET /auth${link.replace('convite', 'invites')}`),
  ).toHaveLength(1);
});

test('an invitation is for one account only', async ({ page, shop }) => {
  await shop.signIn(owner);
  const link = inviteTo(shop, seller);
  await shop.open(link);
  await expect(page.getByText(`Você está conectado como ${owner}.`)).toBeVisible();
  await expect(page.getByRole('button', { name: /Aceitar/ })).toHaveCount(0);

  await shop.signIn(seller);
  await shop.open(link);
  await page.getByRole('button', { name: 'Aceitar convite' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});

test('whoever has two-step verification joins, then signs in', async ({ page, shop }) => {
  users.change(shop.api.db, userOf(shop, seller).id, { mfaSecret: newTotpSecret() });
  await shop.open(inviteTo(shop, seller));
  await page.getByLabel('Sua senha').fill('errada');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toBeVisible();
  await page.getByLabel('Sua senha').fill('torvi-demo');
  await page.keyboard.press('Enter');

  await expect(page.getByText('Convite aceito!')).toBeVisible();
  await expect(page.getByText('Bem-vindo(a)')).toHaveCount(0);
  await expect(page).toHaveURL(/\/entrar\?email=/);
  await expect(page.getByLabel('E-mail')).toHaveValue(seller);
});

test('support opens a store that allows it', async ({ page, shop }) => {
  const [store] = stores.all(shop.api.db);
  if (!store) throw new Error('The demo shop has no store');
  stores.change(shop.api.db, store.id, { allowSupportAccess: true });
  const access = { companyId: store.id, userId: userOf(shop, owner).id, adminName: 'Suporte' };
  await shop.open(`/suporte/entrar?token=${createLink(shop.api.db, 'support', access)}`);
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
});
