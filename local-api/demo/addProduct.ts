import { randomUUID } from 'node:crypto';
import type { ProductVariant } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { addCategory, categories } from '../products/categories.ts';
import { plainProduct, plainVariant, products, type StoredProduct } from '../products/products.ts';
import { addPicture } from './addPicture.ts';
import type { DemoProduct } from './catalog.ts';
import { momentOf, openedDaysAgo } from './moments.ts';
import { supplierOf } from './suppliers.ts';

/** A product without variants, or one variant of a product. */
export interface ShelfItem {
  product: StoredProduct;
  variant: ProductVariant | null;
  /** Stock that is left today, after all demo sales. */
  left: number;
}

/** Saves a demo product with its variants and picture. Returns its variants, or the product itself if it has none. */
export function addProduct(
  db: Db,
  companyId: string,
  demo: DemoProduct,
  number: number,
): ShelfItem[] {
  const code = String(number).padStart(4, '0');
  const options = [
    { id: randomUUID(), name: 'Tamanho', values: [...(demo.sizes ?? [])] },
    { id: randomUUID(), name: 'Cor', values: [...(demo.colors ?? [])] },
  ].filter((option) => option.values.length > 0);
  const combinations = options.reduce<string[][]>(
    (rows, { values }) => rows.flatMap((row) => values.map((value) => [...row, value])),
    options.length > 0 ? [[]] : [],
  );
  const variants = combinations.map((values, index): ProductVariant => {
    const chosen = options.map((option, place) => [option.name, values[place] ?? '']);
    return {
      ...plainVariant,
      id: randomUUID(),
      name: values.join(' / '),
      options: Object.fromEntries(chosen),
      sku: `${code}-${values.join('-').toUpperCase()}`,
      barcode: barcodeOf(number * 100 + index + 1),
    };
  });

  const { name, priceCents, promoPriceCents, costCents, unit, tags, minStock } = demo;
  const product = products.put(db, {
    ...plainProduct,
    id: randomUUID(),
    companyId,
    name,
    priceCents,
    promoPriceCents: promoPriceCents ?? null,
    costCents: costCents ?? null,
    unit: unit ?? 'un',
    tags: [...(tags ?? [])],
    code,
    barcode: barcodeOf(number * 100),
    categoryId: categoryNamed(db, companyId, demo.category).id,
    supplierId: supplierOf(db, companyId, demo.category),
    isFeatured: demo.featured ?? false,
    showInCatalog: !demo.hidden,
    manageStock: demo.stock !== undefined,
    minStock: minStock ?? null,
    options,
    variants,
    mediaIds: demo.picture ? [addPicture(db, companyId, demo.picture).id] : [],
    createdAt: momentOf(openedDaysAgo, number / 100),
  });

  return (variants.length > 0 ? variants : [null]).map((variant, index) => {
    // Every third variant, such as a middle size, has less stock left, as if it sold better.
    const isWanted = variants.length > 2 && index % 3 === 1;
    return { product, variant, left: Math.max((demo.stock ?? 0) - (isWanted ? 2 : 0), 0) };
  });
}

function categoryNamed(db: Db, companyId: string, name: string) {
  const known = categories.find(db, { companyId }).find((category) => category.name === name);
  return known ?? addCategory(db, companyId, name);
}

/** Returns an EAN-13 barcode from the range that stores may assign themselves. */
function barcodeOf(number: number): string {
  const digits = `2${String(number).padStart(11, '0')}`;
  const sum = Array.from(digits, Number).reduce(
    (total, digit, index) => total + digit * (index % 2 === 0 ? 1 : 3),
    0,
  );
  return `${digits}${(10 - (sum % 10)) % 10}`;
}
