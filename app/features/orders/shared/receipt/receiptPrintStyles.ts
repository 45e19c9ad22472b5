export { default as receiptPrintStyles } from './receipt.css?inline';

/** Styles of the printed page around the receipt. */
export const blankPage = 'html,body{margin:0;background:#fff}';
