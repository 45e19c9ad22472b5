import { encode } from 'uqr';

/** A text as a QR code on a square of its own. It throws for texts that are too long for one. */
export function drawQrCode(text: string, width: number): HTMLCanvasElement {
  const { data: rows, size } = encode(text, { ecc: 'M', border: 1 });
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = width;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('Seu navegador não permite gerar a imagem.');

  // Cameras want it dark on white, whatever surrounds it.
  pen.fillStyle = '#FFFFFF';
  pen.fillRect(0, 0, width, width);
  // Black-and-white printers turn any other dark colour into a grid of dots.
  pen.fillStyle = '#000000';
  // Whole pixels, so that every module is as large as the others.
  const scale = Math.max(Math.floor(width / size), 1);
  const margin = Math.floor((width - size * scale) / 2);
  for (const [y, row] of rows.entries()) {
    for (const [x, isDark] of row.entries()) {
      if (isDark) pen.fillRect(margin + x * scale, margin + y * scale, scale, scale);
    }
  }
  return canvas;
}
