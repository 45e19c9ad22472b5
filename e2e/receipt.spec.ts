/*
 * Checks the receipt page on paper and by its payment code. `receiptOf` signs in, switches Pix on,
 * creates an order through the API and returns the data of its receipt, which the tests then hold
 * against the rendered page. One test measures elements and PDF pages for three paper sizes, the
 * other decodes the QR code from the picture itself.
 */
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { Order, ReceiptData } from '@torvi/contracts';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { expect, type Shop, test } from './shop.ts';

const decoder = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm');

/** An order with the longest names and largest amounts that the server accepts, most of it unpaid. */
const unwieldyOrder = {
  complete: false,
  items: [
    {
      name: 'Conjunto de compressão com recortes em tule '.repeat(3),
      unitPriceCents: 9_999_999_99,
    },
    { name: 'Anticonstitucionalissimamente'.repeat(4), unitPriceCents: 89_90 },
    ...Array.from({ length: 40 }, () => ({ name: 'Meia', unitPriceCents: 12_90 })),
  ].map((item) => ({ ...item, quantity: 2 })),
  discount: { type: 'fixed', value: 1_000_000_00 },
  discountReason: 'Clientedesdeaaberturadaprimeiralojanaavenida',
};

async function receiptOf(shop: Shop, order: object): Promise<ReceiptData> {
  await shop.signIn();
  const pix = { enabled: true, keyType: 'email', key: 'pix@loja.example' };
  await shop.call('PATCH', '/company/settings/payment', { pix });
  const { id } = await shop.call<Order>('POST', '/orders', order);
  return shop.call('GET', `/orders/${id}/receipt`);
}

test('a receipt fits its paper, whatever was sold', async ({ page, shop }) => {
  const { order } = await receiptOf(shop, unwieldyOrder);
  await shop.open(`/recibo/${order.id}`);

  // Each row holds the paper, its width, the width that can be printed on, and whether it is a
  // roll, which must not be split into pages.
  for (const [paper, widthMm, printedMm, isRoll] of [
    ['58mm', 58, 48, true],
    ['80mm', 80, 72, true],
    ['A4', 210, 210, false],
  ] as const) {
    await page.getByRole('radio', { name: paper }).click();
    const cut = await page.getByRole('article').evaluate((receipt, reachMm) => {
      const { left, right } = receipt.getBoundingClientRect();
      // CSS counts 96 pixels to the inch of 25.4 mm. For 48 mm that is 181.4 pixels, so parts may
      // reach 90.7 to either side of the middle, plus half a pixel for rounding.
      const reach = (reachMm * 96) / 25.4 / 2 + 0.5;
      const middle = (left + right) / 2;
      const parts = [...receipt.querySelectorAll('p, span, td, th, h2, h3, img')];
      return parts.filter((part) => {
        const box = part.getBoundingClientRect();
        return box.left < middle - reach || box.right > middle + reach;
      }).length;
    }, printedMm);
    expect(cut, paper).toBe(0);

    // Latin-1 turns each byte into one character, so the page sizes can be found as text among the
    // binary parts. They are in points, 72 to the inch: 58 mm is about 164.4.
    const printed = (await page.pdf({ preferCSSPageSize: true })).toString('latin1');
    const pages = [...printed.matchAll(/\/MediaBox \[0 0 ([\d.]+)/g)];
    expect((Number(pages[0]?.[1]) / 72) * 25.4, paper).toBeCloseTo(widthMm, 0);
    if (isRoll) expect(pages, paper).toHaveLength(1);
  }
});

test('the printed code pays what is due', async ({ page, shop }) => {
  const items = [{ name: 'Ajuste', quantity: 1, unitPriceCents: 80_00 }];
  const { order, pix } = await receiptOf(shop, { complete: false, items });
  await shop.open(`/recibo/${order.id}`);
  const picture = await page.getByAltText('QR Code Pix').getAttribute('src');

  // Has to come before the first read, so that the decoder uses the module from disk.
  prepareZXingModule({ overrides: { wasmBinary: (await readFile(decoder)).buffer } });
  const png = Buffer.from(picture?.split(',')[1] ?? '', 'base64');
  const [code] = await readBarcodes(png, { formats: ['QRCode'] });
  expect(code?.text).toBe(pix?.payload);
  // The amount is field 54, followed by its length 05 and the text `80.00`. This line also fails
  // if both sides of the comparison above are undefined.
  expect(code?.text).toContain('540580.00');
});
