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
  /** What the invoice says of it. */
  article?: Pick<PurchaseItem, 'description' | 'note' | 'barcode' | 'unit'> | undefined;
  /** What the line is linked to by now. */
  productId?: string | null | undefined;
  variantId?: string | null | undefined;
  /** Keeps the product and asks for its variant only. */
  startAtVariant?: boolean | undefined;
  onLinked: (link: CatalogLink) => void;
}

/** Asks for a product, then for its colour and size. */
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

/** The box is the supplier's: shops sell what is in it, by the piece. */
const soldIn = (unit: string) => (isFractionalUnit(unit) || unit === 'par' ? unit : 'un');
