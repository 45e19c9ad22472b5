import type { ProductFormVariant } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';

/** Asked before combinations go that still have pieces in stock. */
export function lostStockQuestion(lost: readonly ProductFormVariant[]) {
  const [only, ...others] = lost;
  const isOne = only !== undefined && others.length === 0;
  return {
    title: isOne
      ? `Remover a variação ${joinVariantValues(only.values)}?`
      : `Remover ${lost.length} variações?`,
    description: `${isOne ? 'Ela tem' : 'Elas têm'} saldo em estoque. Ao salvar, o saldo será zerado (fica registrado no histórico).`,
    confirmLabel: 'Remover',
    tone: 'danger' as const,
  };
}
