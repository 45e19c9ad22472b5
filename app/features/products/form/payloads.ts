import { maxNameLength, type ProductChangeInput, type ProductCreateInput } from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';
import type { ProductFormImage, ProductFormValues, ProductFormVariant } from './productForm.ts';
import { joinVariantValues } from './variantGrid.ts';

interface CostPermissions {
  /** Whether the user may see costs. If not, the form holds no costs, so none are sent. */
  canViewCost: boolean;
}

export function productCreatePayload(
  values: ProductFormValues,
  { canViewCost }: CostPermissions,
): ProductCreateInput {
  const { manageStock, variants } = values;
  return {
    ...productBasePayload(values, canViewCost),
    isActive: true,
    manageStock,
    minStock: manageStock ? values.minStock : null,
    // If the product has variants, each variant is sent with its own stock instead.
    ...(manageStock && variants.length === 0 && { initialStock: values.initialStock }),
    ...variantsPayload(values, { canViewCost, manageStock }),
    imageMediaIds: readyMediaIds(values.images),
    ...(values.aiGenerated && { aiGenerated: true }),
  };
}

interface UpdateOptions extends CostPermissions {
  /** Form values of the saved product. `manageStock` is taken from here, because saving the form never changes it. */
  saved: ProductFormValues;
  variantsChanged: boolean;
  imagesChanged: boolean;
  /** Whether the AI has written in the form since the last save. */
  usedAi: boolean;
}

/** Builds a request with only the fields that the user has changed. */
export function productUpdatePayload(
  values: ProductFormValues,
  { canViewCost, saved, variantsChanged, imagesChanged, usedAi }: UpdateOptions,
): ProductChangeInput {
  const { manageStock } = saved;
  return {
    ...changesOf(productBasePayload(values, canViewCost), productBasePayload(saved, canViewCost)),
    ...(variantsChanged && variantsPayload(values, { canViewCost, manageStock })),
    ...(imagesChanged && { imageMediaIds: readyMediaIds(values.images) }),
    ...(usedAi && { aiGenerated: true }),
  };
}

function productBasePayload(values: ProductFormValues, canViewCost: boolean) {
  return {
    name: values.name.trim(),
    priceCents: values.priceCents,
    promoPriceCents: positive(values.promoPriceCents),
    ...(canViewCost && { costCents: positive(values.costCents) }),
    description: blankToNull(values.description),
    code: blankToNull(values.code),
    barcode: blankToNull(values.barcode),
    categoryId: values.categoryId || null,
    supplierId: values.supplierId || null,
    unit: values.unit,
    isFeatured: values.isFeatured,
    showInCatalog: values.showInCatalog,
    tags: values.tags,
    weightGrams: positive(values.weightGrams),
    lengthCm: positive(values.lengthCm),
    widthCm: positive(values.widthCm),
    heightCm: positive(values.heightCm),
  };
}

function variantsPayload(
  { options, variants }: Pick<ProductFormValues, 'options' | 'variants'>,
  { canViewCost, manageStock }: CostPermissions & { manageStock: boolean },
) {
  const names = options.map((option) => option.name.trim());
  const variantPayload = (variant: ProductFormVariant) => ({
    ...(variant.id && { id: variant.id }),
    name: joinVariantValues(variant.values).slice(0, maxNameLength),
    options: Object.fromEntries(names.map((name, at) => [name, variant.values[at] ?? ''])),
    sku: blankToNull(variant.sku),
    barcode: blankToNull(variant.barcode),
    priceCents: positive(variant.priceCents),
    ...(canViewCost && { costCents: positive(variant.costCents) }),
    // The stock of a saved variant changes through stock movements only.
    ...(manageStock && !variant.id && { stock: variant.stock }),
    minStock: variant.minStock,
    isActive: variant.isActive,
  });
  return {
    options: options.map(({ values }, at) => ({ name: names[at], values })),
    variants: variants.map(variantPayload),
  };
}

/**
 * Returns what saving the form would store, to compare two forms. Ids and stock of variants are left out: the server
 * assigns the ids, and every sale changes the stock.
 */
export function productContent(values: ProductFormValues) {
  const { variants = [], ...fields } = productCreatePayload(values, { canViewCost: true });
  return { ...fields, variants: variants.map(({ id, stock, ...variant }) => variant) };
}

/** Returns a text that differs if options or variants differ, to compare two forms. Local keys are ignored. */
export function variantsFingerprint({
  options,
  variants,
}: Pick<ProductFormValues, 'options' | 'variants'>): string {
  return JSON.stringify([
    options.map(({ name, values }) => [name, values]),
    variants.map(({ key, ...variant }) => [
      variant.id,
      variant.values,
      variant.sku,
      variant.barcode,
      variant.priceCents,
      variant.costCents,
      variant.stock,
      variant.minStock,
      variant.isActive,
    ]),
  ]);
}

/** Returns a text that differs if the photos or their order differ, to compare two forms. */
export function imagesFingerprint(images: readonly ProductFormImage[]): string {
  return JSON.stringify(images.map(({ mediaId, key }) => mediaId ?? key));
}

const blankToNull = (text: string) => text.trim() || null;

/** Returns null for amounts and measures of 0, which mean "not set". */
const positive = (amount: number | null) => (amount !== null && amount > 0 ? amount : null);

const readyMediaIds = (images: readonly ProductFormImage[]) =>
  images.flatMap(({ status, mediaId }) => (status === 'ready' && mediaId ? [mediaId] : []));
