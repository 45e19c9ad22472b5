/*
 * Checks the app in browsers at and below the limit of what it supports. Features are removed from
 * the current browser by scripts that run before the app's own, so they must be registered before
 * the first page is opened. The tests then sell, filter and save as usual, and compare the page
 * with the server's answers or its database. The last two check the request to update and the
 * style rules that are delivered.
 */
import {
  type Customer,
  type DreReport,
  defaultTimeZone,
  formatMoney,
  monthOf,
  type PagedList,
  shiftMonth,
  todayInZone,
} from '@torvi/contracts';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { makeOldest } from './oldestBrowser.ts';
import { expect, test } from './shop.ts';

test('the oldest browsers sign in, sell, and send a sale that was kept', async ({ page, shop }) => {
  await makeOldest(page);
  await shop.open('/vender');
  await page.getByLabel('E-mail').fill('dona@loja.example');
  await page.getByLabel('Senha', { exact: true }).fill(demoPassword());
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(`${shop.api.url}/vender`);

  shop.api.control.play({ on: 'POST /orders', kind: 'disconnect' });
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await page.getByRole('button', { name: /^Cobrar/ }).click();
  await page.getByRole('radio', { name: /^Dinheiro/ }).click();
  await page.getByRole('button', { name: /^Concluir venda/ }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\/offline/);

  await shop.open('/vender');
  // Polled, because the kept sale is sent in the background after the page has opened. Expecting
  // exactly one order also rules out that it is sent twice.
  await expect
    .poll(() => orders.all(shop.api.db).filter((order) => order.createdOffline))
    .toHaveLength(1);
});

test('the oldest browsers filter a list, read on, open last month and save an order', async ({
  page,
  shop,
}) => {
  await makeOldest(page);
  await shop.signIn();
  const { items } = await shop.call<PagedList<Customer>>('GET', '/customers?pageSize=100');
  const debtors = items.filter(({ balanceCents }) => balanceCents < 0);
  await shop.open('/clientes');
  const rows = page.getByRole('main').getByRole('row');
  // The header counts as a row, too: 3 customers make 4 rows.
  const listed = (customers: readonly Customer[]) => expect(rows).toHaveCount(1 + customers.length);
  await page.getByRole('tab', { name: 'Devendo (fiado)' }).click();
  await listed(debtors);
  await page.getByRole('tab', { name: 'Todos' }).click();
  // Retried, because the rows of the previous list may disappear while the test scrolls.
  await expect(() => rows.last().scrollIntoViewIfNeeded()).toPass();
  await listed(items);

  // Uses a fixed time zone, because the machine that runs the test may already be in another month
  // around midnight.
  const month = shiftMonth(monthOf(todayInZone(defaultTimeZone)), -1);
  const { lines } = await shop.call<DreReport>('GET', `/finance/dre?month=${month}`);
  await shop.open('/financas/dre');
  await page.getByRole('button', { name: 'Mês anterior' }).click();
  await expect(page.getByText(formatMoney(lines[0]?.amountCents ?? 0)).first()).toBeVisible();

  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('button', { name: /^Salvar como pedido/ }).click();
  await page.getByRole('button', { name: 'Salvar pedido' }).click();
  await expect(page).toHaveURL(/\/vender\/concluido\//);
  await expect
    .poll(() => orders.all(shop.api.db).at(-1))
    .toMatchObject({ completedAt: null, payments: [] });
});

test('an older browser asks for an update instead of starting the app', async ({ page, shop }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'toSorted'));
  await shop.open('/vender');
  await expect(page.getByRole('heading', { name: 'Atualize o navegador' })).toBeVisible();
  // The heading alone doesn't rule out that the app starts as well, so the test waits until the
  // page has loaded and then looks for the sign-in form.
  await page.waitForLoadState();
  await expect(page.getByLabel('E-mail')).toHaveCount(0);
});

test('Chrome 117 to 121, which crash over kept starting styles, get to see none', async ({
  page,
  shop,
}) => {
  await shop.open('/entrar');
  const conditions = await page.evaluate(() => {
    // Lists rules at any depth, each followed by those nested in it. Rules without `cssRules` end
    // the descent.
    const within = (rules: CSSRuleList): CSSRule[] =>
      [...rules].flatMap((rule) => [rule, ...within(Object(rule).cssRules ?? [])]);
    return [...document.styleSheets]
      .flatMap(({ cssRules }) => within(cssRules))
      .filter((rule) => rule.constructor.name === 'CSSStartingStyleRule')
      .map(({ parentRule }) => Object(parentRule).conditionText);
  });
  // Starting styles may only stand directly in a condition that asks for `light-dark`, which these
  // versions don't support, so they skip the block. A rule without such a parent has an undefined
  // condition, stays in the list and fails the test.
  expect(conditions.filter((condition) => !condition?.includes('light-dark'))).toEqual([]);
});
