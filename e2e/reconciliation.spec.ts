/*
 * Takes bank statements through the reconciliation page: a file is uploaded, and its lines are
 * matched with entries, booked as new ones, ignored, and released again. `line` and `fileOf` build
 * a small OFX file in memory. The first test takes day and amount from a bill of the store, so
 * that a match exists, and asks the server for the bill's status after matching and undoing, since
 * the page alone wouldn't prove that the books have changed.
 */
import type { EntryListPage, FinanceEntry } from '@torvi/contracts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './shop.ts';

/**
 * OFX writes dates without dashes, so 2026-01-05 becomes 20260105. The inner elements have no
 * closing tags, which its SGML form allows.
 */
const line = (day: string, amount: string, text: string) =>
  `<STMTTRN><DTPOSTED>${day.replaceAll('-', '')}<TRNAMT>${amount}<MEMO>${text}</STMTTRN>`;

/**
 * The MIME type is left empty, so the page has to accept the file without its help.
 */
const fileOf = (...movements: string[]) => ({
  name: 'extrato.ofx',
  mimeType: '',
  buffer: Buffer.from(`<OFX><BANKTRANLIST>${movements.join('')}</BANKTRANLIST></OFX>`),
});

test('lines of a bank statement find their place in the books, and leave it again', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // The counts in the tabs and messages below assume that no other lines exist.
  shop.api.db.exec('delete from finance_statement_lines');
  const late = '/finance/entries?type=expense&status=overdue&q=Energia';
  const [bill] = (await shop.call<EntryListPage>('GET', late)).items as [FinanceEntry];
  const statusOfBill = async () =>
    (await shop.call<FinanceEntry>('GET', `/finance/entries/${bill.id}`)).status;
  // Money that leaves the account is negative. The first line has the bill's due date and amount
  // but a different text, so the text can't be what matches them. The second is booked as a new
  // entry later.
  const statement = fileOf(
    line(bill.dueDate, `-${bill.amountCents / 100}`, 'PAGTO LUZ E FORCA'),
    line(bill.dueDate, '-35.90', 'TARIFA PACOTE SERVICOS'),
  );
  const upload = page.getByLabel('Arquivo do extrato', { exact: true });
  const tab = (name: string) => page.getByRole('tab', { name });
  const row = (text: string) => page.getByRole('listitem').filter({ hasText: text });

  await shop.open('/financas/conciliacao');
  await upload.setInputFiles(statement);
  await expect(page.getByText('2 linhas novas', { exact: true })).toBeVisible();
  await expectAccessible(page, 'lines to reconcile');

  await row('LUZ E FORCA').getByRole('button', { name: 'Conciliar' }).click();
  await expect(row('LUZ E FORCA')).toBeHidden();
  await expect(tab('Conciliadas 1')).toBeVisible();
  expect(await statusOfBill()).toBe('paid');
  await tab('Conciliadas').click();
  await expect(row('LUZ E FORCA')).toContainText(`Casado com: ${bill.description}`);
  await row('LUZ E FORCA').getByRole('button', { name: 'Desfazer' }).click();
  await expect(page.getByText('Nenhuma linha conciliada')).toBeVisible();
  // Undoing opens the bill again. Its status reads `pending`, although the filter above found it
  // as overdue.
  expect(await statusOfBill()).toBe('pending');

  await tab('A conciliar 2').click();
  await row('TARIFA').getByRole('button', { name: 'Lançar' }).click();
  const sheet = page.getByRole('dialog', { name: 'Lançar despesa' });
  await sheet.getByLabel('Descrição').fill('Tarifa do banco');
  // The row behind the dialog has a button of the same name, hence the search within `sheet`.
  await sheet.getByRole('button', { name: 'Lançar' }).click();
  await expect(row('TARIFA')).toBeHidden();
  await tab('Conciliadas 1').click();
  await expect(row('TARIFA')).toContainText('Lançado: Tarifa do banco');

  // Uploads the same file again. Both lines are recognised and the one already booked stays
  // booked, so one line is left to reconcile instead of two.
  await upload.setInputFiles(statement);
  await expect(page.getByText('Nenhuma linha nova · 2 já importadas')).toBeVisible();
  await expect(tab('A conciliar 1')).toBeVisible();
});

test('a deposit becomes a transfer of its day, which its line then finds', async ({
  page,
  shop,
}) => {
  await shop.signUp();
  // A transfer needs one account to leave and one to arrive in, so another is added before the
  // page loads.
  await shop.call('POST', '/finance/accounts', { name: 'Banco' });
  await shop.open('/financas/conciliacao');
  const deposit = fileOf(line('2026-01-05', '500.00', 'DEPOSITO'));
  await page.getByLabel('Arquivo do extrato', { exact: true }).setInputFiles(deposit);
  await page.getByRole('button', { name: 'Escolher para DEPOSITO' }).click();
  await page.getByRole('button', { name: 'Ignorar linha' }).click();
  await expect(page.getByText('Tudo conciliado')).toBeVisible();
  // An ignored line counts as settled, so it has to be released before it can be booked.
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await page.getByRole('button', { name: 'Lançar' }).click();
  await page.getByRole('button', { name: 'Nova transferência' }).click();

  const sheet = page.getByRole('dialog', { name: 'Nova transferência' });
  // Amount and day are filled in from the statement line, not from the current date.
  await expect(sheet.getByLabel('Valor')).toHaveValue('500,00');
  await expect(sheet.getByLabel('Data')).toHaveValue('2026-01-05');
  await sheet.getByLabel('Sai de').selectOption({ index: 1 });
  await sheet.getByRole('button', { name: 'Transferir' }).click();
  await page.getByRole('button', { name: 'Conciliar DEPOSITO' }).click();
  await expect(page.getByText('Tudo conciliado')).toBeVisible();
});
