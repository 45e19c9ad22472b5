// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { printTestReceipt } from './printTestReceipt.ts';

/**
 * Hoisted above the imports, so that the desktop bridge is already on window if an imported module
 * looks for it while loading.
 */
const printHtml = vi.hoisted(() => {
  const print = vi.fn(async () => {});
  window.torviDesktop = { isDesktop: true, printHtml: print };
  return print;
});

// The empty options of A4 also match a widthMm that is undefined, since this matcher ignores
// undefined properties.
test.each([
  { paper: '80mm', page: '@page{size:80mm ', options: { widthMm: 80 } },
  { paper: 'a4', page: '@page{size:A4;', options: {} },
] as const)('the desktop shell is told the width of $paper', ({ paper, page, options }) => {
  const sample = document.createElement('div');
  sample.innerHTML = '<article>Recibo de venda</article>';
  printTestReceipt(sample, paper);
  expect(printHtml).toHaveBeenLastCalledWith(expect.stringContaining(page), options);
  expect(printHtml).toHaveBeenLastCalledWith(
    expect.stringContaining('<body><article>Recibo de venda</article></body>'),
    options,
  );
});
