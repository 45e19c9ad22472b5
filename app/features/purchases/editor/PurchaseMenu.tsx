/*
 * Builds the menu of a purchase from one fixed list, in which conditions hide the entries that
 * don't apply. Canceling and deleting depend on the rights in the purchase's own "can" object, and
 * the callbacks do the actual work.
 */
import type { Purchase } from '@torvi/contracts';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';

interface PurchaseMenuProps {
  purchase: Purchase;
  disabled: boolean;
  /**
   * Unlocks the form of a completely received purchase. Undefined: the form is already unlocked, or the purchase can't
   * be changed.
   */
  onCorrect: (() => void) | undefined;
  onCancel: (purchase: Purchase) => unknown;
  onDelete: (purchase: Purchase) => unknown;
}

export function PurchaseMenu({
  purchase,
  disabled,
  onCorrect,
  onCancel,
  onDelete,
}: PurchaseMenuProps) {
  const navigate = useNavigate();
  const { supplierId, can } = purchase;
  return (
    <OverflowMenu
      label="Mais opções da compra"
      disabled={disabled}
      items={[
        {
          label: 'Ver fornecedor',
          hidden: !supplierId,
          // The id goes into the query, not the path. The void operator discards what navigate
          // returns, because nothing here waits for it.
          onSelect: () => void navigate(withQuery(paths.suppliers, { id: supplierId })),
        },
        {
          label: 'Corrigir valores',
          hidden: !onCorrect,
          // The entry is hidden without a callback, but the type still allows undefined here,
          // hence the optional call.
          onSelect: () => onCorrect?.(),
        },
        'separator',
        {
          label: 'Cancelar compra',
          tone: 'danger',
          hidden: !can.cancel,
          onSelect: () => void onCancel(purchase),
        },
        {
          label: 'Excluir rascunho',
          tone: 'danger',
          hidden: !can.delete,
          onSelect: () => void onDelete(purchase),
        },
      ]}
    />
  );
}
