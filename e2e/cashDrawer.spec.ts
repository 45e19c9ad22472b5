import type { Page } from '@playwright/test';
import type { CashSession, PagedList } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, Shop, test } from './shop.ts';

async function sellForCash(shop: Shop, amountCents: number) {
  await shop.call('POST', '/orders', {
    items: [{ name: 'Peça avulsa', quantity: 1, unitPriceCents: amountCents }],
    payments: [{ method: 'cash', amountCents }],
  });
}

test('two people run one drawer, and press everything twice', async ({
  page,
  shop,
  secondDevice: other,
}) => {
  await shop.signIn();
  await shop.call('POST', '/finance/cash/close', { countedCashCents: 100_00 });
  await shop.open('/financas/caixa');
  await page.getByRole('button', { name: 'Usar R$ 100,00' }).click();
  await page.getByRole('button', { name: 'Abrir caixa' }).dblclick();
  await expect(page.getByText('Caixa aberto!')).toBeVisible();

  const hers = new Shop(other, shop.api);
  await hers.signIn('gerente@loja.example');
  await hers.open('/financas/caixa');
  await sellForCash(shop, 50_00);
  const drawer = (device: Page) =>
    device.getByRole('region', { name: 'Cálculo do dinheiro esperado' });
  await expect(drawer(page)).toContainText('Dinheiro esperado na gavetaR$ 150,00');

  await other.getByRole('button', { name: 'Sangria' }).click();
  await other.getByRole('button', { name: 'Depósito no banco' }).click();
  // Typed at normal speed: fast keys followed by Enter count as a barcode scan.
  await other.getByRole('textbox', { name: 'Valor' }).pressSequentially('2000', { delay: 70 });
  await other.keyboard.press('Enter');
  await other.keyboard.press('Enter');
  await expect(other.getByText('Sangria registrada')).toBeVisible();
  await expect(drawer(page)).toContainText('Sangrias− R$ 20,00');
  await expectAccessible(other, 'open drawer');

  // The owner is still counting when the manager closes the same cash drawer.
  await page.getByRole('button', { name: 'Fechar caixa' }).click();
  await page.getByLabel('Dinheiro contado').pressSequentially('13000');
  await other.getByRole('button', { name: 'Fechar caixa' }).click();
  const count = other.getByRole('dialog', { name: 'Fechar caixa' });
  await count.getByLabel('Dinheiro contado').pressSequentially('12500');
  await expect(count).toContainText('Falta de R$ 5,00');
  await count.getByRole('button', { name: 'Fechar caixa' }).dblclick();
  await expect(other).toHaveURL(/\/financas\/caixa\/[\da-f-]{36}$/);
  await expect(other.getByText('Falta de R$ 5,00').first()).toBeVisible();

  await expect(page.getByText('Este caixa já foi fechado')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Usar R$ 125,00' })).toBeVisible();

  const { items } = await shop.call<PagedList<CashSession>>('GET', '/finance/cash/sessions');
  expect(items[0]).toMatchObject({
    status: 'closed',
    expectedCashCents: 130_00,
    countedCashCents: 125_00,
    movements: [{ type: 'withdrawal', amountCents: 20_00, reason: 'Depósito no banco' }],
  });
  await other.context().close();
});

test('a drawer closes if its count includes a sale that was just finished', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { expectedCashCents } = await shop.call<CashSession>('GET', '/finance/cash/current');
  await shop.open('/financas/caixa');
  await page.getByRole('button', { name: 'Fechar caixa' }).click();
  const count = page.getByRole('dialog', { name: 'Fechar caixa' });
  const countedCents = (expectedCashCents ?? 0) + 50_00;
  await count.getByLabel('Dinheiro contado').pressSequentially(String(countedCents));
  await expect(count).toContainText('Sobra de R$ 50,00');
  const letGo = shop.api.control.hold({ on: 'POST /finance/cash/close', times: 1 });
  const close = count.getByRole('button', { name: 'Fechar caixa' });
  await close.click();
  await expect(close).toBeDisabled();
  await sellForCash(shop, 50_00);
  letGo();
  await expect(page.getByText('Tudo conferido.')).toBeVisible();
});

test('a count whose answer got lost leads to the closed drawer', async ({ page, shop }) => {
  await shop.signIn();
  const { id } = await shop.call<CashSession>('GET', '/finance/cash/current');
  await shop.open('/financas/caixa');
  await page.getByRole('button', { name: 'Fechar caixa' }).click();
  await page.getByLabel('Dinheiro contado').pressSequentially('12500');
  shop.api.control.play({ on: 'POST /finance/cash/close', times: 1, kind: 'lose' });
  const count = page.getByRole('dialog', { name: 'Fechar caixa' });
  await count.getByRole('button', { name: 'Fechar caixa' }).click();
  await expect(page).toHaveURL(new RegExp(`/financas/caixa/${id}$`));
  await expect(page.getByText('ContadoR$ 125,00')).toBeVisible();
  await expect(page.getByText('não foi registrado')).toBeHidden();
});

test('the drawer can be opened while the earlier ones cannot be read', async ({ page, shop }) => {
  await shop.signIn();
  await shop.call('POST', '/finance/cash/close', { countedCashCents: 100_00 });
  shop.api.control.play({ on: 'GET /finance/cash/sessions', kind: 'fail' });
  await shop.open('/financas/caixa');
  await expect(
    page.getByRole('heading', { name: 'Não foi possível carregar os caixas anteriores' }),
  ).toBeVisible();
  await page.getByLabel(/^Troco inicial/).fill('100,00');
  await page.getByRole('button', { name: 'Abrir caixa' }).click();
  await expect(page.getByText('Caixa aberto!')).toBeVisible();
});
