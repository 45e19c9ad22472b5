import { encode } from 'uqr';

/** Draws a text as a QR code on a square canvas. Throws if the text is too long. */
export function drawQrCode(text: string, width: number): HTMLCanvasElement {
  const { data: rows, size } = encode(text, { ecc: 'M', border: 1 });
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = width;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('Seu navegador não permite gerar a imagem.');

  // Always dark on white, even in the dark theme, so that cameras can read the code.
  pen.fillStyle = '#FFFFFF';
  pen.fillRect(0, 0, width, width);
  // Pure black, because black-and-white printers print any other dark colour as a pattern of dots.
  pen.fillStyle = '#000000';
  // Whole pixels, so that all squares of the code have the same size.
  const scale = Math.max(Math.floor(width / size), 1);
  const margin = Math.floor((width - size * scale) / 2);
  for (const [y, row] of rows.entries()) {
    for (const [x, isDark] of row.entries()) {
      if (isDark) pen.fillRect(margin + x * scale, margin + y * scale, scale, scale);
    }
  }
  return canvas;
}
