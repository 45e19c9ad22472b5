/*
 * Drives the page of categories in a browser and checks that a new order, hiding, renaming and
 * deleting reach the local API. The order is read from two sides: from the labels of the drag
 * handles on the page, and from the database of the shop. Tests about saving stop the clock of the
 * page first, so that the delay between a move and its request passes only when the test lets it.
 * Each test starts signed in, with the list of categories already on screen.
 */
import type { Locator, Page } from '@playwright/test';
import { categories, categoriesInOrder } from '@torvi/local-api/products/categories.ts';
import { expect, type Shop, test } from './shop.ts';

/**
 * Cuts the prefix off the label of each handle, so "Arrastar Leggings" gives "Leggings", in the
 * order of the page. It does not wait for handles to appear: callers need the list on screen or
 * must poll.
 */
const namesOf = (page: Page) =>
  page
    .getByRole('button', { name: /^Arrastar/ })
    .evaluateAll((handles) =>
      handles.map((handle) => handle.getAttribute('aria-label')?.replace('Arrastar ', '')),
    );
const handleOf = (page: Page, name: string) =>
  page.getByRole('button', { name: `Arrastar ${name}` });
const savedOrders = (shop: Shop) => shop.api.control.receivedBy('PUT /categories/reorder');

/**
 * Finds the company through the category "Leggings", so a test that calls this must leave that
 * name in place.
 */
function orderOnServer({ api: { db } }: Shop) {
  const companyId = categories.all(db).find(({ name }) => name === 'Leggings')?.companyId ?? '';
  return categoriesInOrder(db, companyId).map(({ name }) => name);
}

/** Stops all timers of the page until the test calls `clock.resume`. */
async function stopClock(page: Page) {
  // The clock has to be installed before it can be paused. The pause must lie ahead of the time of
  // the page, and ten seconds leave room for a slow machine.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 10_000);
}

async function middleOf(element: Locator) {
  // The box is null for an element that is not visible. Its coordinates count from the viewport,
  // as those of the mouse do.
  const box = await element.boundingBox();
  if (!box) throw new Error('Not on screen');
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}

test.beforeEach(async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/categorias');
  // `namesOf` does not wait, so without this a test could read an empty list as the order before
  // its change.
  await expect(handleOf(page, 'Leggings')).toBeVisible();
});

test('a new order by mouse, buttons and keys is saved in one request and stays', async ({
  page,
  shop,
}) => {
  const before = await namesOf(page);
  const [first, second, third, fourth, ...others] = before;

  // Both points are measured before the drag, because the rows may shift once it begins.
  const from = await middleOf(handleOf(page, `${first}`));
  const to = await middleOf(handleOf(page, `${third}`));
  // With the clock stopped, all moves count as one change, however slow the machine is.
  await stopClock(page);
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  // Goes there in four steps, so that the page sees the pointer travel, and ends 5 pixels below
  // the middle of the third handle. That puts the first category right after the third: 2, 3, 1,
  // 4.
  await page.mouse.move(to.x, to.y + 5, { steps: 4 });
  await page.mouse.up();
  // One up gives 2, 1, 3, 4, and the two presses of the arrow key give 2, 3, 4, 1. The second
  // press goes to whatever has the focus, so it also shows that the focus stays on the moved
  // handle.
  await page.getByRole('button', { name: `Mover ${first} para cima` }).click();
  await handleOf(page, `${first}`).press('ArrowDown');
  await page.keyboard.press('ArrowDown');

  const after = [second, third, fourth, first, ...others];
  await expect.poll(() => namesOf(page)).toEqual(after);
  await page.clock.resume();
  await expect.poll(() => orderOnServer(shop)).toEqual(after);
  // Counted only after the server has the final order, so that the request has surely arrived.
  expect(savedOrders(shop)).toHaveLength(1);
  await page.reload();
  await expect.poll(() => namesOf(page)).toEqual(after);
});

test('a move made right before leaving is saved without waiting for more', async ({
  page,
  shop,
}) => {
  await stopClock(page);
  await handleOf(page, 'Leggings').press('ArrowDown');
  // No timer can fire here, and the clock is never resumed. The one request below must therefore
  // come from leaving the page.
  expect(savedOrders(shop)).toHaveLength(0);
  await page.getByRole('link', { name: 'Início' }).click();
  await expect.poll(() => savedOrders(shop).length).toBe(1);
});

test('an order that the server refuses is taken back', async ({ page, shop }) => {
  const before = await namesOf(page);
  shop.api.control.play({ on: 'PUT /categories/reorder', kind: 'refuse', status: 500 });
  await stopClock(page);
  await handleOf(page, 'Leggings').press('ArrowDown');
  // The changed order has to be seen first. Otherwise the last check could pass on a list that had
  // not moved yet.
  await expect.poll(() => namesOf(page)).not.toEqual(before);
  await page.clock.resume();
  await expect.poll(() => namesOf(page)).toEqual(before);
});

test('a category is hidden, renamed without coming back to the catalogue, and deleted', async ({
  page,
}) => {
  const name = page.getByRole('textbox', { name: 'Nome da nova categoria' });
  await name.fill('leggings');
  await name.press('Enter');
  await expect(page.getByText('Já existe uma categoria com esse nome.')).toBeVisible();
  await name.fill(' Outlet ');
  await name.press('Enter');
  await expect(name).toHaveValue('');

  await page.getByRole('switch', { name: 'Mostrar Outlet no catálogo' }).click();
  await expect(page.getByText('"Outlet" oculta do catálogo')).toBeVisible();
  await page.getByRole('button', { name: 'Opções de Outlet' }).click();
  await page.getByRole('menuitem', { name: 'Renomear' }).click();
  await page.getByLabel('Nome da categoria', { exact: true }).fill('Ponta de estoque');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Categoria renomeada')).toBeVisible();
  await page.reload();
  // Loaded anew and under its new name, the category must still be hidden.
  await expect(
    page.getByRole('switch', { name: 'Mostrar Ponta de estoque no catálogo' }),
  ).not.toBeChecked();

  await page.getByRole('button', { name: 'Opções de Ponta de estoque' }).click();
  await page.getByRole('menuitem', { name: 'Excluir' }).click();
  await expect(page.getByText('Ela não tem produtos.')).toBeVisible();
  await page.getByRole('button', { name: 'Excluir categoria' }).click();
  await expect(handleOf(page, 'Ponta de estoque')).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 560 }, hasTouch: true, isMobile: true });

  test('a finger at the foot of the screen scrolls a category to the end', async ({ page }) => {
    const [first, ...others] = await namesOf(page);
    const { x, y } = await middleOf(handleOf(page, `${first}`));
    // Sends raw touch events through the DevTools protocol, which works only in Chromium. The
    // touchscreen of Playwright itself offers just a tap.
    const screen = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: number[]) =>
      screen.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: points.map((touchY) => ({ x, y: touchY })),
      });

    await touch('touchStart', y);
    await touch('touchMove', y + 60);
    // The screen is 560 pixels high, so the finger now rests 15 pixels above its lower edge.
    await touch('touchMove', 545);
    // Dragging near the bottom edge scrolls the page. Waits until the end of the page is reached.
    const foot = () =>
      page.evaluate(() =>
        Math.round(document.documentElement.scrollHeight - innerHeight - scrollY),
      );
    // Zero means that nothing is left to scroll. The finger stays down until then, since lifting
    // it would drop the category halfway.
    await expect.poll(foot).toBe(0);
    await touch('touchEnd');
    await expect.poll(() => namesOf(page)).toEqual([...others, first]);
  });
});
