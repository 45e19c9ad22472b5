import {
  countLabel,
  type DayKey,
  type InventoryCountScope,
  monthName,
  type ProductCategory,
  titleCaseIfAllCaps,
} from '@torvi/contracts';

/** Returns the default name of a stock count: "Contagem de maio". */
export const countNameOn = (day: DayKey) => `Contagem de ${monthName(day)}`;

/** Describes which products a stock count includes: "Todo o estoque", "Tops, Leggings", "12 produtos". */
export function scopeText(
  { type, categoryIds, productIds }: InventoryCountScope,
  categories: readonly Pick<ProductCategory, 'id' | 'name'>[],
): string {
  if (type === 'all') return 'Todo o estoque';
  if (type === 'products') return countLabel(productIds.length, 'produto', 'produtos');
  const names = categoryIds.flatMap(
    (id) => categories.find((category) => category.id === id)?.name ?? [],
  );
  // The categories have been deleted, or aren't loaded yet.
  if (names.length === 0) return countLabel(categoryIds.length, 'categoria', 'categorias');
  return names.map(titleCaseIfAllCaps).join(', ');
}
