/*
 * Creates a percentage coupon for a single product on a phone, then uses it on the sales page at
 * desktop size. The preview in the form and the sale at the counter must show the same discount.
 * On the way it opens a coupon that the shop already had and runs accessibility checks on several
 * screens.
 */
import type { Coupon } from '@torvi/contracts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

/** Product for R$ 139,90. */
const bag = 'Bolsa de academia preta';

test('a coupon made on the phone takes off at the counter what it promised', async ({
  page,
  shop,
}) => {
  await page.setViewportSize(screens.phone);
  await shop.signIn();
  // At R$ 200,00, the 15% of the coupon come to R$ 30,00, the amount expected in the preview and
  // in the sale.
  await shop.call('POST', '/products', { name: 'Bolsa grande', priceCents: 200_00 });

  await shop.open('/cupons/novo');
  await page.getByRole('button', { name: 'COMPASSO10' }).click();
  await page.getByLabel('Percentual de desconto').fill('15');
  await page.getByRole('radio', { name: 'Específicos' }).click();
  await page.getByRole('button', { name: 'Escolher produtos' }).click();
  await page.getByPlaceholder('Buscar por nome ou código').fill('bolsa grande');
  // Waits for the search result. The old list is dimmed until then.
  await expect(page.getByRole('dialog').getByRole('checkbox')).toHaveCount(1);
  await page.getByRole('checkbox', { name: /^Bolsa grande/ }).check();
  await expectAccessible(page, 'its products');
  await page.getByRole('button', { name: 'Concluir (1)' }).click();
  await page.getByRole('switch', { name: 'Divulgar no catálogo' }).check();

  const ticket = page.getByRole('region', { name: 'Como o cliente vê' });
  await expect(ticket).toContainText('Use o cupom COMPASSO10 e ganhe 15% OFF');
  await expect(ticket).toContainText('− R$ 30,00');
  await expectAccessible(page, 'a new coupon');
  await page.getByRole('button', { name: 'Criar cupom' }).click();
  await expect(page.getByText('Cupom COMPASSO10 criado!')).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/cupons`);
  await expect(page.getByRole('switch', { name: 'Desativar cupom COMPASSO10' })).toBeChecked();
  await expectAccessible(page, 'the list with the new coupon');

  await page.setViewportSize(screens.desktop);
  const coupons = await shop.call<Coupon[]>('GET', '/coupons');
  // The id differs from the code, so it is looked up in the list of the API.
  await shop.open(`/cupons/${coupons.find(({ code }) => code === 'LEGGING15')?.id}`);
  await expect(page.getByRole('checkbox', { name: /^Leggings/ })).toBeChecked();
  await expectAccessible(page, 'a coupon for leggings');

  await shop.open('/vender');
  const search = page.getByRole('searchbox', { name: 'Buscar produto' });
  // The bag is not among the products of the coupon. If it counted too, 15% of R$ 339,90 would
  // take off about R$ 50,99 instead of R$ 30,00.
  for (const name of ['bolsa grande', bag]) {
    await search.fill(name);
    await page.keyboard.press('Enter');
  }
  await page.getByRole('button', { name: 'Cupom', exact: true }).click();
  // Typed in small letters to show that the case of the code does not matter.
  await page.getByLabel('Código do cupom').fill('compasso10');
  await page.getByRole('button', { name: 'Aplicar cupom' }).click();
  await expect(page.getByLabel('Venda atual')).toContainText('− R$ 30,00');
});
