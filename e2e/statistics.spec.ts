import { formatMoney, type SalesReport } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('the statistics say what was sold, by pointer, by keyboard and as a table', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { totals, series } = await shop.call<SalesReport>('GET', '/reports/sales?period=30d');
  const yesterday = series.at(-2);

  await shop.open('/estatisticas');
  const figures = page.getByRole('group', { name: 'Vendas do período' });
  await expect(figures).toContainText(formatMoney(totals.revenueCents));
  await expectAccessible(page, 'statistics, sales');

  const chart = page.getByRole('figure', { name: 'Gráfico de colunas: faturamento por dia' });
  const slider = chart.getByRole('slider');
  await slider.focus();
  await slider.press('ArrowLeft');
  const amount = formatMoney(yesterday?.revenueCents);
  await expect(slider).toHaveAttribute(
    'aria-valuetext',
    new RegExp(`: R\\$\\s${amount.slice(3)} `),
  );
  await expect(chart).toContainText(amount);

  await page.getByRole('button', { name: 'Ver como tabela' }).first().click();
  const table = page.getByRole('table', { name: 'Faturamento por dia' });
  await expect(table.getByRole('row')).toHaveCount(31);
  await expect(table.getByRole('row').nth(29)).toContainText(amount);

  for (const section of ['Clientes', 'Vendedores', 'Produtos', 'Estoque', 'Fluxo de caixa']) {
    await page.getByRole('tab', { name: section, exact: true }).click();
    await expect(page.getByRole('main').getByRole('heading', { level: 2 }).first()).toBeVisible();
    await expectAccessible(page, `statistics, ${section}`);
  }
});

test('a lost connection leaves the last figures on screen', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/estatisticas');
  const figures = page.getByRole('group', { name: 'Vendas do período' });
  await expect(figures).toBeVisible();

  await page.route('**/api/reports/**', (route) => route.abort());
  const failed = page.waitForEvent('requestfailed', (request) =>
    request.url().includes('/reports/sales'),
  );
  // Simulates the user's return to the tab, which reloads the figures.
  await page.evaluate(() => window.dispatchEvent(new Event('visibilitychange')));
  await failed;
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0);
  await expect(figures).toBeVisible();

  // For another period, the app has no older figures to show.
  await page.getByRole('button', { name: /^Últimos 30 dias/ }).click();
  await page.getByRole('radio', { name: /^Últimos 7 dias/ }).click();
  await expect(page.getByRole('button', { name: 'Tentar de novo' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Vendas', exact: true })).toBeVisible();
});

test('a shop without sales is shown by examples what the statistics will tell', async ({
  page,
  shop,
}) => {
  await shop.signUp();
  await shop.open('/estatisticas');
  const slide = (name: string) => page.getByRole('group', { name });
  await expect(slide('1 de 5: Performance de vendas')).toBeInViewport({ ratio: 0.5 });
  await expectAccessible(page, 'statistics without sales');

  for (const name of ['2 de 5', '3 de 5', '4 de 5', '5 de 5']) {
    await page.getByRole('button', { name: 'Próximo' }).press('Enter');
    await expect(slide(name)).toBeInViewport({ ratio: 0.5 });
  }
  // The button "Próximo" is disabled on the last slide, but the arrow keys must still work.
  await page.keyboard.press('ArrowLeft');
  await expect(slide('4 de 5')).toBeInViewport({ ratio: 0.5 });
  await page.getByRole('link', { name: 'Adicionar venda' }).click();
  await expect(page).toHaveURL(/\/vender$/);
});
