/*
 * Checks how typing, pressing and dragging work in four number fields: an arriving quantity, a
 * discount, a length and a delivery fee. Each `open…` function brings the page to the point where
 * its field already has a value, and returns that field. The shared test then replaces the value,
 * inserts a digit in front and overwrites the last one. It aims the mouse by measured text
 * positions, which must be measured again after each change of the text.
 */
import type { Locator, Page } from '@playwright/test';
import { barcodeReader } from './barcodeReader.ts';
import { expect, type Shop, test } from './shop.ts';

const bag = 'Bolsa de academia preta';
const ribbon = 'Elástico para cabelo';

const sell = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^Adicionar ${name}`) }).click();

async function openStockEntry(page: Page, shop: Shop) {
  await shop.open('/produtos?aba=estoque&q=barra');
  await page.getByRole('row', { name: 'Proteína em barra cacau' }).hover();
  await page.getByRole('button', { name: 'Entrada de Proteína em barra cacau' }).click();
  return page.getByRole('textbox', { name: 'Quantidade' });
}

async function openDiscount(page: Page, shop: Shop) {
  await shop.open('/vender');
  await sell(page, bag);
  await page.keyboard.press('F6');
  // Applying 5% first gives the field an old value when the discount is opened for the second
  // time.
  await page.getByRole('button', { name: '5%', exact: true }).click();
  await page.getByRole('button', { name: /^Aplicar/ }).click();
  await page.keyboard.press('F6');
  return page.getByRole('textbox', { name: 'Desconto em porcentagem' });
}

async function openLength(page: Page, shop: Shop) {
  await shop.open('/vender');
  await sell(page, ribbon);
  await page.getByRole('textbox', { name: 'Quanto?' }).fill('1');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: new RegExp(`^Editar ${ribbon}`) }).click();
  return page.getByRole('textbox', { name: 'Quantidade' });
}

async function openFee(page: Page, shop: Shop) {
  await shop.open('/vender');
  await sell(page, bag);
  await page.getByRole('button', { name: 'Entrega', exact: true }).click();
  await page.getByRole('radio', { name: /^Entrega/ }).click();
  return page.getByLabel('Taxa de entrega');
}

/** Returns the start and end of a field's text, in pixels from the field's top left corner. */
function textEdges(field: Locator) {
  // The text inside an input has no box of its own to ask for, so its width is measured on a
  // canvas with the same font. In a centered field 100 pixels wide, a text of 20 starts at 40 and
  // ends at 60. Any other text is taken to start after the left padding.
  return field.evaluate((input: HTMLInputElement) => {
    const { fontSize, fontFamily, textAlign, paddingLeft } = getComputedStyle(input);
    const box = input.getBoundingClientRect();
    const canvas = document.createElement('canvas').getContext('2d');
    if (!canvas) throw new Error('No canvas');
    canvas.font = `${fontSize} ${fontFamily}`;
    const { width } = canvas.measureText(input.value);
    const indent =
      textAlign === 'center' ? (box.width - width) / 2 : Number.parseFloat(paddingLeft);
    const y = box.height / 2;
    return { start: { x: indent, y }, end: { x: indent + width, y } };
  });
}

const beside = ({ x, y }: { x: number; y: number }, pixels: number) => ({ x: x + pixels, y });

// The fee fills up from the cents, so typing 5 gives 0,05. A 7 in front makes it 70,05, and a 2 in
// place of the last digit 70,02. The other fields go from 5 to 75 to 72.
for (const { what, open, first, added, corrected } of [
  { what: 'quantity that arrives', open: openStockEntry, first: '5', added: '75', corrected: '72' },
  { what: 'discount', open: openDiscount, first: '5', added: '75', corrected: '72' },
  { what: 'length', open: openLength, first: '5', added: '75', corrected: '72' },
  { what: 'fee', open: openFee, first: '0,05', added: '70,05', corrected: '70,02' },
]) {
  test(`a press on the old ${what} lets typing replace it, later ones and dragging correct it`, async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    const field = await open(page, shop);
    const old = await textEdges(field);
    // Several presses before any typing must still leave the whole old value to be replaced.
    for (const _press of [1, 2, 3]) await field.click({ position: beside(old.start, 3) });
    await page.keyboard.type('5');
    await expect(field).toHaveValue(first);

    const typed = await textEdges(field);
    await field.click({ position: beside(typed.start, 1) });
    await page.keyboard.type('7');
    await expect(field).toHaveValue(added);

    await page.keyboard.press('Tab');
    await page.keyboard.press('Shift+Tab');
    const again = await textEdges(field);
    // The drag begins just right of the text and ends 9 pixels left of its end, to select the last
    // digit alone.
    await field.hover({ position: beside(again.end, 2) });
    await page.mouse.down();
    await field.hover({ position: beside(again.end, -9) });
    await page.mouse.up();
    await page.keyboard.type('2');
    await expect(field).toHaveValue(corrected);
  });
}

test('a barcode scanned into a discount or a length leaves it as it was, to be replaced', async ({
  page,
  shop,
}) => {
  const scan = await barcodeReader(page, '2000000029009');
  await shop.signIn();
  for (const [open, before] of [
    [openLength, '1'],
    [openDiscount, '5'],
  ] as const) {
    const field = await open(page, shop);
    await field.focus();
    await scan();
    await expect(field).toHaveValue(before);
    // The 8 must replace the old value, not join it as 18 or 58.
    await page.keyboard.type('8');
    await expect(field).toHaveValue('8');
  }
});
