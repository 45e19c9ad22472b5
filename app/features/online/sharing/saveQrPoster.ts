import { saveFile } from '#core/browser/saveFile.ts';
import { drawQrCode } from '#core/qr/drawQrCode.ts';
import { darkenUntilContrast, INK_HEX, WHITE_HEX } from '../shared/colors.ts';
import { stripUrlScheme } from '../shared/stripUrlScheme.ts';
import type { QrLink } from './printQrPage.ts';

const width = 1_080;
const height = 1_350;
const textWidth = 960;
const qrWidth = 760;

/** Downloads an image with the catalogue's QR code, for social media, messages and print shops. */
export async function saveQrPoster({ url, storeName, color }: QrLink): Promise<void> {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('Seu navegador não permite gerar a imagem.');

  const setFont = (font: string) => {
    pen.font = `${font} Inter, "Segoe UI", Roboto, Arial, sans-serif`;
  };
  function write(text: string, baseline: number, font: string, fill: string) {
    if (!pen) return;
    setFont(font);
    pen.fillStyle = fill;
    pen.fillText(fitTextToWidth(pen, text, textWidth), width / 2, baseline);
  }

  pen.fillStyle = WHITE_HEX;
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = darkenUntilContrast(color);
  pen.fillRect(0, 0, width, 230);
  pen.textAlign = 'center';
  write(storeName, 120, '800 64px', WHITE_HEX);
  write('Nosso catálogo online', 178, '500 34px', WHITE_HEX);
  pen.drawImage(drawQrCode(url, qrWidth), (width - qrWidth) / 2, 290);
  write('Aponte a câmera do celular', 1_140, '700 44px', INK_HEX);

  // A URL that is cut off is useless, so a long one gets a smaller font instead.
  const address = stripUrlScheme(url);
  const font = ['500 32px', '500 28px'].find((larger) => {
    setFont(larger);
    return pen.measureText(address).width <= textWidth;
  });
  write(address, 1_205, font ?? '500 24px', '#55555F');

  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
  if (!picture) throw new Error('Não foi possível gerar a imagem.');
  saveFile(picture, 'qrcode-catalogo.png');
}

/** Shortens a text with an ellipsis until it is no wider than `room` pixels. Keeps at least three characters. */
export function fitTextToWidth(
  pen: Pick<CanvasRenderingContext2D, 'measureText'>,
  text: string,
  room: number,
): string {
  const fits = (part: string) => pen.measureText(part).width <= room;
  if (fits(text)) return text;
  let start = text;
  while (start.length > 3 && !fits(`${start}…`)) start = start.slice(0, -1);
  return `${start}…`;
}
