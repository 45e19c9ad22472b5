import { type Product, roundQty, sumOf } from '@torvi/contracts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

/** Returns the initial stock of a new product: the sum of its variants, if there are any. */
function initialBalance({ variants, initialStock }: ProductFormValues): number {
  if (variants.length === 0) return initialStock;
  return roundQty(sumOf(variants, (row) => row.stock));
}

export function initialStockText(values: ProductFormValues): string {
  if (!values.manageStock) return 'Produto sem controle de estoque';
  return `Estoque de ${formatStockQty(initialBalance(values), values.unit)} adicionado ao produto`;
}

/** Returns the stock data of the saved product, or of the form if the product is new. */
export function stockDetailsOf(product: Product | undefined, values: ProductFormValues) {
  const { manageStock, minStock, unit, variants } = product ?? values;
  return {
    manageStock,
    minStock,
    unit,
    hasVariants: variants.length > 0,
    stock: product ? product.stock : initialBalance(values),
  };
}
