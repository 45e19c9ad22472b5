/*
 * Takes bills, accounts and categories through the finance pages, and reads balances and states
 * back from the API where the screen alone would not prove them. The last three tests change a
 * bill through the API while the user has it open. What the user presses must then not act on
 * outdated figures: the page shows the change first, and keeps what was typed. To get the order of
 * events right, these tests hold a request back at the server or make the page load its data
 * again.
 */
import type {
  EntryCreateResult,
  EntryListPage,
  FinanceAccount,
  FinanceEntry,
} from '@torvi/contracts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

test('a bill is written down, paid, put back and paid again with others', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // Asks the API anew on each call, so that `expect.poll` can watch the balance change.
  const bank = async () => {
    const { accounts } = await shop.call<{ accounts: FinanceAccount[] }>(
      'GET',
      '/finance/accounts',
    );
    return accounts.find(({ name }) => name === 'Conta da empresa')?.balanceCents ?? 0;
  };
  // Later checks are differences from this balance, so they do not depend on the amount that the
  // demo shop starts with.
  const balance = await bank();

  await shop.open('/financas/lancamentos?tipo=despesa&novo=despesa');
  const form = page.getByRole('dialog', { name: 'Nova despesa' });
  await form.getByLabel('Descrição').fill('Vitrine nova');
  // The field fills up from the cents: the digits 25000 become R$ 250,00.
  await form.getByLabel('Valor').pressSequentially('25000');
  await form.getByLabel('Categoria').selectOption('+ Nova categoria');
  await form.getByLabel('Nova categoria de despesa').fill('Decoração');
  // Enter confirms only the new category. The form of the bill stays open, as the next steps still
  // use it.
  await page.keyboard.press('Enter');
  await expect(form.getByText('No DRE: Administrativas')).toBeVisible();
  await form.getByLabel('Conta que paga').selectOption('Conta da empresa');
  await form.getByRole('button', { name: 'Salvar lançamento' }).click();
  await expect(form).toBeHidden();
  // The end of the pattern matters: `novo=despesa` must be gone from the address, or a reload
  // would open the form again.
  await expect(page).toHaveURL(/lancamentos\?tipo=despesa$/);

  // A locator is looked up anew at each use, so this one follows the bill through paying, undoing
  // and the change of tab.
  const row = page.getByRole('listitem').filter({ hasText: 'Vitrine nova' });
  await row.getByText('Vitrine nova').click();
  await page.getByRole('button', { name: 'Editar', exact: true }).click();
  const edited = page.getByRole('dialog', { name: 'Editar lançamento' });
  await expect(edited.getByLabel('Descrição')).toHaveValue('Vitrine nova');
  await edited.getByRole('button', { name: 'Cancelar' }).click();

  await row.getByRole('button', { name: 'Pagar' }).click();
  await page.getByRole('button', { name: 'Confirmar pagamento' }).click();
  await expect(row).toContainText('Pago');
  await expect.poll(bank).toBe(balance - 250_00);
  // Undoing must bring back both the state of the bill and the money in the account.
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(row).toContainText('Vence hoje');
  await expect.poll(bank).toBe(balance);

  await page.getByRole('tab', { name: 'Vencem hoje' }).click();
  await expect(page.getByText(/^\d lançamentos hoje$/)).toBeVisible();
  await page.getByRole('checkbox', { name: 'Selecionar Vitrine nova' }).check();
  await page.getByRole('checkbox', { name: 'Selecionar Internet e telefone' }).check();
  await expectAccessible(page, 'the entries');
  await page.getByRole('button', { name: 'Dar baixa' }).click();
  const batch = page.getByRole('dialog', { name: 'Dar baixa em 2 lançamentos' });
  await batch.getByRole('button', { name: 'Confirmar baixa' }).click();
  await expect(page.getByText('2 baixas registradas')).toBeVisible();
  // A paid bill no longer belongs in the tab of those due today.
  await expect(row).toBeHidden();
  // The first payment was undone, so the bill of R$ 250,00 counts once. With the R$ 189,90 for
  // internet and telephone, R$ 439,90 are gone in all.
  await expect.poll(bank).toBe(balance - 250_00 - 189_90);
});

test('the first bank account of a shop pays its bills, and the drawer what is paid in cash', async ({
  page,
  shop,
}) => {
  // Uses a new shop, because the first bank account is the case under test and the demo shop
  // already has one.
  await shop.signUp();
  const bill = { type: 'expense', description: 'Boleto', amountCents: 900, dueDate: '2026-01-05' };
  await shop.call('POST', '/finance/entries', bill);
  await shop.open('/financas/contas');
  await page.getByRole('button', { name: 'Nova conta' }).first().click();
  const sheet = page.getByRole('dialog', { name: 'Nova conta' });
  const usual = sheet.getByRole('switch', { name: 'Conta padrão' });
  await expect(usual).toBeChecked();
  await sheet.getByRole('radio', { name: 'Carteira digital' }).click();
  // The proposal follows the kind of account: on for a bank account, off for a digital wallet.
  // Going back to the bank account turns it on again, as "Banco (padrão)" shows further down.
  await expect(usual).not.toBeChecked();
  await sheet.getByRole('radio', { name: 'Conta bancária' }).click();
  await sheet.getByLabel('Nome').fill('Banco');
  await sheet.getByRole('button', { name: 'Criar conta' }).click();
  await expect(sheet).toBeHidden();
  await page.getByRole('button', { name: 'Nova conta' }).first().click();
  // The shop has a usual account by now, so a second one is not proposed for that role.
  await expect(usual).not.toBeChecked();

  await shop.open('/financas/lancamentos?situacao=vencidas');
  await page.getByRole('button', { name: 'Pagar' }).click();
  // Points at whichever option is selected when it is read, so the same locator also sees the
  // account change with the method of payment.
  const account = page.getByLabel('Saiu da conta').locator('option:checked');
  await expect(account).toHaveText('Banco (padrão)');
  await page.getByLabel('Forma de pagamento').selectOption('Dinheiro');
  await expect(account).toHaveText('Caixa da loja');
});

test.describe('on a phone', () => {
  test.use({ viewport: screens.phone });

  test('a link opens an entry, whose series can end with it', async ({ page, shop }) => {
    await shop.signIn();
    const series = await shop.call<EntryListPage>(
      'GET',
      '/finance/entries?q=reforma&sort=date_asc',
    );
    // Picks the second to last entry by date. Together with the one after it, that makes the two
    // deletions that the message reports.
    const last = series.items.at(-2);
    await shop.open(`/financas/lancamentos?lancamento=${last?.id}`);

    const sheet = page.getByRole('dialog', { name: 'Empréstimo da reforma' });
    await expect(sheet).toContainText(`${last?.installment} de 24`);
    await expectAccessible(page, 'an entry');
    // The same button is pressed twice. The first press brings up the choice of how much of the
    // series goes, the second confirms it.
    await sheet.getByRole('button', { name: 'Excluir' }).click();
    await sheet.getByRole('radio', { name: 'Esta e as próximas' }).click();
    await sheet.getByRole('button', { name: 'Excluir' }).click();
    await expect(page.getByText('2 lançamentos excluídos')).toBeVisible();
    // The entry must also leave the address, or a reload would look for one that is deleted.
    await expect(page).toHaveURL(/lancamentos$/);
    await expect(sheet).toBeHidden();
    await expectAccessible(page, 'the entries on a phone');
  });
});

test('a category moves to another line of the result, and goes once nobody needs it', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/financas/categorias');
  await page.getByRole('button', { name: 'Nova' }).first().click();
  await page.getByLabel('Nome da categoria').fill('Frete');
  await page.keyboard.press('Enter');
  await page
    .getByRole('button', { name: 'Linha do DRE de Frete: Administrativas. Trocar' })
    .click();
  const picker = page.getByRole('dialog', { name: 'Linha do DRE de "Frete"' });
  // Nothing can be confirmed until another line than the present one is chosen.
  await expect(picker.getByRole('button', { name: 'Usar esta linha' })).toBeDisabled();
  await picker.getByRole('radio', { name: /^Fora do resultado/ }).click();
  await picker.getByRole('button', { name: 'Usar esta linha' }).click();
  await expect(page.getByText('Frete agora entra em Fora do resultado.')).toBeVisible();
  await expectAccessible(page, 'the categories');

  await page.getByRole('button', { name: 'Excluir Frete' }).click();
  // Without `exact`, the name would also match the button "Excluir Frete".
  await page.getByRole('button', { name: 'Excluir', exact: true }).click();
  await expect(page.getByText('Categoria excluída')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Editar Frete' })).toBeHidden();
});

test('who may not see the money of the shop is led to the drawer, and not back', async ({
  page,
  shop,
}) => {
  await shop.signIn('vendas@loja.example');
  await shop.open('/clientes');
  // Adds the address to the history without the app noticing, and the reload then starts the app
  // there. This leaves "/clientes" one step behind it.
  await page.evaluate(() =>
    history.pushState({ idx: 1 }, '', '/financas/lancamentos?novo=receita'),
  );
  await page.reload();
  await expect(page).toHaveURL(/\/financas\/caixa$/);
  await expect(page.getByRole('heading', { name: 'Finanças', exact: true })).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Seções de Finanças' })).toBeHidden();
  // The redirect has to replace the forbidden address in the history. If it added a step, going
  // back would land on that address and lead to the drawer again.
  await page.goBack();
  await expect(page).toHaveURL(/\/clientes$/);
});

test('a bill that a colleague pays meanwhile is only deleted at the second press', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { entries } = await shop.call<EntryCreateResult>('POST', '/finance/entries', {
    type: 'expense',
    description: 'Aluguel',
    amountCents: 650_00,
    dueDate: '2026-08-10',
  });
  const path = `/finance/entries/${entries[0]?.id}`;
  await shop.open(`/financas/lancamentos?lancamento=${entries[0]?.id}`);
  const question = page.getByRole('alertdialog');
  async function deleteBill() {
    await page.getByRole('button', { name: 'Excluir', exact: true }).click();
    await question.getByRole('button', { name: 'Excluir' }).click();
    // On the first call the request is still held at the server, so the question has to close
    // without waiting for the answer.
    await expect(question).toBeHidden();
  }

  // Keeps the first DELETE waiting until `letGo` is called, so that the payment slips in between
  // the press and the deletion. With `times: 1`, the second attempt goes straight through.
  const letGo = shop.api.control.hold({ on: `DELETE ${path}`, times: 1 });
  await deleteBill();
  await shop.call('POST', `${path}/pay`, {});
  letGo();
  await expect(page.getByText(/Algo mudou em “Aluguel”, e nada foi feito/)).toBeVisible();
  await expect(page.getByRole('dialog').getByText('Pago', { exact: true })).toBeVisible();
  // The bill must still exist, and the payment must have stayed.
  expect(await shop.call<FinanceEntry>('GET', path)).toMatchObject({ status: 'paid' });

  // The user has now seen that the bill is paid, so this press counts.
  await deleteBill();
  await expect(page.getByText('Lançamento excluído')).toBeVisible();
});

test('bills that a colleague corrects meanwhile are paid at the second press', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // The Swedish locale writes a date as 2026-08-10, the form that the API takes. It is worked out
  // in the browser, so that "today" is the day of the page and not the one in UTC.
  const dueDate = await page.evaluate(() => new Date().toLocaleDateString('sv'));
  async function add(description: string) {
    const bill = { type: 'expense', description, amountCents: 100_00, dueDate };
    const { entries } = await shop.call<EntryCreateResult>('POST', '/finance/entries', bill);
    return `/finance/entries/${entries[0]?.id}`;
  }
  const [rent, light, water] = [await add('Aluguel'), await add('Luz'), await add('Água')];
  // Gives 0 for an unpaid bill, so one number tells both whether it was paid and at what amount.
  const amountPaid = async (path: string) => {
    const { status, amountCents } = await shop.call<FinanceEntry>('GET', path);
    return status === 'paid' ? amountCents : 0;
  };
  // The pattern fits both titles, that for one bill and that for several, so both halves of the
  // test share the locator.
  const sheet = page.getByRole('dialog', { name: /^(Registrar pagamento|Dar baixa)/ });
  const confirm = sheet.getByRole('button', { name: /^Confirmar/ });
  // The app loads the bills again when the user comes back to its window.
  const comeBack = () => page.evaluate(() => dispatchEvent(new Event('visibilitychange')));

  await shop.open('/financas/lancamentos');
  await page.getByRole('button', { name: 'Pagar Aluguel', exact: true }).click();
  await expect(confirm).toBeEnabled();
  // Raises the bill from R$ 100,00 to R$ 120,00 while the sheet is open. The sheet learns of it
  // only through `comeBack`.
  await shop.call('PATCH', rent, { amountCents: 120_00 });
  await comeBack();
  await expect(sheet.getByText('R$ 120,00')).toBeVisible();
  // A press this soon after the amount has changed may still be meant for the old one, so it must
  // pay nothing.
  await confirm.click();
  await expect(page.getByText(/Algo mudou em “Aluguel”, e nada foi feito/)).toBeVisible();
  expect(await amountPaid(rent)).toBe(0);
  // Lets enough time pass for the next press to count as meant for the new amount.
  await page.waitForTimeout(1_200);
  await confirm.click();
  await expect(page.getByText('Pagamento registrado')).toBeVisible();
  expect(await amountPaid(rent)).toBe(120_00);

  const gas = await add('Gás');
  // The bill for gas was added behind the page, so the list has to be loaded again before it can
  // be ticked.
  await comeBack();
  for (const bill of ['Luz', 'Água', 'Gás']) {
    await page.getByRole('checkbox', { name: `Selecionar ${bill}`, exact: true }).check();
  }
  await page.getByRole('button', { name: 'Dar baixa' }).click();
  // Three bills of R$ 100,00 each.
  await expect(sheet.getByText('R$ 300,00')).toBeVisible();
  await shop.call('PATCH', water, { amountCents: 130_00 });
  await shop.call('PATCH', gas, { dueDate: '2040-01-10' });
  await comeBack();
  // Water now costs R$ 130,00 and gas has dropped out, so R$ 100,00 and R$ 130,00 remain.
  await expect(sheet.getByText('R$ 230,00')).toBeVisible();
  await confirm.click();
  await expect(page.getByText(/Algo mudou em “Água”, e nada foi feito/)).toBeVisible();
  // Luz itself had not changed, yet it must stay unpaid too: the batch is refused as a whole.
  expect(await amountPaid(light)).toBe(0);
  await page.waitForTimeout(1_200);
  await confirm.click();
  await expect(page.getByText('2 baixas registradas')).toBeVisible();
  expect([await amountPaid(light), await amountPaid(water)]).toEqual([100_00, 130_00]);
  // The sheet no longer showed the bill that the colleague had postponed.
  expect(await amountPaid(gas)).toBe(0);
});

test('the form of a bill that a colleague pays meanwhile says so, and keeps what was typed', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const { entries } = await shop.call<EntryCreateResult>('POST', '/finance/entries', {
    type: 'expense',
    description: 'Aluguel',
    amountCents: 1_000_00,
    dueDate: '2026-08-10',
  });
  const path = `/finance/entries/${entries[0]?.id}`;
  await shop.open(`/financas/lancamentos?lancamento=${entries[0]?.id}`);
  await page.getByRole('button', { name: 'Editar' }).click();
  const form = page.getByRole('dialog', { name: 'Editar lançamento' });
  const amount = form.getByRole('textbox', { name: 'Valor' });
  const save = form.getByRole('button', { name: 'Salvar alterações' });
  await amount.fill('1.200,00');
  // Holds the save of this one bill, so that the payment reaches the server before it.
  const letGo = shop.api.control.hold({ on: `PATCH ${path}`, times: 1 });
  await save.click();
  // The button is disabled once the save is under way. Paying before that could let the form learn
  // of the payment too early.
  await expect(save).toBeDisabled();
  await shop.call('POST', `${path}/pay`, {});
  letGo();
  // The form shows the amount that was really paid, next to the typed one that it keeps.
  await expect(form.getByText('Já foi pago: R$ 1.000,00')).toBeVisible();
  await expect(amount).toHaveValue('1.200,00');
  await expect(form.getByRole('switch', { name: 'Já pago?' })).toBeChecked();
  // The held change must not have been applied: the paid bill still stands at R$ 1.000,00, not at
  // the typed R$ 1.200,00.
  expect(await shop.call<FinanceEntry>('GET', path)).toMatchObject({ amountCents: 1_000_00 });
});
