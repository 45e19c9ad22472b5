/*
 * Checks the product matrix in the browser, by keyboard and pointer, and what it hides from those
 * who may not see costs. Expected names and counts come from the server's own answer through
 * `shop.call`, so they follow the shop's data. The accessibility checks run at points where the
 * page has changed its content.
 */
import type { ProductMatrix, TeamMember } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

const seller = 'vendas@loja.example';

test('the matrix tells of a product by pointer and by keyboard, and of one class alone', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { items, counts } = await shop.call<ProductMatrix>('GET', '/intelligence/matrix');
  // The slider is expected to start at the first item, so Enter must open this product.
  const best = items[0]?.name ?? '';
  await shop.open('/inteligencia?aba=matriz');

  const chart = page.getByRole('figure').filter({ has: page.getByRole('img') });
  const slider = chart.getByRole('slider');
  const close = chart.getByRole('button', { name: 'Fechar' });
  await slider.focus();
  await slider.press('Enter');
  await expect(chart.getByRole('link', { name: 'Abrir produto' })).toBeVisible();
  await expect(chart).toContainText(best);
  await expectAccessible(page, 'matrix, a product');
  await slider.press('ArrowLeft');
  await expect(slider).not.toHaveAttribute('aria-valuetext', new RegExp(best));
  // Closing by keyboard must give the focus back to the slider, or it would be lost along with the
  // removed button.
  await close.focus();
  await close.press('Escape');
  await expect(close).toHaveCount(0);
  await expect(slider).toBeFocused();

  await chart.locator('circle').first().click();
  await close.click();
  await expect(close).toHaveCount(0);

  const classes = page.getByRole('region', { name: 'Produtos por classe' });
  await page.getByRole('button', { name: /^Joias escondidas/ }).click();
  await expect(classes.getByRole('link')).toHaveCount(counts.joia_escondida);
  await page.getByRole('button', { name: /^Aguardando dados/ }).click();
  // Products that wait for data have a list of their own, which replaces the one by class.
  await expect(classes).toHaveCount(0);
  await expect(
    page.getByRole('region', { name: /^Aguardando dados/ }).getByRole('listitem'),
  ).toHaveCount(counts.waiting);
  await expectAccessible(page, 'matrix, products that wait');
});

test('whoever may not see costs sees the classes without their margins', async ({ page, shop }) => {
  await shop.signIn();
  const members = await shop.call<TeamMember[]>('GET', '/team/members');
  const member = members.find(({ email }) => email === seller);
  // Has to happen before the seller signs in, while the first account is still the one making
  // requests. The list leaves just the right to view this page.
  await shop.call('PATCH', `/team/members/${member?.id}`, { permissions: ['intelligence.view'] });
  await shop.signIn(seller);
  await shop.open('/inteligencia?aba=matriz');

  await page.getByRole('button', { name: /estrelas: ver na matriz/ }).click();
  const rows = page.getByRole('region', { name: 'Produtos por classe' }).getByRole('link');
  // Waits for a row first, so that the missing average below isn't just a page still loading.
  await expect(rows.first()).toContainText('Margem: Oculta');
  await expect(page.getByRole('main')).not.toContainText(/margem média/i);
  await expectAccessible(page, 'matrix without costs');
});
