import {
  formatMoney,
  type SalesBucket,
  type SalesReport,
  WEEKDAY_SHORT,
  weekdayIndex,
} from '@torvi/contracts';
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

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('a tap on a sales chart shows the figures of that day, and a swipe only scrolls', async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    const { series } = await shop.call<SalesReport>('GET', '/reports/sales?period=30d');
    const chart = page.getByRole('figure', { name: 'Gráfico de colunas: faturamento por dia' });
    const amount = chart.locator('b');
    async function tapDay(label: string | undefined, day: SalesBucket | undefined) {
      await chart.getByText(label ?? '', { exact: true }).tap();
      await expect(amount).toHaveText(formatMoney(day?.revenueCents));
      await expect(amount).toBeVisible();
    }

    await shop.open('/inicio');
    for (const day of series.slice(-7, -1)) await tapDay(WEEKDAY_SHORT[weekdayIndex(day.key)], day);

    await shop.open('/estatisticas');
    for (const day of [series[7], series[14]]) await tapDay(day?.label, day);
    await page.getByRole('heading', { name: 'Faturamento por dia' }).tap();
    await expect(amount).toBeHidden();

    const topOfChart = async () => (await chart.boundingBox())?.y ?? 0;
    await chart.evaluate((element) => element.scrollIntoView());
    const before = await topOfChart();
    const devTools = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: number[]) =>
      devTools.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: points.map((y) => ({ x: 180, y })),
      });
    await touch('touchStart', 350);
    for (const y of [300, 250, 200]) await touch('touchMove', y);
    await touch('touchEnd');
    await expect.poll(topOfChart).toBeLessThan(before - 50);
    await expect(amount).toBeHidden();

    // A tap must not scroll the page back to the top of the chart.
    await shop.open('/estatisticas');
    await chart.evaluate((element) => {
      element.scrollIntoView();
      scrollBy(0, element.getBoundingClientRect().top + 50);
    });
    await tapDay(series[7]?.label, series[7]);
    expect(await topOfChart()).toBeLessThan(0);
  });
});
