import {
  isFractionalUnit,
  maxNameLength,
  type Product,
  type ProductListItem,
  type PurchaseItem,
  titleCaseIfAllCaps,
} from '@torvi/contracts';
import { remountOnOpen } from '@torvi/ui';
import { useState } from 'react';
import { ProductPickerSheet } from '#features/products/shared/ProductPickerSheet.tsx';
import { type CatalogLink, linkTo } from './catalogLink.ts';
import { VariantPickerSheet } from './VariantPickerSheet.tsx';

interface LinkToCatalogDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Item as described on the invoice. */
  article?: Pick<PurchaseItem, 'description' | 'note' | 'barcode' | 'unit'> | undefined;
  /** Product that the line is linked to now, if any. */
  productId?: string | null | undefined;
  variantId?: string | null | undefined;
  /** True: keeps the product and asks only for its variant. */
  startAtVariant?: boolean | undefined;
  onLinked: (link: CatalogLink) => void;
}

/** Asks which product of the store, and which variant of it, an invoice line refers to. */
export const LinkToCatalogDialog = remountOnOpen(
  ({
    open,
    onOpenChange,
    article,
    productId,
    variantId,
    startAtVariant,
    onLinked,
  }: LinkToCatalogDialogProps) => {
    const [pickedId, setPickedId] = useState<string>();
    const variantsOf = pickedId ?? (startAtVariant ? productId : null);

    function pickProduct(product: ProductListItem | Product) {
      if ('hasVariants' in product && product.hasVariants) {
        setPickedId(product.id);
        return;
      }
      onLinked(linkTo(product));
      onOpenChange(false);
    }

    return (
      <>
        <ProductPickerSheet
          open={open && !variantsOf}
          onOpenChange={onOpenChange}
          title="Vincular ao cadastro"
          description={article && `Na nota: ${article.description}`}
          sought={
            article && {
              name: titleCaseIfAllCaps(article.description).slice(0, maxNameLength),
              barcode: article.barcode,
              unit: soldIn(article.unit),
            }
          }
          onPick={pickProduct}
        />
        <VariantPickerSheet
          open={open && Boolean(variantsOf)}
          onOpenChange={onOpenChange}
          productId={variantsOf ?? undefined}
          description={article?.description}
          note={article?.note}
          currentVariantId={pickedId ? null : variantId}
          onPick={(product, variant) => onLinked(linkTo(product, variant))}
        />
      </>
    );
  },
);

/**
 * Suggests the unit for selling goods that were bought in `unit`. Suppliers count boxes, but stores sell single pieces.
 */
const soldIn = (unit: string) => (isFractionalUnit(unit) || unit === 'par' ? unit : 'un');
