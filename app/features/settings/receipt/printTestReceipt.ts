import type { PaperWidth } from '@torvi/contracts';
import { pageRule, thermalPaperMm } from '#core/browser/paper.ts';
import { printMarkup } from '#core/browser/printMarkup.ts';
import sampleStyles from './sampleReceipt.css?inline';

/** Sends the sample on screen to the printer. */
export function printTestReceipt(sample: HTMLElement, paper: PaperWidth) {
  const isSheet = paper === 'a4';
  const page = isSheet ? '@page{size:A4;margin:12mm}' : pageRule(paper, sample.offsetHeight);
  printMarkup({
    title: 'Recibo de teste',
    body: sample.outerHTML,
    styles: `${sampleStyles}${page}body{margin:0}img{max-width:100%}`,
    widthMm: isSheet ? undefined : thermalPaperMm[paper],
    // The shell tells the user by itself what became of it.
  }).catch(() => {});
}
