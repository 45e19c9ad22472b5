import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { createLink } from '@torvi/local-api/accounts/links.ts';
import { totpCode } from '@torvi/local-api/accounts/totp.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { decrypt } from '@torvi/local-api/database/secrets.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, type Shop, test } from './shop.ts';

const owner = 'dona@loja.example';
const password = 'torvi-demo';

/** Opens the security page from another page of the app, so that the back button stays within the app. */
async function openSecurity(shop: Shop, page: Page) {
  await shop.signIn();
  await shop.open('/ajuda');
  await page.getByRole('button', { name: /^Conta de/ }).click();
  await page.getByRole('menuitem', { name: 'Perfil e segurança' }).click();
  await expect(page).toHaveURL(/seguranca$/);
}

test('two-step verification is on only with its recovery codes in safe hands', async ({
  page,
  shop,
}) => {
  await openSecurity(shop, page);
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('Ativar').click();
  await button('Cancelar').click();
  await expect(button('Ativar')).toBeEnabled();
  await expect(page.getByText('Confirmação de senha cancelada.')).toHaveCount(0);

  await button('Ativar').click();
  await page.getByLabel('Senha', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
  await expect(page.getByAltText('QR Code para o app autenticador')).toBeVisible();
  const { db } = shop.api;
  const secret = decrypt(db, userWithEmail(db, owner)?.nextMfaSecret ?? '') ?? '';
  await expect(page.getByText(secret.match(/.{4}/g)?.join(' ') ?? 'no key')).toBeVisible();
  await expectAccessible(page, 'QR code');
  await button('Já escaneei, continuar').click();

  // The response with the recovery codes is lost, so the app has to request it again.
  const letGo = shop.api.control.hold({ on: 'POST /auth/mfa/enable', kind: 'lose', times: 1 });
  const code = totpCode(secret);
  // Typed at normal speed: the app ignores an Enter that follows another one within milliseconds.
  const typed = `${code.slice(0, 3)}-${code.slice(3)}`;
  await page.getByLabel('Código de 6 números').pressSequentially(typed, { delay: 70 });
  await page.keyboard.press('Enter');
  const question = page.getByRole('alertdialog', { name: 'Guardou os códigos?' });
  await page.keyboard.press('Escape');
  await question.getByRole('button', { name: 'Voltar' }).click();
  letGo();
  const codes = page.getByRole('list', { name: 'Códigos de recuperação' }).getByRole('listitem');
  await expect(codes).toHaveCount(10);
  await expectAccessible(page, 'recovery codes');
  await page.goBack();
  await question.getByRole('button', { name: 'Voltar' }).click();
  await expect(page).toHaveURL(/seguranca$/);
  const download = page.waitForEvent('download');
  await button('Baixar .txt').click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('codigos-recuperacao-torvi.txt');
  const kept = (await readFile(await file.path(), 'utf8')).split('\n');
  expect(kept.slice(0, 4)).toEqual([
    'Códigos de recuperação do Torvi',
    `Conta: ${owner}`,
    'Cada código funciona uma única vez.',
    '',
  ]);
  expect(kept.slice(4)).toEqual([...(await codes.allTextContents()), '']);

  await expect(button('Concluir')).toBeDisabled();
  await page.getByLabel('Guardei os códigos').check();
  await button('Concluir').click();
  await expect(codes).toHaveCount(0);
  await expect(page.getByText('Ativada', { exact: true })).toBeVisible();
  await expectAccessible(page, 'account');

  await button('Desativar').click();
  const sheet = page.getByRole('dialog', { name: 'Desativar verificação em duas etapas' });
  await sheet.getByLabel('Código do app ou de recuperação').fill(kept[4] ?? '');
  await sheet.getByLabel('Senha', { exact: true }).fill('adivinhada');
  await page.keyboard.press('Enter');
  await expect(sheet.getByRole('alert')).toHaveText('Senha incorreta.');
  await sheet.getByLabel('Senha', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
  await expect(page.getByText('Desativada. Recomendamos ativar')).toBeVisible();
});

test('two-step verification waits for the address to be confirmed, on whatever device', async ({
  page,
  shop,
}) => {
  const { db, control } = shop.api;
  users.change(db, userWithEmail(db, owner)?.id ?? '', { emailVerified: false });
  await openSecurity(shop, page);
  await expect(page.getByText('Confirme seu e-mail antes.')).toBeVisible();
  const activate = page.getByRole('button', { name: 'Ativar', exact: true });
  await expect(activate).toHaveCount(0);
  await page.getByRole('button', { name: 'Reenviar link' }).last().click();
  await expect(page.getByText(/^Enviamos o link de confirmação/)).toBeVisible();

  const token = new URL(control.mails.at(-1)?.link ?? '').searchParams.get('token');
  await shop.call('POST', '/auth/verify-email', { token });
  await expect(activate).toBeVisible();
});

test('a profile saves only what was changed here, a new password signs others out', async ({
  page,
  shop,
}) => {
  const user = userWithEmail(shop.api.db, owner);
  await shop.signIn();
  // Signs out this browser. The session of `signIn` stays open, as on another device.
  await page.context().clearCookies();
  await openSecurity(shop, page);
  const save = page.getByRole('button', { name: 'Salvar perfil' });
  const name = page.getByLabel('Nome');
  await expect(name).toHaveValue(user?.name ?? '');
  await expect(save).toHaveCount(0);
  // Another device changes the phone number while this page is open.
  users.change(shop.api.db, user?.id ?? '', { phone: '5511987654321' });
  await name.fill(' ');
  await expect(page.getByText('Informe seu nome')).toBeVisible();
  await expect(save).toBeDisabled();
  await name.fill(' Helena Dias ');
  await save.click();
  await expect(page.getByText('Perfil atualizado!')).toBeVisible();
  await expect(save).toHaveCount(0);
  await expect(page.getByLabel('Celular')).toHaveValue('(11) 98765-4321');
  expect(userWithEmail(shop.api.db, owner)).toMatchObject({
    name: 'Helena Dias',
    phone: '5511987654321',
  });

  const end = page.getByRole('button', { name: /^Encerrar (?!todas)/ });
  await expect(end).toHaveCount(1);
  await page.getByRole('button', { name: 'Trocar senha' }).click();
  await page.getByLabel('Senha atual').fill(password);
  await page.getByLabel('Nova senha', { exact: true }).fill('uma senha nova');
  await page.getByLabel('Repita a nova senha').fill('uma senha nova');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Senha alterada!')).toBeVisible();
  await expect(end).toHaveCount(0);
  await expect(page.getByText('Ativo agora')).toBeVisible();
});

test('the owner decides on support and on the end of the store', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/configuracoes/privacidade');
  const support = page.getByRole('switch', { name: 'Permitir que o suporte acesse minha loja' });
  await expect(support).not.toBeChecked();
  shop.api.control.play({ on: 'PATCH /company/support-access', kind: 'lose', times: 1 });
  await support.click();
  await expect(support).toBeChecked();
  await expect(support).toBeEnabled();

  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Baixar meus dados (JSON)' }).click();
  expect((await download).suggestedFilename()).toMatch(/^dados-da-loja-[\d-]{10}\.json$/);

  await page.getByRole('button', { name: 'Excluir loja' }).click();
  const sheet = page.getByRole('dialog', { name: /^Excluir Compasso/ });
  await sheet.getByLabel('Sua senha').fill('adivinhada');
  // Typed at normal speed: fast keys followed by Enter count as a barcode scan.
  await sheet.getByLabel('Digite EXCLUIR').pressSequentially('exclui', { delay: 80 });
  await expect(sheet.getByRole('button', { name: 'Excluir em 30 dias' })).toBeDisabled();
  await page.keyboard.type('r', { delay: 80 });
  await page.keyboard.press('Enter');
  await expect(sheet.getByRole('alert')).toHaveText('Senha incorreta.');
  await expectAccessible(page, 'deletion, refused');
  await sheet.getByLabel('Sua senha').fill(password);
  await page.keyboard.press('Enter');
  await expect(page.getByText(/^A loja será excluída em .* \(30 dias\)$/)).toBeVisible();
  await expect(page.getByText(/^Exclusão da loja agendada para/)).toBeVisible();
  await expectAccessible(page, 'privacy, deletion scheduled');

  await page.getByRole('button', { name: 'Cancelar exclusão' }).click();
  await page.getByRole('button', { name: 'Manter minha loja' }).click();
  await expect(page.getByText('Que bom que você ficou!')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Excluir loja' })).toBeEnabled();
});

test('support sees account and privacy, and can press nothing there', async ({ page, shop }) => {
  const user = userWithEmail(shop.api.db, owner);
  const companyId = user?.lastCompanyId ?? '';
  stores.change(shop.api.db, companyId, { allowSupportAccess: true });
  const access = { companyId, userId: user?.id ?? '', adminName: 'Nina' };
  await shop.open(`/suporte/entrar?token=${createLink(shop.api.db, 'support', access)}`);
  await expect(page).toHaveURL(/inicio$/);
  for (const address of ['/configuracoes/seguranca', '/configuracoes/privacidade']) {
    await shop.open(address);
    await expect(page.getByRole('note')).toContainText('Acesso do suporte');
    const controls = page.getByRole('main').locator('section').locator('button, input');
    await expect(controls.nth(2)).toBeVisible();
    // Waits, because the first controls may still be placeholders.
    await expect(async () => {
      for (const control of await controls.all())
        await expect(control).toBeDisabled({ timeout: 500 });
    }).toPass();
  }
});
