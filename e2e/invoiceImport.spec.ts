/*
 * Takes an invoice file through the import page, from rejected files to a draft purchase with the
 * invoice's total. The invoice is generated in memory with two lines, one matched to a variant by
 * hand and one left without a product. Importing the same file a second time must lead to the
 * existing purchase.
 */
import { invoiceXml } from '@torvi/local-api/testing/invoiceXml.ts';
import { expect, test } from './shop.ts';

const invoice = invoiceXml({
  number: '7781',
  lines: [
    { name: 'LEGGING CINTURA ALTA PRETA', unit: 'JG', quantity: '4', total: '208.00' },
    { name: 'PORTA CELULAR PARA CORRIDA', quantity: '10', total: '95.00' },
  ],
  // Total: 303.00 + 18.50 + 4.35 = 325.85.
  totals: { vProd: '303.00', vFrete: '18.50', vIPI: '4.35', vNF: '325.85' },
});
/**
 * The capital ending and the empty type are deliberate inputs: the page has to accept the file
 * without help from either.
 */
const file = (text: string, name = 'nota.XML') => ({
  name,
  mimeType: '',
  buffer: Buffer.from(text),
});

test('an invoice is taken in, looked through and found as a draft with its total', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/estoque/compras/importar');
  const input = page.getByLabel('XML da nota', { exact: true });
  await input.setInputFiles(file('%PDF', 'danfe.pdf'));
  await expect(page.getByText('O PDF (DANFE) não serve.')).toBeVisible();
  // The first 700 characters are XML that breaks off, which must be told apart from a file of the
  // wrong kind.
  await input.setInputFiles(file(invoice.slice(0, 700)));
  await expect(page.getByText('está incompleto ou danificado')).toBeVisible();

  await input.setInputFiles(file(invoice));
  await expect(page.getByRole('heading', { name: '2 itens na nota' })).toBeVisible();
  await expect(page.getByText('R$ 325,85')).toBeVisible();
  const legging = page.getByRole('listitem').filter({ hasText: '1. LEGGING' });
  await expect(legging).toContainText('escolha a variação');
  await legging.getByRole('button', { name: 'Escolher variação' }).click();
  const variants = page.getByRole('dialog', { name: 'Escolher a variação' });
  // `\b` ends the match after the letter, so a name that merely begins with M doesn't fit.
  await variants.getByRole('button', { name: /^M\b/ }).click();
  await variants.getByRole('button', { name: /^Usar/ }).click();
  await expect(legging).toContainText('Escolhido por você');
  // Settles how many pieces one invoiced unit holds: 4 JG at 1 each become 4 UN.
  await legging.getByRole('button', { name: '1 JG é 1 un.' }).click();
  await expect(legging).toContainText('4 UN');
  await page
    .getByRole('listitem')
    .filter({ hasText: '2. PORTA' })
    .getByRole('button', { name: 'Cadastrar depois' })
    .click();

  await page.getByRole('button', { name: 'Continuar para a compra' }).click();
  await expect(page).toHaveURL(/\/estoque\/compras\/[\da-f-]{36}$/);
  await expect(page.getByLabel('Número da nota')).toHaveValue('7781');
  await expect(page.getByText('Unidade diferente')).toBeHidden();
  await shop.open('/estoque/compras');
  const draft = page.getByRole('row').filter({ hasText: 'NF 7781' });
  await expect(draft).toContainText('Rascunho');
  // The draft carries 325,85 with freight and tax. The lines alone would give 208,00 + 95,00 =
  // 303,00.
  await expect(draft).toContainText('R$ 325,85');

  // Importing the same file again shows a link to the existing purchase.
  await shop.open('/estoque/compras/importar');
  await input.setInputFiles(file(invoice));
  await expect(page.getByRole('link', { name: /^Abrir a compra #/ })).toBeVisible();
});
