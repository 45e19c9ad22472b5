import { useQueryClient } from '@tanstack/react-query';
import type { Product } from '@torvi/contracts';
import { ActionMenu, IconButton, toast, useConfirm, useIsDesktop } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { useHeaderTone } from '#core/page/headerTone.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import Copy from '~icons/ph/copy';
import DotsThree from '~icons/ph/dots-three-bold';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import Trash from '~icons/ph/trash';
import { duplicateProduct } from '../api/products.ts';
import { useDeleteProduct } from '../api/useDeleteProduct.ts';

interface ProductMoreMenuProps {
  product: Product;
  hasUnsavedWork: boolean;
  /** Leaves the page without its question. */
  leave: (goOn: () => void) => void;
  disabled: boolean;
}

export function ProductMoreMenu({
  product,
  hasUnsavedWork,
  leave,
  disabled,
}: ProductMoreMenuProps) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const confirm = useConfirm();
  const deleteProduct = useDeleteProduct();
  const isDark = useHeaderTone() === 'dark';
  const isDesktop = useIsDesktop();
  const { id, name, manageStock } = product;
  const copying = useExclusiveMutation({ mutationFn: () => duplicateProduct(cache, id) });

  async function duplicate() {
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
        leave(() => navigate(`/produtos/${copy.id}`));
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
    void deleteProduct(product, () => leave(() => navigate('/produtos', { replace: true })));
  }

  return (
    <ActionMenu
      label="Mais opções"
      trigger={
        <IconButton variant={isDark ? 'on-dark' : 'ghost'} disabled={disabled || copying.isPending}>
          {isDesktop ? <DotsThree /> : <DotsThreeVertical />}
        </IconButton>
      }
      items={[
        { label: 'Duplicar', icon: <Copy />, onSelect: duplicate },
        {
          label: 'Histórico de movimentações',
          icon: <ClockCounterClockwise />,
          hidden: !manageStock,
          onSelect: () => navigate(`/produtos/${id}/movimentacoes`),
        },
        'separator',
        { label: 'Excluir produto', icon: <Trash />, tone: 'danger', onSelect: remove },
      ]}
    />
  );
}
