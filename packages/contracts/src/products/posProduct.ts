import * as v from 'valibot';
import type { ProductVariant } from './records.ts';

/** A product as the counter uses it. The device stores all products, so that sales also work offline. */
export interface PosProduct {
  id: string;
  name: string;
  /** Code that the store gave the product. */
  code: string | null;
  barcode: string | null;
  priceCents: number;
  /** Price during a promotion. Null: no promotion, or its price isn't lower than `priceCents`. */
  promoPriceCents: number | null;
  unit: string;
  categoryId: string | null;
  isFeatured: boolean;
  manageStock: boolean;
  stock: number;
  thumbUrl: string | null;
  /**
   * Names of the product's options, such as "Tamanho" and "Sabor". Absent: an older version of the app stored the
   * product.
   */
  optionNames?: string[];
  variants: PosVariant[];
}

export interface PosVariant
  extends Omit<ProductVariant, 'options' | 'minStock' | 'costCents' | 'isActive'> {
  /** Value of each of the product's options, in the same order. */
  values?: string[];
  /** False: the variant can't be sold. Undefined means true. */
  isActive?: boolean | undefined;
}

/** Product, and variant if there is one, with the scanned code. */
export interface CodeMatch {
  product: PosProduct;
  /** Null: the code belongs to the product itself, or to several of its variants. */
  variantId: string | null;
}

/** Query with the code as scanned, which may contain spaces. */
export const productLookupQuerySchema = v.object({ code: v.pipe(v.string(), v.maxLength(200)) });
