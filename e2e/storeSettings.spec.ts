/*
 * Checks that settings saved on one page reach other open pages, the server and the printed
 * receipt. The first test keeps a seller's counter open in a separate browser session while the
 * owner edits the rules, and the second changes the store through the API while its form holds
 * unsaved input. The receipt test replaces printing with a probe that reports through the page's
 * title. Both settings forms and the receipt settings also pass an accessibility check along the
 * way.
 */
import type { Company } from '@torvi/contracts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('the rules for selling hold at the open counter at once', async ({ page, shop, browser }) => {
  // A page opened from the browser has its own context and cookies, so the seller and the owner
  // can be signed in side by side.
  const counter = await browser.newPage({ baseURL: shop.api.url });
  await counter.request.post('/api/auth/login', {
    headers: { 'x-requested-with': 'fetch' },
    data: { email: 'vendas@loja.example', password: demoPassword() },
  });
  await counter.goto('/vender');
  // Puts an item into the sale now, since the payment steps at the end need something to charge.
  await counter
    .getByRole('button', { name: /Boné aba curva/ })
    .first()
    .click();
  await expect(counter.getByRole('radio', { name: 'Ver em grade' })).toBeChecked();

  await shop.signIn();
  await shop.open('/configuracoes/vendas');
  const limit = page.getByLabel('Desconto máximo por venda');
  await limit.fill('');
  // The field takes whole percentages: the counter later names a limit of 7%, so "7,5" must become
  // neither 8 nor 75.
  await limit.pressSequentially('7,5');
  await page.getByRole('switch', { name: 'Cobrar taxa adicional' }).click();
  await page.getByLabel('Percentual').fill('10');
  // A name of nothing but a space counts as missing and blocks saving.
  await page.getByLabel('Nome da taxa').fill(' ');
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await expect(page.getByRole('alert')).toHaveText('Dê um nome para a taxa.');
  await expect(save).toBeDisabled();
  await expectAccessible(page, 'sales settings');
  await page.getByLabel('Nome da taxa').fill('Embalagem');
  await page.getByRole('switch', { name: 'Exigir cliente na venda' }).click();
  await page.getByRole('radio', { name: 'Lista' }).click();
  await save.click();

  // The counter isn't reloaded after the save, so the change from grid to list has to arrive at
  // the open page.
  await expect(counter.getByRole('radio', { name: 'Ver em lista' })).toBeChecked();
  await expect(counter.getByText('Taxa adicional')).toBeVisible();
  await counter.keyboard.press('F6');
  await expect(counter.getByText('Seu limite de desconto é 7% da venda.')).toBeVisible();
  await counter.keyboard.press('Escape');
  await counter.getByRole('button', { name: /^Cobrar/ }).click();
  await counter.getByRole('radio', { name: 'Pix' }).click();
  await counter.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(counter.getByText('Escolha a cliente para concluir a venda.')).toBeVisible();
  await counter.close();
});

test('two people change the data of the store, and neither loses anything', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/configuracoes/loja');
  await expect(page.getByLabel('Complemento')).toBeVisible();
  await expectAccessible(page, 'store data');
  await page.getByLabel('Complemento').fill('Loja 14');
  // Another person's change comes in while the address field above is still unsaved. The form must
  // show the new number and keep the typed text.
  await shop.call('PATCH', '/company', { whatsapp: '11977776666' });
  await expect(page.getByLabel('WhatsApp da loja')).toHaveValue('(11) 97777-6666');
  await page.getByLabel('E-mail da loja').fill('Oi@Loja.example');
  await page.getByRole('button', { name: 'Salvar alterações' }).click();
  await expect(page.getByText('Dados da loja salvos!')).toBeVisible();
  // All three edits must be on the server: the one typed before the other change, the other change
  // itself, and the e-mail, stored in lower case.
  expect(await shop.call<Company>('GET', '/company')).toMatchObject({
    complement: 'Loja 14',
    whatsapp: '11977776666',
    email: 'oi@loja.example',
  });
});

test('the test receipt is printed as it is shown, logo and all', async ({ page, shop }) => {
  // Replaces the print dialog: writes what would be printed into the page's title.
  await page.addInitScript(() => {
    // Init scripts run in frames too. The receipt is printed from an iframe, so the document here
    // is the frame's, and the result goes to the title of its parent.
    window.print = () => {
      const receipt = document.querySelector('article');
      const logo = document.querySelector('img');
      const { fontSize, fontFamily } = getComputedStyle(receipt ?? document.body);
      const seen = [
        fontSize,
        fontFamily.split(',')[0],
        Boolean(logo?.naturalWidth),
        receipt?.textContent,
      ];
      window.parent.document.title = seen.join(' · ');
    };
  });
  await shop.signIn();
  await shop.open('/configuracoes/loja');
  // A piece of the page itself serves as the logo, which gives a real PNG without a file in the
  // repository.
  const logo = await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 200 } });
  const file = { name: 'logo.png', mimeType: 'image/png', buffer: logo };
  await page.getByLabel('Arquivo da logo').setInputFiles(file);
  await expect(page.getByText('Logo atualizada!')).toBeVisible();

  await shop.open('/configuracoes/recibo');
  await page.getByRole('radio', { name: '58 mm' }).click();
  await page.getByLabel('Cabeçalho').fill('Aberto aos sábados');
  await page.getByRole('switch', { name: 'CNPJ/CPF e razão social' }).click();
  await expect(page.getByRole('article')).not.toContainText('Compasso Comércio');
  await expectAccessible(page, 'receipt settings');
  // Must come before printing, so that the timer that removes the iframe is set on the fake clock
  // and a minute can be skipped.
  await page.clock.install();
  await page.getByRole('button', { name: 'Imprimir recibo de teste' }).click();
  // Follows the order of the probe's values: font size, font, logo, text. The s flag lets the dots
  // match across line breaks.
  await expect(page).toHaveTitle(
    /^10\.5px · "Geist Variable" · true · .*Aberto aos sábados.*Recibo de venda/s,
  );
  // The content must stay for a minute, since print dialogs may still need it.
  await page.clock.fastForward(60_000);
  await expect(page.locator('iframe')).toHaveCount(0);
});
