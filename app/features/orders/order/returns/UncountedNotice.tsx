import { joinList, type OrderItem } from '@torvi/contracts';
import { Notice } from '@torvi/ui';

/** Warns about returned pieces that can't be added to the stock automatically. */
export function UncountedNotice({ items }: { items: readonly OrderItem[] }) {
  const names = new Set(items.filter(({ lacksShelf }) => lacksShelf).map(({ name }) => name));
  if (names.size === 0) return null;
  return (
    <Notice tone="warning" title="Registre a entrada em Estoque">
      As variações de {joinList([...names])} mudaram, e o que voltou não entra no estoque sozinho.
    </Notice>
  );
}
