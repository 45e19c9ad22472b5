import * as v from 'valibot';
import type { ProductVariant } from './records.ts';

/** A product as it is sold at the counter. The device keeps them all, to sell without a connection. */
export interface PosProduct {
  id: string;
  name: string;
  /** The shop's own code. */
  code: string | null;
  barcode: string | null;
  priceCents: number;
  /** Charged in its place. Null unless it is lower. */
  promoPriceCents: number | null;
  /** Null for members who may not see costs. */
  costCents: number | null;
  unit: string;
  categoryId: string | null;
  isFeatured: boolean;
  manageStock: boolean;
  stock: number;
  thumbUrl: string | null;
  /** What it comes in, as the shop calls it: "Tamanho", "Sabor". Absent in lists that devices keep from before. */
  optionNames?: string[];
  variants: PosVariant[];
}

export interface PosVariant extends Omit<ProductVariant, 'options' | 'minStock' | 'isActive'> {
  /** One for each of the product's options. */
  values?: string[];
  /** Only `false` takes it out of the choice. */
  isActive?: boolean | undefined;
}

/** What a scanned code stands for. */
export interface CodeMatch {
  product: PosProduct;
  /** Null when the code is the product's own. */
  variantId: string | null;
}

/** The code as it was scanned, which may hold blanks. */
export const productLookupQuerySchema = v.object({ code: v.pipe(v.string(), v.maxLength(200)) });
