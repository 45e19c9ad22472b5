/*
 * Prints what is inside the given element, on a page made for the chosen paper.
 */
import type { PaperWidth } from '@torvi/contracts';
import { pageRule, thermalPaperMm } from '#core/browser/paper.ts';
import { printMarkup } from '#core/browser/printMarkup.ts';
import {
  blankPage,
  receiptPrintStyles,
} from '#features/orders/shared/receipt/receiptPrintStyles.ts';

/**
 * The sample has to be laid out when this is called, since its offsetHeight goes into the page
 * rule. A4 passes no width in millimetres.
 */
export function printTestReceipt(sample: HTMLElement, paper: PaperWidth): Promise<void> {
  return printMarkup({
    title: 'Recibo de teste',
    body: sample.innerHTML,
    styles: receiptPrintStyles + pageRule(paper, sample.offsetHeight) + blankPage,
    widthMm: paper === 'a4' ? undefined : thermalPaperMm[paper],
  });
}
