import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import {
  centsField,
  choice,
  colorField,
  flag,
  idField,
  integerFrom,
  maxCodeLength,
  maxCommentLength,
  maxLabelLength,
  maxNameLength,
  maxQuantity,
  maxReasonLength,
  numberFrom,
  optionalCentsField,
  optionalText,
  queryBoolean,
  queryInteger,
  requiredText,
  searchText,
  tagsField,
  text,
  trimmedText,
  withDefault,
} from '../schema/pieces.ts';

const stockAmount = numberFrom(0, maxQuantity);
const optionalId = v.nullish(idField);

// Categories and templates -------------------------------------------------------------------------

export const categorySchema = v.object({
  name: requiredText(maxLabelLength, 'Informe o nome da categoria'),
  color: v.nullish(colorField),
  showInCatalog: flag(true),
  isActive: flag(true),
});
export const categoryChangeSchema = v.partial(categorySchema);

/** All category ids in their new order. */
export const categoryOrderSchema = v.object({
  ids: v.pipe(v.array(idField), v.minLength(1), v.maxLength(500)),
});

export const maxOptionValueLength = 40;
/** Largest number of values in an option, and longest value in characters. */
export const optionValueLimits = { max: 50, maxLength: maxOptionValueLength } as const;

const optionValues = v.pipe(
  v.optional(v.array(requiredText(optionValueLimits.maxLength)), []),
  v.minLength(1, 'Adicione pelo menos um valor'),
  v.maxLength(optionValueLimits.max),
);

export const maxTemplateNameLength = 40;

export const variationTemplateSchema = v.object({
  name: requiredText(maxTemplateNameLength),
  values: optionValues,
});
export const variationTemplateChangeSchema = v.partial(variationTemplateSchema);

// Products -----------------------------------------------------------------------------------------

export const maxOptionNameLength = 30;

const productOptionSchema = v.object({
  name: requiredText(maxOptionNameLength, 'Nome da variação'),
  values: optionValues,
});

export const maxOptions = 3;
/** Largest number of variants of a product. */
export const maxCombinations = 300;
export const maxPhotos = 10;
export const maxProductTextLength = 5_000;

/**
 * Values by option name. They are checked all at once, so that thousands of wrong values give a single error message.
 */
const chosenValues = v.pipe(
  v.custom<Record<string, string>>((input) => {
    if (typeof input !== 'object' || input === null) return false;
    const values = Object.values(input);
    return values.length <= maxOptions && values.every((value) => typeof value === 'string');
  }),
  v.check(
    (values) => Object.keys(values).every((name) => name.length <= maxOptionNameLength),
    `Máximo de ${maxOptionNameLength} caracteres no nome de uma variação`,
  ),
  v.check(
    (values) => Object.values(values).every((value) => value.length <= maxOptionValueLength),
    `Máximo de ${maxOptionValueLength} caracteres em cada valor de uma variação`,
  ),
);

const productVariantSchema = v.object({
  /** Id of an existing variant. Absent: a new variant. */
  id: v.optional(idField),
  name: requiredText(maxNameLength),
  /** Value of each option, by option name. */
  options: withDefault(chosenValues, {}),
  sku: optionalText(maxCodeLength),
  barcode: optionalText(maxCodeLength),
  /** Null or absent: the product's price. */
  priceCents: optionalCentsField,
  /** Null or absent: the product's cost. */
  costCents: optionalCentsField,
  stock: v.optional(numberFrom(-maxQuantity, maxQuantity)),
  minStock: v.nullish(stockAmount),
  isActive: flag(true),
});

const productFields = {
  name: requiredText(maxNameLength, 'Informe o nome do produto'),
  priceCents: centsField,
  promoPriceCents: optionalCentsField,
  costCents: optionalCentsField,
  description: optionalText(maxProductTextLength),
  categoryId: optionalId,
  code: optionalText(maxCodeLength),
  barcode: optionalText(maxCodeLength),
  unit: withDefault(text(10), 'un'),
  isFeatured: flag(false),
  isActive: flag(true),
  showInCatalog: flag(true),
  manageStock: flag(false),
  minStock: v.nullish(stockAmount),
  weightGrams: v.nullish(integerFrom(0, 1_000_000)),
  lengthCm: v.nullish(numberFrom(0, 1_000)),
  widthCm: v.nullish(numberFrom(0, 1_000)),
  heightCm: v.nullish(numberFrom(0, 1_000)),
  supplierId: optionalId,
  tags: tagsField,
  options: v.optional(v.pipe(v.array(productOptionSchema), v.maxLength(maxOptions)), []),
  variants: v.optional(v.pipe(v.array(productVariantSchema), v.maxLength(maxCombinations)), []),
  /** Ids of the uploaded images, in display order. */
  imageMediaIds: v.optional(v.pipe(v.array(idField), v.maxLength(maxPhotos))),
  aiGenerated: v.optional(v.boolean()),
};

export const productCreateSchema = v.object({
  ...productFields,
  initialStock: v.optional(stockAmount),
});
export type ProductCreateInput = v.InferInput<typeof productCreateSchema>;

/** Changes to a product. Absent fields stay as they are, also those of variants that are sent with their `id`. */
export const productChangeSchema = v.partial(
  v.object({
    ...productFields,
    variants: v.pipe(v.array(v.partial(productVariantSchema)), v.maxLength(maxCombinations)),
  }),
);
export type ProductChangeInput = v.InferInput<typeof productChangeSchema>;

const productSorts = [
  'name',
  'recent',
  'price_asc',
  'price_desc',
  'best_sellers',
  'stock_asc',
  'stock_desc',
] as const;

export const productListQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 500, 60),
  q: searchText,
  categoryId: v.optional(idField),
  featured: v.optional(queryBoolean),
  active: v.optional(queryBoolean),
  stock: withDefault(choice(['all', 'low', 'out', 'managed', 'unmanaged']), 'all'),
  missing: v.optional(choice(['cost', 'photo'])),
  sort: withDefault(choice(productSorts), 'name'),
});
export type ProductListQuery = v.InferInput<typeof productListQuerySchema>;

export const productImportRowSchema = v.object({
  name: requiredText(maxNameLength),
  priceCents: centsField,
  costCents: optionalCentsField,
  code: optionalText(maxCodeLength),
  barcode: optionalText(maxCodeLength),
  /** Name of the category. It is created if the store doesn't have it. */
  category: optionalText(maxLabelLength),
  stock: v.nullish(stockAmount),
  description: optionalText(maxProductTextLength),
});

export const productImportSchema = v.object({
  rows: v.pipe(v.array(productImportRowSchema), v.minLength(1), v.maxLength(2_000)),
});

export const productSuggestionSchema = v.object({
  /** Uploaded photo that the AI should describe. */
  mediaId: v.optional(idField),
  hint: v.optional(trimmedText(maxCommentLength)),
  name: v.optional(trimmedText(maxNameLength)),
  categoryName: v.optional(trimmedText(maxLabelLength)),
  mode: withDefault(choice(['full', 'description']), 'full'),
});

// Stock --------------------------------------------------------------------------------------------

export const stockItemsQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 500, 100),
  q: searchText,
  filter: withDefault(choice(['all', 'in_stock', 'low', 'out', 'unmanaged']), 'all'),
  sort: withDefault(choice(['name', 'stock_asc', 'stock_desc', 'value_desc']), 'name'),
});
export type StockItemsQuery = v.InferInput<typeof stockItemsQuerySchema>;

export const manualMovementTypes = ['entry', 'exit', 'adjustment', 'loss'] as const;

export const supplierReturnReason = 'Devolução ao fornecedor';
/**
 * Reasons that mark a stock exit as an exchange or a return to the supplier, not as a gift or the store's own use. The
 * app suggests the first one.
 */
export const exchangeReasons = ['Troca', supplierReturnReason] as const;

export const stockMovementSchema = v.object({
  /** Null or absent: the product has no variants. */
  variantId: optionalId,
  type: choice(manualMovementTypes),
  quantity: stockAmount,
  unitCostCents: optionalCentsField,
  reason: optionalText(maxReasonLength),
});
export type StockMovementInput = v.InferInput<typeof stockMovementSchema>;

export const productMovementsQuerySchema = v.object({
  ...pageQuery,
  variantId: v.optional(idField),
});

export const stockSettingsSchema = v.object({
  manageStock: v.optional(v.boolean()),
  minStock: v.nullish(stockAmount),
});
