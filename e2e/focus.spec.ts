import type { InventoryCount } from '@torvi/contracts';
import { expect, test } from './shop.ts';

test('by keyboard, one goes on where one was: from a paid bill to the next, and into each new screen', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/lancamentos');
  const bills = page.getByRole('button', { name: /^Pagar/ });
  await bills.first().waitFor();
  const open = await bills.count();
  await bills.first().press('Enter');
  await page.getByRole('button', { name: 'Confirmar pagamento' }).press('Enter');
  await expect(bills).toHaveCount(open - 1);
  await expect(bills.first()).toBeFocused();

  await page.getByRole('link', { name: 'Clientes', exact: true }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Clientes' })).toBeFocused();
  await page.getByRole('link', { name: 'Ana Beatriz Lopes' }).press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Ana Beatriz Lopes' })).toBeFocused();

  await page.getByRole('button', { name: 'Voltar' }).press('Enter');
  await page.getByRole('button', { name: 'Novo cliente' }).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Nome' })).toBeFocused();
});

test('a second Enter, meant for the row that has gone, takes nothing from the next', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/conciliacao');
  const match = page.getByRole('button', { name: /^Conciliar/ });
  await match.first().waitFor();
  const open = await match.count();
  await match.first().press('Enter');
  await expect(match).toHaveCount(open - 1);
  await expect(match.first()).toBeFocused();

  const next = (await match.first().getAttribute('aria-label')) ?? '';
  await page.keyboard.press('Enter');
  await expect(page.getByRole('status').filter({ hasText: next })).toBeAttached();
  await expect(match).toHaveCount(open - 1);
  // Who goes on by keyboard has seen where they are.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(match).toHaveCount(open - 2);
});

test('who scrolls through a long count types on in the line where they were', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { items } = await shop.call<{ items: InventoryCount[] }>('GET', '/inventory');
  for (const { id, status } of items) {
    if (status === 'open') await shop.call('POST', `/inventory/${id}/cancel`);
  }
  const { id } = await shop.call<InventoryCount>('POST', '/inventory', {
    name: 'Loja toda',
    scope: 'all',
  });
  await shop.open(`/estoque/inventarios/${id}`);
  const lines = page.getByRole('textbox', { name: /^Contado de/ });
  const lineAt = async (index: number) => {
    const name = (await lines.nth(index).getAttribute('aria-label')) ?? '';
    return page.getByRole('textbox', { name, exact: true });
  };
  const [third, farther] = [await lineAt(2), await lineAt(12)];
  await third.click();
  await page.keyboard.type('5');
  // More lines come as one nears the end.
  await expect(async () => {
    await page.mouse.wheel(0, 1_500);
    await expect(farther).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await page.keyboard.type('3');
  await expect(third).toHaveValue('53');
});
