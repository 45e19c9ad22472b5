import {
  countLabel,
  type DayKey,
  type InventoryCountScope,
  monthName,
  type ProductCategory,
  titleCaseIfAllCaps,
} from '@torvi/contracts';

/** What a count is called until somebody names it. */
export const countNameOn = (day: DayKey) => `Contagem de ${monthName(day)}`;

/** "Todo o estoque", "Tops, Leggings", "12 produtos" */
export function scopeText(
  { type, categoryIds, productIds }: InventoryCountScope,
  categories: readonly Pick<ProductCategory, 'id' | 'name'>[],
): string {
  if (type === 'all') return 'Todo o estoque';
  if (type === 'products') return countLabel(productIds.length, 'produto', 'produtos');
  const names = categoryIds.flatMap(
    (id) => categories.find((category) => category.id === id)?.name ?? [],
  );
  // Deleted since, or not loaded yet.
  if (names.length === 0) return countLabel(categoryIds.length, 'categoria', 'categorias');
  return names.map(titleCaseIfAllCaps).join(', ');
}
