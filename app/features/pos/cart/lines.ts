import { chargedPriceCents, type PosProduct, roundQty } from '@torvi/contracts';
import { type CartLine, newSale, type Sale } from './sale.ts';

/**
 * Returns the product's cart line with `quantity` added. If the cart already has such a line, the line keeps its price.
 */
export function addedLine(
  lines: readonly CartLine[],
  product: PosProduct,
  variantId: string | null,
  quantity: number,
): CartLine {
  const line = newLine(product, variantId);
  const present = lines.find(({ key }) => key === line.key);
  return present
    ? { ...present, quantity: roundQty(present.quantity + quantity) }
    : { ...line, quantity: roundQty(quantity) };
}

/** Updates lines with the current names, prices and stock of their products. Prices changed by hand stay. */
export function refreshedLines(
  lines: readonly CartLine[],
  products: readonly PosProduct[],
): CartLine[] {
  return lines.map((line) => {
    const product = products.find(({ id }) => id === line.productId);
    const now = product && newLine(product, line.variantId);
    if (now?.key !== line.key) return line;
    const { quantity, notes, unitPriceCents } = line;
    const isRepriced = unitPriceCents !== line.defaultPriceCents;
    return { ...now, quantity, notes, ...(isRepriced && { unitPriceCents }) };
  });
}

function newLine(product: PosProduct, variantId: string | null): CartLine {
  const variant = product.variants.find(({ id }) => id === variantId);
  const startingPriceCents = chargedPriceCents(product, variant);
  return {
    key: `${product.id}:${variant?.id ?? ''}`,
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    thumbUrl: product.thumbUrl,
    unit: product.unit,
    quantity: 1,
    listPriceCents: variant?.priceCents ?? product.priceCents,
    defaultPriceCents: startingPriceCents,
    unitPriceCents: startingPriceCents,
    categoryId: product.categoryId,
    manageStock: product.manageStock,
    stock: product.manageStock ? (variant ?? product).stock : null,
    notes: null,
  };
}

/**
 * Builds a line for an item that isn't a registered product. Each call creates a new key, so these lines never merge.
 */
export function customLine(name: string, unitPriceCents: number, quantity: number): CartLine {
  return {
    key: `custom:${Date.now()}:${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`,
    productId: null,
    variantId: null,
    name,
    variantName: null,
    thumbUrl: null,
    unit: 'un',
    quantity,
    listPriceCents: unitPriceCents,
    defaultPriceCents: unitPriceCents,
    unitPriceCents,
    categoryId: null,
    manageStock: false,
    stock: null,
    notes: null,
  };
}

/** Replaces the line that has the same key. If there is none, appends the new line. */
export function withLine(lines: readonly CartLine[], line: CartLine): CartLine[] {
  const isPresent = lines.some(({ key }) => key === line.key);
  return isPresent ? lines.map((each) => (each.key === line.key ? line : each)) : [...lines, line];
}

export function withQuantity(sale: Sale, key: string, quantity: number): Partial<Sale> {
  const rounded = roundQty(quantity);
  return rounded > 0
    ? { lines: changedLine(sale.lines, key, { quantity: rounded }) }
    : withoutLine(sale, key);
}

export function changedLine(
  lines: readonly CartLine[],
  key: string,
  change: Partial<CartLine>,
): CartLine[] {
  return lines.map((line) => (line.key === key ? { ...line, ...change } : line));
}

/** Removes a line. Removing the last line also resets the sale's details, except its id, customer and unknown codes. */
export function withoutLine(sale: Sale, key: string): Partial<Sale> {
  const lines = sale.lines.filter((line) => line.key !== key);
  if (lines.length > 0 || sale.lines.length === 0) return { lines };
  const { id, customer, unknownCodes } = sale;
  return { ...newSale(), id, customer, unknownCodes };
}

/**
 * Puts a removed line back. `before`: the sale before the removal. If the cart is still empty and no new sale has
 * begun, the discount, coupon and other details are restored too.
 */
export function withLineRestored(
  sale: Sale,
  line: CartLine,
  index: number,
  before: Partial<Sale>,
): Partial<Sale> {
  if (sale.lines.some(({ key }) => key === line.key)) return {};
  return {
    ...(sale.lines.length === 0 && sale.id === before.id && before),
    lines: sale.lines.toSpliced(Math.max(index, 0), 0, line),
  };
}

export type SoldQuantity = Pick<CartLine, 'key' | 'quantity'>;

/** Starts a new sale with the items that weren't sold: those added while the server was booking the last sale. */
export function newSaleFromUnsold(sale: Sale, sold: readonly SoldQuantity[]): Sale {
  const soldQuantities = new Map(sold.map(({ key, quantity }) => [key, quantity]));
  const lines = sale.lines.flatMap((line) => {
    const quantity = roundQty(line.quantity - (soldQuantities.get(line.key) ?? 0));
    return quantity > 0 ? { ...line, quantity } : [];
  });
  return { ...newSale(), lines };
}
