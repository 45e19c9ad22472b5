import { type Product, roundQty, sumOf } from '@torvi/contracts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

/** What a new product will begin with. */
function initialBalance({ variants, initialStock }: ProductFormValues): number {
  if (variants.length === 0) return initialStock;
  return roundQty(sumOf(variants, (row) => row.stock));
}

export function initialStockText(values: ProductFormValues): string {
  if (!values.manageStock) return 'Produto sem controle de estoque';
  return `Estoque de ${formatStockQty(initialBalance(values), values.unit)} adicionado ao produto`;
}

/** The stock as the tab shows it: saved, or still in the form of a new product. */
export function stockOf(product: Product | undefined, values: ProductFormValues) {
  const { manageStock, minStock, unit, variants } = product ?? values;
  return {
    manageStock,
    minStock,
    unit,
    hasVariants: variants.length > 0,
    stock: product ? product.stock : initialBalance(values),
  };
}
