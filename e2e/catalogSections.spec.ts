import type { CatalogSettings } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a lunch break is typed into the week, and another device keeps its change', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/catalogo/dados-da-loja');
  await page.getByRole('button', { name: 'Intervalo' }).first().click();
  // Browsers report incomplete values while a time is being typed. So the test first enters 08:00 as the start of the
  // afternoon, which is earlier than the end of the morning.
  await page
    .getByLabel(/: fecha às$/)
    .first()
    .fill('12:00');
  const afternoon = page.getByLabel(/: abre às$/).nth(1);
  await afternoon.fill('08:00');
  await afternoon.fill('13:30');
  await page.getByRole('switch', { name: /^Aberto/, checked: false }).click();
  await page.getByRole('button', { name: /^Copiar .+ para os outros dias$/ }).click();
  await expectAccessible(page, 'store data of the catalogue');

  await shop.call('PATCH', '/catalog', { whatsapp: '11977776666' });
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();
  await expect(page.getByLabel('WhatsApp')).toHaveValue('(11) 97777-6666');

  const { whatsapp, businessHours } = await shop.call<CatalogSettings>('GET', '/catalog');
  expect(whatsapp).toBe('11977776666');
  expect(businessHours).toEqual(
    [0, 1, 2, 3, 4, 5, 6].flatMap((weekday) => [
      { weekday, open: '09:00', close: '12:00' },
      { weekday, open: '13:30', close: '18:00' },
    ]),
  );
});

test('a domain is looked up as soon as it is saved, until it leads to the catalogue', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/catalogo/dominio');
  const domain = page.getByRole('textbox', { name: 'Domínio', exact: true });
  await domain.fill('HTTPS://Loja.Flor.example/inicio');
  await page.keyboard.press('Enter');
  await expect(
    page.getByText('Ainda não encontramos o registro de loja.flor.example'),
  ).toBeVisible();
  await expect(domain).toHaveValue('loja.flor.example');
  await expectAccessible(page, 'domain that leads nowhere yet');

  shop.api.control.services.dns['loja.flor.example'] = {
    cname: ['dominios.catalogo.example'],
    a: [],
  };
  await page.getByRole('button', { name: 'Verificar' }).click();
  await expect(page.getByText('Domínio ativo')).toBeVisible();

  await page.getByRole('button', { name: 'Remover domínio' }).click();
  const question = page.getByRole('alertdialog', { name: 'Remover o domínio próprio?' });
  await question.getByRole('button', { name: 'Remover domínio' }).click();
  await expect(page.getByText('Como funciona')).toBeVisible();
  expect(await shop.call('GET', '/catalog')).toMatchObject({ customDomain: null });
});

test('everybody can use the other pages of the catalogue', async ({ page, shop }) => {
  await shop.signIn();
  for (const [address, card] of [
    ['/catalogo/exibicao', 'O que aparece no catálogo'],
    ['/catalogo/redes-sociais', 'Onde mais encontrar sua loja'],
    ['/catalogo/integracoes', 'Medição de visitas'],
    ['/catalogo/seo', 'Prévia no Google'],
    ['/catalogo/privacidade', 'Texto da política'],
    ['/configuracoes/integracoes', 'Como funciona'],
  ] as const) {
    await shop.open(address);
    await expect(page.getByRole('heading', { name: card })).toBeVisible();
    await expectAccessible(page, address);
  }
});
