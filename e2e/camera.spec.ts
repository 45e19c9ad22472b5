import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { products } from '@torvi/local-api/products/products.ts';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';
import { expect, test } from './shop.ts';

const encoder = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm');

async function pictureOf(text = '', format: 'EAN13' | 'QRCode'): Promise<string> {
  prepareZXingModule({ overrides: { wasmBinary: (await readFile(encoder)).buffer } });
  const { image } = await writeBarcode(text, { format, scale: 4, addQuietZones: true });
  if (!image) throw new Error(`No picture of ${text}`);
  return `data:image/png;base64,${Buffer.from(await image.arrayBuffer()).toString('base64')}`;
}

test('of all the codes that an upright phone sees, the counter sells the one in its frame', async ({
  page,
  shop,
}) => {
  const [bag, bar] = ['Bolsa de academia preta', 'Proteína em barra cacau'].map(
    (name) =>
      products.all(shop.api.db).find((product) => product.name === name)?.barcode ?? undefined,
  );
  const labels = [
    { picture: await pictureOf(bar, 'EAN13'), middle: 160 },
    { picture: await pictureOf('https://marca.example', 'QRCode'), middle: 440 },
    { picture: await pictureOf(bag, 'EAN13'), middle: 660 },
  ];
  await page.addInitScript((seen) => {
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 720, height: 1280 });
      const pen = canvas.getContext('2d');
      if (!pen) throw new Error('No canvas');
      const images = seen.map(({ picture, middle }) => {
        const image = Object.assign(new Image(), { src: picture });
        return { image, middle };
      });
      await Promise.all(images.map(({ image }) => image.decode()));
      // Draws the image again and again, since a camera keeps sending frames.
      setInterval(() => {
        pen.fillStyle = 'white';
        pen.fillRect(0, 0, canvas.width, canvas.height);
        for (const { image, middle } of images) {
          pen.drawImage(image, (canvas.width - image.width) / 2, middle - image.height / 2);
        }
      }, 50);
      return canvas.captureStream();
    };
  }, labels);
  await page.setViewportSize({ width: 360, height: 740 });
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: 'Ler código de barras com a câmera' }).click();
  await expect(page.getByText(/^Lido: /)).toHaveText(`Lido: ${bag}`);
});
