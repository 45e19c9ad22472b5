import type { PosProduct, Product } from '@torvi/contracts';
import { NewProductSheet } from '#features/products/shared/NewProductSheet.tsx';
import type { SheetControl } from '../shared/SheetControl.ts';

interface QuickProductSheetProps extends SheetControl {
  /** Initial name and category in the form. */
  product: { name: string; categoryId: string | null };
  onCreated: (product: PosProduct) => void;
}

export function QuickProductSheet({ onCreated, ...sheet }: QuickProductSheetProps) {
  return (
    <NewProductSheet
      {...sheet}
      submitLabel="Cadastrar e adicionar à venda"
      needsPrice
      onCreated={(product) => onCreated(asPosProduct(product))}
    />
  );
}

function asPosProduct(product: Product): PosProduct {
  return {
    id: product.id,
    name: product.name,
    code: product.code,
    barcode: product.barcode,
    priceCents: product.priceCents,
    promoPriceCents: product.promoPriceCents,
    unit: product.unit,
    categoryId: product.categoryId,
    isFeatured: product.isFeatured,
    manageStock: product.manageStock,
    stock: product.stock,
    thumbUrl: product.thumbUrl,
    variants: [],
  };
}
