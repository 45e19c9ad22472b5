/*
 * Checks the help page, from its search and contact form to its links, scrolling and the offer to
 * install the app. Each test begins signed in and changes the page only through what a user or the
 * browser can do, such as typing, scrolling or firing an event. The last tests shrink the window
 * and check what stays in view.
 */
import { feedback } from '@torvi/local-api/feedback/endpoints.ts';
import { expect, test } from './shop.ts';

test.beforeEach(({ shop }) => shop.signIn());

test('who finds no answer writes to us, also after a failure', async ({ page, shop }) => {
  // The 600 characters in the address must not keep the page from opening or the message from
  // being sent.
  await shop.open(`/ajuda?de=${'x'.repeat(600)}`);
  const search = page.getByRole('searchbox', { name: 'Buscar nas perguntas frequentes' });
  await search.fill('SANGRÍA');
  await expect(page.getByText('1 resultado para “SANGRÍA”')).toBeVisible();
  await expect(page.getByText('Assim o fechamento bate.')).toBeVisible();
  await search.fill('nota de abacaxi');
  await page.getByRole('button', { name: 'Enviar sua dúvida' }).click();

  const message = page.getByRole('textbox', { name: 'Sua mensagem' });
  await expect(message).toBeInViewport();
  await page.getByRole('radio', { name: 'Dúvida' }).click();
  const send = page.getByRole('button', { name: 'Enviar mensagem' });
  // A message this short keeps the button disabled, even with spaces around it.
  await message.fill('  Como ');
  await expect(send).toBeDisabled();
  await message.fill('  Como emito nota?  ');

  // Without `times`, the failure lasts until `stopFaults`. The text must stay in the field as
  // typed, spaces included, so that it can be sent again.
  shop.api.control.play({ on: 'POST /feedback', kind: 'fail' });
  await send.click();
  await expect(page.getByText('Erro inesperado no servidor.')).toBeVisible();
  await expect(message).toHaveValue('  Como emito nota?  ');
  shop.api.control.stopFaults();
  await send.click();
  await expect(page.getByText('Mensagem enviada!')).toBeVisible();
  // The whole list is compared, so the failed attempt must have left no entry. The spaces at both
  // ends are gone from the stored message.
  expect(feedback.all(shop.api.db)).toMatchObject([
    { type: 'question', message: 'Como emito nota?' },
  ]);

  await page.getByRole('button', { name: 'Enviar outra' }).click();
  await expect(message).toHaveValue('');
});

test('the page begins at its top each time a link leads there', async ({ page, shop }) => {
  const isOpen = (name: string) =>
    expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
  await shop.open('/ajuda');
  await isOpen('Ajuda');
  await page.evaluate(() => scrollTo(0, 900));
  await page.getByRole('link', { name: 'Clientes' }).click();
  await isOpen('Clientes');
  await page.getByRole('link', { name: 'Ajuda' }).first().click();
  await isOpen('Ajuda');
  // The heading can be visible before the scroll position is reset, so the position is polled.
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(0);
});

test('an address leads to its section, as often as its link is followed', async ({
  page,
  shop,
}) => {
  await shop.open('/ajuda#atalhos');
  const title = page.getByRole('heading', { name: 'Atalhos de teclado do PDV' });
  await expect(title).toBeInViewport();
  // The address still ends in "#atalhos" after scrolling away. Following the link must lead to the
  // section again, even if the address doesn't change.
  await page.evaluate(() => scrollTo(0, 0));
  await expect(title).not.toBeInViewport();
  await page.getByRole('link', { name: 'Atalhos do PDV' }).click();
  await expect(title).toBeInViewport();
});

test('the app can be installed although the browser made its offer on another screen', async ({
  page,
  shop,
}) => {
  await shop.open('/inicio');
  const help = page.getByRole('link', { name: 'Ajuda' });
  await expect(help).toBeVisible();
  // Imitates the browser's offer to install, with a prompt that does nothing and a choice that is
  // already accepted. It is fired on the home screen, before the help page is opened, so the app
  // has to keep it until then.
  await page.evaluate(() => {
    const choice = { prompt: async () => {}, userChoice: Promise.resolve({ outcome: 'accepted' }) };
    dispatchEvent(Object.assign(new Event('beforeinstallprompt'), choice));
  });
  await help.click();
  const install = page.getByRole('button', { name: 'Instalar agora' });
  await install.click();
  await expect(page.getByText('App instalado!')).toBeVisible();
  await expect(install).toHaveCount(0);
});

test('a small window shows where one is, and a low one leaves the height to the page', async ({
  page,
  shop,
}) => {
  await shop.open('/ajuda');
  const menu = page.getByRole('navigation', { name: 'Menu principal' });
  // The ratio of 1 asks for the whole link to be visible, not just its edge.
  await expect(menu.getByRole('link', { name: 'Ajuda' })).toBeInViewport({ ratio: 1 });

  // At a height of 300 pixels, the title and the save button don't fit together. Once the button
  // is scrolled into view the title must be gone, so it doesn't stay fixed at the top and take up
  // room.
  await page.setViewportSize({ width: 640, height: 300 });
  await shop.open('/clientes/novo');
  const save = page.getByRole('button', { name: 'Salvar cliente' });
  const title = page.getByRole('heading', { level: 1 });
  await expect(title).toBeInViewport();
  await expect(save).not.toBeInViewport();
  await save.scrollIntoViewIfNeeded();
  await expect(title).not.toBeInViewport();
});

test.describe('held sideways', () => {
  // These settings apply to this group only, since a viewport, touch and mobile mode belong to the
  // browser context and are set before a test begins.
  test.use({ viewport: { width: 844, height: 390 }, isMobile: true, hasTouch: true });

  test('a phone leaves its height to the page too', async ({ page, shop }) => {
    await shop.open('/clientes');
    // The first check shows that the list is rendered and in view, so the links below are looked
    // for on a finished page.
    await expect(page.getByRole('link', { name: 'Ana Beatriz Lopes' })).toBeInViewport();
    for (const name of ['Novo cliente', 'Vender']) {
      await expect(page.getByRole('link', { name, exact: true })).not.toBeInViewport();
    }
  });
});
