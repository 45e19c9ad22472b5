export { default as receiptPrintStyles } from './receipt.css?inline';

/** The page around the receipt, on paper. */
export const blankPage = 'html,body{margin:0;background:#fff}';
