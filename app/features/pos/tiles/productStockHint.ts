import {
  countOptionValues,
  formatQuantity,
  joined,
  type PosProduct,
  type PosVariant,
  verbOf,
} from '@torvi/contracts';
import { activeVariants } from '../variants/activeVariants.ts';
import { totalStock } from '../variants/variantChoice.ts';
import { variantDimensions } from '../variants/variantDimensions.ts';

export const hintClasses = {
  muted: 'text-ink-3',
  warning: 'font-semibold text-warning',
  danger: 'font-semibold text-danger',
};

interface StockHint {
  text: string;
  tone: keyof typeof hintClasses;
}

const hints = new WeakMap<PosProduct, StockHint | 'none'>();

/**
 * Returns a short text about the stock or the variants of a product. Cached until the product changes. Undefined: the
 * product has neither stock control nor variants.
 */
export function productStockHint(product: PosProduct): StockHint | undefined {
  let hint = hints.get(product);
  if (!hint) {
    hint = hintFor(product) ?? 'none';
    hints.set(product, hint);
  }
  return hint === 'none' ? undefined : hint;
}

function hintFor(product: PosProduct): StockHint | undefined {
  const variants = activeVariants(product);
  if (product.manageStock) {
    const total = variants.length > 0 ? totalStock(variants) : product.stock;
    if (total <= 0) return { text: 'Esgotado', tone: 'danger' };
    const left = `${verbOf(total, 'Resta', 'Restam')} ${formatQuantity(total)}`;
    if (total <= 3) return { text: left, tone: 'warning' };
  }
  if (variants.length > 0) return { text: choiceText(product, variants), tone: 'muted' };
  if (!product.manageStock) return undefined;
  return { text: `${formatQuantity(product.stock)} em estoque`, tone: 'muted' };
}

/** Maximum length of a hint that fits on a tile on phones, not counting spaces. */
const mostLetters = 11;
const fits = (text = '') => text !== '' && text.replaceAll(' ', '').length <= mostLetters;

/** Describes the variants in as much detail as fits on a tile: "3 cores · P a GG", "P M G" or "33/34 a 39/40". */
function choiceText(product: PosProduct, variants: readonly PosVariant[]): string {
  const dimensions = variantDimensions(product, variants);
  const sizes = dimensions?.find(({ kind }) => kind === 'size');
  const available = variants.filter(({ stock }) => !product.manageStock || stock > 0);
  const sizesLeft = sizes?.values.filter((size) =>
    available.some(({ values }) => values?.[sizes.index] === size),
  );

  const range = sizesLeft && [...new Set([sizesLeft[0], sizesLeft.at(-1)])].join(' a ');
  const main = dimensions?.find(({ kind }) => kind !== 'size') ?? sizes;
  const count = countOptionValues(main?.values.length ?? variants.length, main?.label);
  const full = main === sizes ? sizesLeft?.join(' ') : joined(' · ', [count, range]);
  return [full, range].find(fits) ?? count;
}
