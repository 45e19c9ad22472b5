/*
 * Checks how the home screen ages: what it shows when requests fail, and how its texts follow the
 * time of day. Both tests install a fake clock before the first screen opens, so that minutes or a
 * whole day pass at once. Requests are cut off by routes, which separates what the screen
 * remembers from what it has to fetch.
 */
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
  // Moves the clock on by 91 seconds, which makes the screen ask for its orders again. The wait
  // for the failed request is set up beforehand.
  await page.clock.runFor('01:31');
  await failed;
  await page.clock.runFor(1_000);
  await expect(counted).toBeVisible();
  await expect(failure).toHaveCount(0);

  // The reload drops the figures the screen still had, while the orders stay out of reach. Now it
  // has to admit the failure instead of showing an old number.
  await page.reload();
  await expect(failure).toBeVisible();
  await expect(figures.getByRole('link', { name: /^Pedidos em aberto/ })).toBeVisible();
  await expect(waiting).toHaveCount(0);
});

test('the home screen goes with the clock, and its chart is one stop of the Tab key', async ({
  page,
  shop,
}) => {
  await page.clock.install();
  await shop.signIn();
  await shop.open('/inicio');
  const main = page.getByRole('main');
  await page.getByRole('radio', { name: '30 dias' }).click();
  const days = main.getByRole('slider');
  // The 30 days are numbered from 0 to 29, with today as the last. One step to the left therefore
  // gives 28, which is yesterday.
  await expect(days).toHaveAttribute('max', '29');
  await page.keyboard.press('Tab');
  await expect(days).toBeFocused();
  await expect(days).toHaveAttribute('aria-valuetext', /^Hoje, .*: R\$\s.* vendas?$/);
  await page.keyboard.press('ArrowLeft');
  await expect(days).toHaveValue('28');
  await page.keyboard.press('Tab');
  await expect(main.getByRole('link', { name: 'Pedidos', exact: true })).toBeFocused();

  const date = main.getByText(/^\S+, \d+ de \p{L}+$/u).first();
  const today = (await date.textContent()) ?? '';
  await expect(main.getByRole('time').first()).toHaveText(/^(agora|há\s)/);
  // With all requests cut off, the new date and the new age of the event can come only from the
  // clock.
  await page.route('**/api/**', (route) => route.abort());
  await page.clock.fastForward('24:00:00');
  // If this test runs around midnight, the event may be from the day before.
  await expect(main.getByRole('time').first()).toHaveText(/^(ontem|há\s2\sdias)$/);
  await expect(date).not.toHaveText(today);
});
