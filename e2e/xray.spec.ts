import type { XrayReport } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a bill is paid from the x-ray, whatever month it shows', async ({ page, shop }) => {
  await shop.signIn();
  const xray = () => shop.call<XrayReport>('GET', '/finance/xray');
  const { bills, balances } = await xray();

  await shop.open('/financas');
  await expect(page.getByRole('heading', { name: /^Como está / })).toBeVisible();
  await page.getByRole('button', { name: 'Mês anterior' }).click();
  await expect(page.getByRole('heading', { name: /^Como foi / })).toBeVisible();
  await expect(page).toHaveURL(/\?mes=\d{4}-\d{2}$/);
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0);
  await expectAccessible(page, 'the x-ray');

  const late = page.getByRole('region', { name: 'Vencidas' });
  await late.getByRole('button', { name: 'Pagar Energia elétrica da loja' }).click();
  await page.getByRole('button', { name: 'Confirmar pagamento' }).click();
  await expect(late.getByText('Energia elétrica da loja')).toBeHidden();
  await expect(page.getByRole('link', { name: /^Vencidas/ })).toContainText(
    `${bills.overdue.count - 1} contas`,
  );
  const after = await xray();
  expect(after.bills.totalOpenCents).toBe(bills.totalOpenCents - 486_30);
  expect(after.balances.totalBalanceCents).toBe(balances.totalBalanceCents - 486_30);

  await page.getByRole('link', { name: /^Vencidas/ }).click();
  await expect(page).toHaveURL(/lancamentos\?tipo=despesa&situacao=vencidas$/);
});
