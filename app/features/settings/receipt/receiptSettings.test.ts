// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { storeAddress } from '../shared/storeAddress.ts';
import { printTestReceipt } from './printTestReceipt.ts';

/**
 * Has to run before the imports: a module that reads the bridge while loading would otherwise find
 * none.
 */
const printHtml = vi.hoisted(() => {
  const print = vi.fn(async () => {});
  window.torviDesktop = { isDesktop: true, printHtml: print };
  return print;
});

/**
 * Every part unknown, so that a case names only the parts it is about.
 */
const nothing = {
  street: null,
  number: null,
  complement: null,
  district: null,
  city: null,
  state: null,
};

// The blank number ' ' must vanish together with its comma, leaving just "Santos". With no parts
// at all the result is null, not an empty string.
test.each([
  {
    known: {
      street: 'Rua A',
      number: '10',
      complement: 'Loja 2',
      district: 'Centro',
      city: 'Campinas',
      state: 'SP',
    },
    text: 'Rua A, 10 - Loja 2, Centro, Campinas/SP',
  },
  { known: { number: ' ', city: 'Santos' }, text: 'Santos' },
  { known: {}, text: null },
])('$text', ({ known, text }) => {
  // The known parts come last in the spread, so they replace the nulls.
  expect(storeAddress({ ...nothing, ...known })).toBe(text);
});

test.each([
  { paper: '80mm', page: '@page{size:80mm ', options: { widthMm: 80 } },
  { paper: 'a4', page: '@page{size:A4;', options: {} },
] as const)('the desktop shell is told the width of $paper', ({ paper, page, options }) => {
  const sample = document.createElement('article');
  sample.textContent = 'Venda nº 1024';
  // Not awaited, so the checks below pass only if printHtml is reached synchronously.
  printTestReceipt(sample, paper);
  expect(printHtml).toHaveBeenLastCalledWith(expect.stringContaining(page), options);
  expect(printHtml).toHaveBeenLastCalledWith(
    expect.stringContaining('<body><article>Venda nº 1024</article></body>'),
    options,
  );
});
