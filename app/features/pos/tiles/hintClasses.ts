/*
 * Maps the tone of a stock hint to its text classes.
 */
import type { StockHint } from './productStockHint.ts';

export const hintClasses: Record<StockHint['tone'], string> = {
  muted: 'text-ink-3',
  warning: 'font-semibold text-warning',
  danger: 'font-semibold text-danger',
};
