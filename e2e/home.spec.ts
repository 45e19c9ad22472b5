import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('without a connection the home screen keeps what it knew, and owns up to what it never did', async ({
  page,
  shop,
}) => {
  await page.clock.install();
  await shop.signIn();
  await shop.open('/inicio');
  const figures = page.getByRole('region', { name: 'Indicadores de hoje' });
  const counted = figures.getByRole('link', { name: /^Pedidos online/ });
  const waiting = page.getByText(/pedidos online em aberto$/);
  const failure = page.getByText('Não foi possível carregar agora.');
  await expect(counted).toBeVisible();
  await expect(waiting).toBeVisible();
  await expect(page.getByText('Precisa de atenção')).toBeVisible();
  await expectAccessible(page, 'home');

  const orders = '**/api/orders?*';
  await page.route(orders, (route) => route.abort());
  const failed = page.waitForEvent('requestfailed');
  await page.clock.runFor('01:31');
  await failed;
  await page.clock.runFor(1_000);
  await expect(counted).toBeVisible();
  await expect(failure).toHaveCount(0);

  await page.reload();
  await expect(failure).toBeVisible();
  await expect(figures.getByRole('link', { name: /^Pedidos em aberto/ })).toBeVisible();
  await expect(waiting).toHaveCount(0);
});
