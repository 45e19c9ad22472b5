import type { Product } from '@torvi/contracts';
import { newLocalId } from '#core/browser/newLocalId.ts';

/** Values of the product form. Empty texts mean "none". */
export interface ProductFormValues {
  name: string;
  priceCents: number;
  promoPriceCents: number | null;
  costCents: number | null;
  description: string;
  categoryId: string;
  code: string;
  barcode: string;
  unit: string;
  isFeatured: boolean;
  showInCatalog: boolean;
  tags: string[];
  manageStock: boolean;
  /** Stock of a product without variants. Saved only for a new product. */
  initialStock: number;
  minStock: number | null;
  weightGrams: number | null;
  lengthCm: number | null;
  widthCm: number | null;
  heightCm: number | null;
  supplierId: string;
  supplierName: string | null;
  options: ProductFormOption[];
  variants: ProductFormVariant[];
  /** Photos in the order of the catalogue. The first is the cover. */
  images: ProductFormImage[];
  aiGenerated: boolean;
}

export interface ProductFormOption {
  /** Id of the option within the form. Variants and photos have such a key, too. */
  key: string;
  name: string;
  values: string[];
}

/** Variant of a product: a combination of one value for each option. */
export interface ProductFormVariant {
  key: string;
  /** Absent: the variant isn't saved yet. */
  id?: string | undefined;
  /** One value for each option, in the order of the options. */
  values: string[];
  sku: string;
  barcode: string;
  /** Null: the product's price applies. The same holds for cost and minimum stock. */
  priceCents: number | null;
  costCents: number | null;
  stock: number;
  minStock: number | null;
  isActive: boolean;
}

export interface ProductFormImage {
  key: string;
  /** Null: the photo isn't uploaded yet. */
  mediaId: string | null;
  url: string;
  status: 'uploading' | 'ready' | 'error';
  /** Message that explains why the upload failed. */
  error?: string | undefined;
  /** Whether the photo was uploaded since the last save. */
  sessionUpload?: boolean | undefined;
}

/**
 * Fields in the sections "Opcionais" and "Peso e medidas da embalagem", which can be folded. If one of these fields has
 * an error, its section unfolds.
 */
export const optionalFieldNames: readonly string[] = [
  'description',
  'promoPriceCents',
  'costCents',
  'code',
  'barcode',
  'tags',
  'categoryId',
  'supplierId',
  'weightGrams',
  'lengthCm',
  'widthCm',
  'heightCm',
] satisfies (keyof ProductFormValues)[];

type Prefill = Partial<
  Pick<ProductFormValues, 'name' | 'priceCents' | 'categoryId' | 'manageStock'>
>;

export function emptyProductForm(prefill: Prefill = {}): ProductFormValues {
  return {
    name: '',
    priceCents: 0,
    promoPriceCents: null,
    costCents: null,
    description: '',
    categoryId: '',
    code: '',
    barcode: '',
    unit: 'un',
    isFeatured: false,
    showInCatalog: true,
    tags: [],
    manageStock: false,
    initialStock: 0,
    minStock: null,
    weightGrams: null,
    lengthCm: null,
    widthCm: null,
    heightCm: null,
    supplierId: '',
    supplierName: null,
    options: [],
    variants: [],
    images: [],
    aiGenerated: false,
    ...prefill,
  };
}

export function newFormVariant(values: string[]): ProductFormVariant {
  return {
    key: newLocalId(),
    values,
    sku: '',
    barcode: '',
    priceCents: null,
    costCents: null,
    stock: 0,
    minStock: null,
    isActive: true,
  };
}

export function productToForm(product: Product): ProductFormValues {
  return {
    name: product.name,
    priceCents: product.priceCents,
    promoPriceCents: product.promoPriceCents,
    costCents: product.costCents,
    description: product.description ?? '',
    categoryId: product.categoryId ?? '',
    code: product.code ?? '',
    barcode: product.barcode ?? '',
    unit: product.unit,
    isFeatured: product.isFeatured,
    showInCatalog: product.showInCatalog,
    tags: [...product.tags],
    manageStock: product.manageStock,
    initialStock: product.variants.length > 0 ? 0 : product.stock,
    minStock: product.minStock,
    weightGrams: product.weightGrams,
    lengthCm: product.lengthCm,
    widthCm: product.widthCm,
    heightCm: product.heightCm,
    supplierId: product.supplierId ?? '',
    supplierName: product.supplierName,
    ...savedGrid(product),
    images: product.images.map(({ id, mediaId, url, thumbUrl }) => ({
      key: id,
      mediaId,
      url: thumbUrl || url,
      status: 'ready',
    })),
    aiGenerated: product.aiGenerated,
  };
}

function savedGrid({ options, variants }: Product) {
  // Products from other systems may have variants without options. Their names become the values of one option.
  const isNamed = options.length === 0 && variants.length > 0;
  const names = variants.map((variant) => variant.name);
  return {
    options: isNamed
      ? [{ key: newLocalId(), name: 'Variação', values: names }]
      : options.map(({ id, name, values }) => ({ key: id, name, values: [...values] })),
    variants: variants.map(({ name, options: chosen, sku, barcode, ...variant }) => ({
      ...variant,
      key: variant.id,
      values: isNamed ? [name] : options.map((option) => chosen[option.name] ?? ''),
      sku: sku ?? '',
      barcode: barcode ?? '',
    })),
  };
}
