/*
 * Follows the rights of team members from the invitation to the moment they end, mostly with two
 * people signed in at once. A second device gets a shop helper of its own on the same API, so
 * changes by the owner can be watched on a page that is never reloaded. The API also records
 * requests and mails, which the tests use to read what was sent and to open invitation links. The
 * last test walks the same screens on a phone for accessibility.
 */
import { expectAccessible, screens } from './accessibility.ts';
import { expect, Shop, test } from './shop.ts';

test('the owner invites someone, who gets the rights that were chosen', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/usuarios');
  await page.getByRole('button', { name: 'Convidar pessoa' }).click();
  const sheet = page.getByRole('dialog');
  // The spaces and capitals are deliberate: the invitation has to go to the trimmed address in
  // lower case.
  await sheet.getByLabel('E-mail').fill(' Rita@Loja.Example ');
  await sheet.getByRole('radio', { name: /^Gerente/ }).click();
  await sheet.getByRole('button', { name: 'Ver o que este papel pode fazer' }).click();
  // Changing a single right turns the manager role into the custom one, without choosing it.
  await sheet.getByRole('switch', { name: 'Exportar relatórios' }).click();
  await expect(sheet.getByRole('radio', { name: /^Personalizado/ })).toBeChecked();
  await sheet.getByLabel('Desconto máximo nas vendas').pressSequentially('12,5');
  await sheet.getByRole('button', { name: 'Enviar convite' }).click();
  await expect(sheet).toContainText('Enviamos o convite para rita@loja.example');
  const [sent] = shop.api.control.receivedBy('POST /team/invites');
  // The limit takes whole percentages, so "12,5" must be sent as 12.
  expect(sent?.body).toMatchObject({ role: 'custom', maxDiscountPercent: 12 });
  await sheet.getByRole('button', { name: 'Concluir' }).click();

  // Ends the owner's session in this browser, so that the link is opened by someone who isn't
  // signed in.
  await page.context().clearCookies();
  await page.goto(shop.api.control.mails.at(-1)?.link ?? '');
  await page.getByLabel('Seu nome').fill('Rita Alves');
  await page.getByLabel('Crie uma senha').fill('Abcdefg1');
  await page.getByRole('button', { name: 'Aceitar e entrar' }).click();
  await expect(page.getByRole('link', { name: 'Estoque', exact: true })).toBeVisible();
  // The custom rights began as those of a manager, so stock is open to the new member but the team
  // page isn't.
  await expect(page.getByRole('link', { name: 'Equipe' })).toHaveCount(0);
});

test('new rights, and the end of them, reach the open page of a member', async ({
  page,
  shop,
  secondDevice: bia,
}) => {
  // Same API, other browser page: both people are signed in at once and work on the same data.
  const hers = new Shop(bia, shop.api);
  await hers.signIn('vendas@loja.example');
  await hers.open('/vender');
  const team = bia.getByRole('link', { name: 'Equipe' });
  await expect(bia.getByRole('link', { name: 'Vender' })).toBeVisible();
  await expect(team).toHaveCount(0);

  await shop.signIn();
  await shop.open('/usuarios');
  await page.getByRole('link', { name: /Bia/ }).click();
  const right = page.getByRole('switch', { name: 'Gerenciar usuários' });
  await right.click();
  await page.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(page.getByText('Acesso de Bia atualizado!')).toBeVisible();
  // The link was absent above. The click waits until it appears on the open page, which shows that
  // the new right has arrived.
  await team.click();
  await bia.getByRole('link', { name: /Bia/ }).click();
  // The right to manage users doesn't extend to one's own access, so the switches there are
  // disabled.
  await expect(bia.getByText('Você não pode alterar o seu próprio acesso.')).toBeVisible();
  await expect(bia.getByRole('switch', { name: 'Alterar configurações' })).toBeDisabled();

  // Removing the member discards the unsaved changes without asking.
  await right.click();
  await page.getByRole('button', { name: 'Remover da equipe' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remover' }).click();
  await expect(page.getByText('Bia Nogueira foi removido(a) da equipe.')).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/usuarios`);
  // The other page must lose the link and tell why, again without a reload.
  await expect(team).toHaveCount(0);
  await expect(bia.getByText('Seu acesso a esta loja terminou.').first()).toBeVisible();
});

test('a new role warns when the permissions stay, and changes the figures of an open page', async ({
  page,
  shop,
  secondDevice: marcos,
}) => {
  const his = new Shop(marcos, shop.api);
  await his.signIn('gerente@loja.example');
  await his.open('/inicio');
  const today = marcos.getByRole('region', { name: 'Indicadores de hoje' });
  await expect(today).toBeVisible();
  // The figures must be above zero now, or the zero expected at the end would prove nothing.
  await expect(today).not.toContainText('R$ 0,00');

  await shop.signIn();
  await shop.open('/usuarios');
  await page.getByRole('link', { name: /Marcos/ }).click();
  const become = async (role: RegExp) => {
    await page.getByRole('radio', { name: role }).click();
    await page.getByRole('button', { name: 'Salvar alterações' }).click();
  };
  // Going from manager to custom keeps the rights as they were, and the page has to say so. Only
  // the next change, to seller, takes some away.
  await become(/^Personalizado/);
  await expect(page.getByText('Marcos continua com todas as permissões que tinha.')).toBeVisible();
  await become(/^Vendedor/);
  await expect(page.getByText('Acesso de Marcos atualizado!')).toBeVisible();
  // Sellers see only their own sales, and Marcos has none.
  await expect(today).toContainText('R$ 0,00');
});

test('a link that this visit has not seen is made anew, and the earlier one ends', async ({
  page,
  shop,
  context,
}) => {
  // Reading the clipboard back needs a permission, which a test can't grant by answering a prompt.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await shop.signIn();
  const email = 'rita@loja.example';
  // The invitation is made outside the page, so the page doesn't know its link and can only offer
  // to make a new one.
  const { inviteUrl } = await shop.call<{ inviteUrl: string }>('POST', '/team/invites', {
    email,
    role: 'seller',
  });
  await shop.open('/usuarios');
  const copy = async () => {
    await page.getByRole('button', { name: `Ações do convite para ${email}` }).click();
    await page.getByRole('menuitem', { name: 'Copiar link' }).click();
  };
  const copied = () => page.evaluate(() => navigator.clipboard.readText());

  await copy();
  await page.getByRole('button', { name: 'Gerar novo link' }).click();
  await expect(page.getByText('Link copiado!')).toBeVisible();
  const fresh = await copied();
  // The copied link must be the one mailed last, and differ from the first, which the new one
  // replaces.
  expect(fresh).toBe(shop.api.control.mails.at(-1)?.link);
  expect(fresh).not.toBe(inviteUrl);

  // If the response is slow, browsers refuse access to the clipboard, because the click was too long ago.
  await page.evaluate(async () => {
    // Empties the clipboard while writing still works. Otherwise the link copied above would still
    // be there and satisfy the last check.
    await navigator.clipboard.writeText('');
    // Turns off the older way of copying too, so that the page can't quietly fall back on it.
    document.execCommand = () => false;
    navigator.clipboard.writeText = (text) => {
      // Removes the replacement during its first call, so the browser's own method on the
      // prototype is used again. Just one copy fails.
      Reflect.deleteProperty(navigator.clipboard, 'writeText');
      return Promise.reject(new DOMException(text, 'NotAllowedError'));
    };
  });
  await copy();
  // When copying fails, the link is shown for a second press. It must be the same link, not yet
  // another new one.
  await expect(page.getByText(fresh)).toBeVisible();
  await page.getByRole('button', { name: 'Copiar', exact: true }).click();
  // Writing is asynchronous, so the clipboard is read repeatedly until it holds the link.
  await expect.poll(copied).toBe(fresh);
  await page.goto(inviteUrl);
  await expect(page.getByRole('heading', { name: 'Convite inválido' })).toBeVisible();
});

test('everyone can use the screens of the team', async ({ page, shop }) => {
  await page.setViewportSize(screens.phone);
  await shop.signIn();
  // Gives the team page a pending invitation, so that the list and its count of 1 are part of the
  // check.
  await shop.call('POST', '/team/invites', { email: 'rita@loja.example', role: 'seller' });
  await shop.open('/usuarios');
  await page.getByText('Convites pendentes (1)').waitFor();
  await expectAccessible(page, 'team');
  await page.getByRole('button', { name: 'Convidar pessoa' }).click();
  await page.getByRole('radio', { name: /^Personalizado/ }).click();
  await expectAccessible(page, 'invitation');
  await page.getByLabel('E-mail').fill('eva@loja.example');
  await page.getByRole('button', { name: 'Enviar convite' }).click();
  await page.getByRole('button', { name: 'Concluir' }).waitFor();
  await expectAccessible(page, 'invitation sent');
  await page.getByRole('button', { name: 'Concluir' }).click();
  await page.getByRole('link', { name: /Bia/ }).click();
  // Leaves a change unsaved, so that the member's page is checked while it can be saved.
  await page.getByRole('switch', { name: 'Gerenciar usuários' }).click();
  await expectAccessible(page, 'member');
});
