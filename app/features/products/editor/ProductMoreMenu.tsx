/*
 * Builds the overflow menu of a product, with entries to duplicate it, open its stock movements
 * and delete it. Duplicating and deleting each pass through a function that may stop at a declined
 * confirmation, and then hand a navigation to leaveWithoutAsking, since the page being left is no
 * longer the one to work on. While a copy is being made, the whole menu is disabled, not just its
 * own entry.
 */
import { useQueryClient } from '@tanstack/react-query';
import type { Product } from '@torvi/contracts';
import { toast, useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { leaveWithoutAsking } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import Copy from '~icons/ph/copy';
import Trash from '~icons/ph/trash';
import { duplicateProduct } from '../api/products.ts';
import { useDeleteProduct } from '../api/useDeleteProduct.ts';

interface ProductMoreMenuProps {
  product: Product;
  hasUnsavedWork: boolean;
  disabled: boolean;
}

export function ProductMoreMenu({ product, hasUnsavedWork, disabled }: ProductMoreMenuProps) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const confirm = useConfirm();
  const deleteProduct = useDeleteProduct();
  const { id, name, manageStock } = product;
  const copying = useExclusiveMutation({ mutationFn: () => duplicateProduct(cache, id) });

  async function duplicate() {
    // The question is only asked when there is unsaved work, because the copy is made from the id
    // alone and can't contain what is still in the form.
    const isWanted =
      !hasUnsavedWork ||
      (await confirm({
        title: 'Duplicar sem salvar?',
        description: 'A cópia usa os dados salvos. As alterações não salvas ficam de fora.',
        confirmLabel: 'Duplicar',
      }));
    if (!isWanted) return;
    copying.mutate(undefined, {
      onSuccess(copy) {
        // Uses the id of the copy, so the user lands on the new product and not on the one they
        // started from.
        leaveWithoutAsking(() => navigate(paths.product(copy.id)));
        toast.success('Cópia criada. Ajuste o que precisar.');
      },
    });
  }

  async function remove() {
    const isWanted = await confirm({
      title: `Excluir "${name}"?`,
      description:
        'Ele sai do PDV e do catálogo. O histórico de vendas continua guardado e você pode desfazer logo em seguida.',
      confirmLabel: 'Excluir produto',
      tone: 'danger',
    });
    if (!isWanted) return;
    // Replaces the history entry, so that going back doesn't lead to the page of the deleted
    // product.
    void deleteProduct(product, () =>
      leaveWithoutAsking(() => navigate(paths.products, { replace: true })),
    );
  }

  return (
    <OverflowMenu
      disabled={disabled || copying.isPending}
      items={[
        { label: 'Duplicar', icon: <Copy />, onSelect: duplicate },
        {
          label: 'Histórico de movimentações',
          icon: <ClockCounterClockwise />,
          hidden: !manageStock,
          onSelect: () => navigate(paths.productMovements(id)),
        },
        'separator',
        { label: 'Excluir produto', icon: <Trash />, tone: 'danger', onSelect: remove },
      ]}
    />
  );
}
