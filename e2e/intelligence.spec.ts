/*
 * Drives the `/inteligencia` page in a browser, against a local API whose services and faults the
 * tests switch through `shop.api.control`. The first test follows the recommendations from being
 * unavailable, through one held request, to a failed one. The second replaces the alerts' answer
 * with fixed JSON to see how amounts in text are masked. The third ticks rows under two filters,
 * orders one of them behind the page's back and then builds the purchase. Signing in comes before
 * opening the page in all three, because `shop.open` relies on the session.
 */
import type { Purchase, StockCoverageReport } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('recommendations take the lead once they can be had, and are worked out once', async ({
  page,
  shop,
}) => {
  const { control } = shop.api;
  const titles = page.getByRole('main').getByRole('heading', { level: 2 });
  const generate = '/intelligence/ai-summary';
  await shop.signIn();

  control.services.ai = false;
  // With the alerts refused and the AI service off, neither section has content, and the alerts
  // keep the first place.
  control.play({ on: 'GET /intelligence/alerts', kind: 'refuse', status: 500 });
  await shop.open('/inteligencia');
  await expect(titles.filter({ hasText: /Precisa|Recomenda/ })).toHaveText([
    'Precisa de atenção',
    'Recomendações',
  ]);
  await expect(page.getByText('Não foi possível carregar agora.')).toBeVisible();
  // A failed load must not pass for an empty list of alerts. This follows the check for the error
  // text, since a count of zero would also hold while the page is still loading.
  await expect(page.getByText('Tudo em dia')).toHaveCount(0);

  control.services.ai = true;
  control.stopFaults();
  await page.reload();
  await expect(titles.filter({ hasText: /Precisa|Recomenda/ })).toHaveText([
    'Recomendações',
    /^Precisa de atenção \d/,
  ]);

  await expect(page.getByText(/^Gerado (hoje|ontem) às 04:00$/)).toBeVisible();
  const ask = page.getByRole('button', { name: 'Gerar nova análise' });
  // Holding the answer keeps the request open while the tabs are switched. The button must still
  // be busy when its tab is shown again, and the server must have received one request in the end.
  const answer = control.hold({ on: `POST ${generate}`, times: 1 });
  await ask.click();
  await page.getByRole('tab', { name: 'Ranking' }).click();
  await page.getByRole('tab', { name: 'Visão geral' }).click();
  await expect(page.getByRole('button', { name: 'Analisando os números...' })).toBeDisabled();
  answer();
  await expect(ask).toBeVisible();
  expect(control.receivedBy(`POST ${generate}`)).toHaveLength(1);

  const advised = page.getByText('O que fazer:');
  // Waits for the advice to be drawn, because `count()` reads the page at once and could return 0.
  await expect(advised).not.toHaveCount(0);
  const count = await advised.count();
  control.play({ on: `POST ${generate}`, kind: 'fail' });
  await ask.click();
  // The pattern `/./` passes over status regions that are on the page but have no text.
  await expect(page.getByRole('status').filter({ hasText: /./ })).toBeVisible();
  await expect(advised).toHaveCount(count);
  await expectAccessible(page, 'intelligence, overview');
});

test('hidden amounts are hidden in everything an alert says', async ({ page, shop }) => {
  // The two titles differ in what a mask has to cope with: a non-breaking space after `R$`, and an
  // amount that ends in a word. For "R$ 3,5 mil" the word must vanish too, which the `$` at the
  // end of the last pattern checks.
  const items = ['Jaqueta, R$\u00a0380,00', 'Tênis, R$ 3,5 mil'].map((title) => ({
    id: title,
    title,
    link: '/produtos',
  }));
  await page.route('**/api/intelligence/alerts', (route) =>
    route.fulfill({
      json: {
        items: [
          { id: 'a', severity: 'info', title: 'Paradas', body: 'Valem R$ 9,00', link: '', items },
        ],
      },
    }),
  );
  await shop.signIn();
  await shop.open('/inteligencia');
  const alert = page.getByRole('listitem').filter({ hasText: 'Aviso: Paradas' });
  await expect(alert).toContainText('380,00');
  await page.getByRole('button', { name: 'Ocultar valores' }).click();
  await expect(alert).toHaveText(/Valem R\$ ••••Jaqueta, R\$ ••••Tênis, R\$ ••••$/);
});

test('a purchase begins with what was ticked under any filter, in the quantities of the list', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/inteligencia?aba=estoque');
  await page.getByRole('button', { name: 'Ajustar' }).click();
  const sheet = page.getByRole('dialog', { name: 'Ajustar a compra sugerida' });
  await sheet.getByRole('button', { name: '60 dias' }).click();
  await expect(sheet).toContainText('(7 + 60 dias)');
  await sheet.getByRole('button', { name: 'Aplicar' }).click();
  await expect(page.getByText('e mais 60 dias de venda.')).toBeVisible();

  await page.getByRole('button', { name: /^Ruptura/ }).click();
  await page.getByRole('checkbox', { name: /^Selecionar as/ }).click();
  const critical = page.getByRole('button', { name: /^Crítico/ });
  await critical.click();
  // Pressing the tab that is already open must not reset the filter.
  await page.getByRole('tab', { name: 'Estoque' }).click();
  await expect(critical).toHaveAttribute('aria-pressed', 'true');
  await page
    .getByRole('checkbox', { name: /^Incluir/ })
    .first()
    .click();
  await expectAccessible(page, 'intelligence, stock');

  // Meanwhile, another user orders one of the selected products.
  const [first] = (
    await shop.call<StockCoverageReport>('GET', '/intelligence/stock?targetDays=60&status=ruptura')
  ).items;
  if (!first) throw new Error('Nothing is sold out');
  // The report was asked for with the same 60 days as the sheet, so `suggestedQty` is the quantity
  // that the page counts for this product. Ordering all of it leaves nothing to buy.
  const { productId, variantId, suggestedQty, label } = first;
  const items = [
    { productId, variantId, description: label, quantity: suggestedQty, unitCostCents: 1 },
  ];
  const { id } = await shop.call<Purchase>('POST', '/purchases', { items });
  await shop.call('POST', `/purchases/${id}/confirm`);

  // Reads the total before the purchase is built, while the page still includes the product just
  // ordered. `parseInt` stops at the space: "120 peças" gives 120, and with a suggestion of 20 the
  // purchase must then show "100 peças".
  const before = Number.parseInt((await page.getByText(/^\d+ peças$/).textContent()) ?? '', 10);
  const pieces = `${before - suggestedQty} peças`;
  await page.getByRole('button', { name: 'Montar compra' }).click();
  await expect(page.getByText('1 item não precisa mais ser comprado.')).toBeVisible();
  await expect(page.getByText(`${pieces} de `)).toBeVisible();
});
