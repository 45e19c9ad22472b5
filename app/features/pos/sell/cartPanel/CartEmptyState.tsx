/*
 * Fills the cart while it has no items, with a hint that mentions searching and scanning only on
 * desktop.
 */
import { EmptyState, IlloOpenBox } from '@torvi/ui';

export function CartEmptyState({ desktop }: { desktop: boolean }) {
  return (
    <EmptyState
      compact
      illustration={<IlloOpenBox />}
      title="Nenhum item ainda"
      description={
        desktop
          ? 'Clique nos produtos, busque pelo nome ou bipe o código de barras.'
          : 'Toque nos produtos para adicionar à venda.'
      }
    />
  );
}
