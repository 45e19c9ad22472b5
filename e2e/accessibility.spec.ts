import type { Page } from '@playwright/test';
import { createLink } from '@torvi/local-api/accounts/links.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, type Shop, test } from './shop.ts';

test.use({ serviceWorkers: 'block' });

const owner = 'dona@loja.example';

function linksOf({ api: { db } }: Shop) {
  const userId = userWithEmail(db, owner)?.id ?? '';
  const companyId = stores.all(db)[0]?.id ?? '';
  return {
    reset: createLink(db, 'reset-password', { userId }),
    verify: createLink(db, 'verify-email', { userId }),
    invite: createLink(db, 'invite', {
      companyId,
      inviterId: userId,
      email: 'nova@loja.example',
      role: 'seller',
      maxDiscountPercent: null,
    }),
  };
}

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();

for (const [screen, viewport] of Object.entries(screens)) {
  test.describe(`on a ${screen}`, () => {
    test.use({ viewport });

    test('every way in can be used by everyone', async ({ page, shop }) => {
      await shop.open('/entrar');
      await page.getByLabel('E-mail').fill(owner);
      await page.getByLabel('Senha', { exact: true }).fill('errada');
      await press(page, 'Entrar');
      await page.getByRole('alert').waitFor();
      await expectAccessible(page, 'sign-in, refused');

      await shop.open('/cadastro');
      await press(page, 'Continuar');
      await page.getByRole('alert').first().waitFor();
      await expectAccessible(page, 'sign-up, the store');
      await page.getByLabel('Nome da loja').fill('Loja da Ana');
      await page.getByLabel('O que você vende?').selectOption('Moda fitness');
      await press(page, 'Continuar');
      await page.getByLabel('Crie uma senha').fill('Abcdefg1');
      await expectAccessible(page, 'sign-up, the owner');

      await shop.open(`/recuperar-senha?email=${owner}`);
      await press(page, 'Enviar link');
      await page.getByText(`Se ${owner} estiver cadastrado`).waitFor();
      await expectAccessible(page, 'recovery, link sent');

      const links = linksOf(shop);
      const pages = {
        [`/redefinir-senha?token=${links.reset}`]: 'Crie uma nova senha',
        [`/verificar-email?token=${links.verify}`]: 'E-mail confirmado!',
        [`/convite/${links.invite}`]: 'Aceitar e entrar',
        '/suporte/entrar?token=usado-ontem': 'Este link expirou',
        '/termos': 'Em resumo',
      };
      for (const [path, text] of Object.entries(pages)) {
        await shop.open(path);
        await page.getByText(text).first().waitFor();
        await expectAccessible(page, path);
      }
    });
  });
}

test('the frame of narrow layouts can be used by everyone', async ({ page, shop }) => {
  await page.setViewportSize(screens.phone);
  await shop.signIn();
  await shop.open('/notificacoes');
  await page
    .getByRole('button', { name: /Não lida$/ })
    .first()
    .waitFor();
  await expectAccessible(page, 'notifications');
  await press(page, 'Mais');
  await expect(page.getByRole('radio', { name: 'Automático' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Trocar de loja' })).toBeInViewport({ ratio: 1 });
  await press(page, 'Trocar de loja');
  await expectAccessible(page, 'menu sheet');
  await press(page, 'Buscar telas, produtos, clientes');
  await page.getByRole('combobox').fill('legging');
  await page.getByRole('group', { name: 'Produtos' }).waitFor();
  await expectAccessible(page, 'palette');
  await page.keyboard.press('Escape');
  await shop.open('/ajuda');
  await page.getByRole('heading', { name: 'Perguntas frequentes' }).waitFor();
  await expectAccessible(page, 'help');
});

test('the frame of the desktop layout can be used by everyone', async ({ page, shop }) => {
  users.change(shop.api.db, userWithEmail(shop.api.db, owner)?.id ?? '', { emailVerified: false });
  await shop.signIn();
  await shop.open('/ajuda');
  await page.getByRole('heading', { name: 'Perguntas frequentes' }).waitFor();
  await expectAccessible(page, 'help, with a banner');

  await press(page, /^Notificações/);
  await page
    .getByRole('button', { name: /Não lida$/ })
    .first()
    .waitFor();
  await expectAccessible(page, 'latest notifications');
  await page.keyboard.press('Escape');

  await press(page, /^Loja: /);
  await page.getByRole('menu').waitFor();
  await expectAccessible(page, 'store menu');
  await page.keyboard.press('Escape');
  await press(page, /^Conta de /);
  await page.getByRole('menuitem', { name: 'Trocar de loja' }).click();
  await page.getByRole('dialog').waitFor();
  await expectAccessible(page, 'choice of stores');
  await page.keyboard.press('Escape');

  await press(page, 'Recolher menu');
  await page.keyboard.press('ControlOrMeta+k');
  await page.getByRole('combobox').fill('legging');
  await page.getByRole('group', { name: 'Produtos' }).waitFor();
  await expectAccessible(page, 'palette');
  await page.keyboard.press('Escape');
  await expectAccessible(page, 'narrow sidebar');
});
