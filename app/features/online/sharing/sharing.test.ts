// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { printQrPage } from './printQrPage.ts';
import { fitTextToWidth } from './saveQrPoster.ts';

const printHtml = vi.hoisted(() => {
  const print = vi.fn<(html: string) => Promise<void>>(async () => {});
  window.torviDesktop = { isDesktop: true, printHtml: print };
  return print;
});
vi.mock('#core/qr/drawQrCode.ts', () => ({ drawQrCode: () => ({ toDataURL: () => 'data:,' }) }));

test('a name with signs of markup is printed as it reads, and a failure of the printer is told', async () => {
  const link = {
    url: 'https://loja.example/flor',
    storeName: 'Flor & <b>Cia</b>',
    color: '#1D4ED8',
  };
  await printQrPage(link);
  const page = new DOMParser().parseFromString(printHtml.mock.lastCall?.[0] ?? '', 'text/html');
  expect(page.title).toBe('QR Code | Flor & <b>Cia</b>');
  expect(page.querySelector('h1')?.textContent).toBe('Flor & <b>Cia</b>');
  expect(page.querySelector('.link')?.textContent).toBe('loja.example/flor');

  printHtml.mockRejectedValueOnce(new Error('Sem papel.'));
  await expect(printQrPage(link)).rejects.toThrow('Sem papel.');
});

test('a text too wide for the poster ends in an ellipsis', () => {
  // Each character is 10 pixels wide.
  const pen = { measureText: ({ length }: string) => ({ width: length * 10 }) as TextMetrics };
  expect(fitTextToWidth(pen, 'Flor e Cia', 100)).toBe('Flor e Cia');
  expect(fitTextToWidth(pen, 'Flor e Companhia', 100)).toBe('Flor e Co…');
  expect(fitTextToWidth(pen, 'Flores', 20)).toBe('Flo…');
});
