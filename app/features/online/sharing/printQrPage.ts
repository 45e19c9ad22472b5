import { escapeHtml } from '#core/browser/escapeHtml.ts';
import { printMarkup } from '#core/browser/printMarkup.ts';
import { drawQrCode } from '#core/qr/drawQrCode.ts';
import { darkenUntilContrast, INK_HEX, isHexColor } from '../shared/colors.ts';
import { stripUrlScheme } from '../shared/stripUrlScheme.ts';
import styles from './qrPage.css?inline';

/** Data for a printed page or an image with the catalogue's QR code. */
export interface QrLink {
  url: string;
  storeName: string;
  /** Primary colour of the store, used around the QR code. */
  color: string;
}

/** Width of the QR code in pixels, high enough for a sharp print. */
const qrWidth = 1_300;

/** Prints a page with the catalogue's QR code, for the counter or the shop window. */
export function printQrPage({ url, storeName, color }: QrLink): Promise<void> {
  return printMarkup({
    title: `QR Code | ${storeName}`,
    body: `<main>
  <h1>${escapeHtml(storeName)}</h1>
  <p class="lead">Veja nossos produtos e faça seu pedido pelo celular</p>
  <img src="${drawQrCode(url, qrWidth).toDataURL()}" alt="">
  <p class="call">Aponte a câmera do celular</p>
  <p class="link">${escapeHtml(stripUrlScheme(url))}</p>
</main>`,
    styles: `:root{--store:${isHexColor(color) ? darkenUntilContrast(color) : INK_HEX}}${styles}`,
  });
}
