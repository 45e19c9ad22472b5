import type { PaperWidth } from '@torvi/contracts';

type ThermalPaper = Exclude<PaperWidth, 'a4'>;

export const thermalPaperMm: Record<ThermalPaper, number> = { '58mm': 58, '80mm': 80 };

const mmPerPixel = 25.4 / 96;

export const paperPixels = (paper: PaperWidth) =>
  (paper === 'a4' ? 210 : thermalPaperMm[paper]) / mmPerPixel;

/**
 * Returns the CSS `@page` rule for a paper size. On a roll, the page is as long as the receipt, plus 4 mm for the
 * cutter.
 */
export function pageRule(paper: PaperWidth, receiptPixels: number | undefined): string {
  if (paper === 'a4') return '@page{size:A4;margin:0}';
  const heightMm = receiptPixels === undefined ? 200 : Math.ceil(receiptPixels * mmPerPixel) + 4;
  return `@page{size:${thermalPaperMm[paper]}mm ${heightMm}mm;margin:0}`;
}
