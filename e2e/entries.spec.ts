import type { EntryListPage, FinanceAccount } from '@torvi/contracts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a bill is written down, paid, put back and paid again with others', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const bank = async () => {
    const { accounts } = await shop.call<{ accounts: FinanceAccount[] }>(
      'GET',
      '/finance/accounts',
    );
    return accounts.find(({ name }) => name === 'Conta da empresa')?.balanceCents ?? 0;
  };
  const balance = await bank();

  await shop.open('/financas/lancamentos?tipo=despesa&novo=despesa');
  const form = page.getByRole('dialog', { name: 'Nova despesa' });
  await form.getByLabel('Descrição').fill('Vitrine nova');
  await form.getByLabel('Valor').pressSequentially('25000');
  await form.getByLabel('Categoria').selectOption('+ Nova categoria');
  await form.getByLabel('Nova categoria de despesa').fill('Decoração');
  await page.keyboard.press('Enter');
  await expect(form.getByText('No DRE: Administrativas')).toBeVisible();
  await form.getByLabel('Conta que paga').selectOption('Conta da empresa');
  await form.getByRole('button', { name: 'Salvar lançamento' }).click();
  await expect(form).toBeHidden();
  await expect(page).toHaveURL(/lancamentos\?tipo=despesa$/);

  const row = page.getByRole('listitem').filter({ hasText: 'Vitrine nova' });
  await row.getByRole('button', { name: 'Pagar' }).click();
  await page.getByRole('button', { name: 'Confirmar pagamento' }).click();
  await expect(row).toContainText('Pago');
  expect(await bank()).toBe(balance - 250_00);
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(row).toContainText('Vence hoje');
  expect(await bank()).toBe(balance);

  await page.getByRole('tab', { name: 'Vencem hoje' }).click();
  await expect(page.getByText('2 lançamentos hoje')).toBeVisible();
  await expectAccessible(page, 'the entries');
  await page.getByRole('checkbox', { name: 'Selecionar todos os carregados' }).check();
  await page.getByRole('button', { name: 'Dar baixa' }).click();
  const batch = page.getByRole('dialog', { name: 'Dar baixa em 2 lançamentos' });
  await batch.getByRole('button', { name: 'Confirmar baixa' }).click();
  await expect(page.getByText('2 baixas registradas')).toBeVisible();
  await expect(page.getByText('Nada encontrado com esses filtros')).toBeVisible();
  expect(await bank()).toBe(balance - 250_00 - 189_90);
});

test.describe('on a phone', () => {
  test.use({ viewport: screens.phone });

  test('a link opens an entry, whose series can end with it', async ({ page, shop }) => {
    await shop.signIn();
    const series = await shop.call<EntryListPage>(
      'GET',
      '/finance/entries?q=reforma&sort=date_asc',
    );
    const last = series.items.at(-2);
    await shop.open(`/financas/lancamentos?lancamento=${last?.id}`);

    const sheet = page.getByRole('dialog', { name: 'Empréstimo da reforma' });
    await expect(sheet).toContainText(`${last?.installment} de 24`);
    await expectAccessible(page, 'an entry');
    await sheet.getByRole('button', { name: 'Excluir' }).click();
    await sheet.getByRole('radio', { name: 'Esta e as próximas' }).click();
    await sheet.getByRole('button', { name: 'Excluir' }).click();
    await expect(page.getByText('2 lançamentos excluídos')).toBeVisible();
    await expect(page).toHaveURL(/lancamentos$/);
  });
});
