/*
 * Offers to edit, duplicate or delete a product, as separate buttons or as one menu. Editing
 * navigates from here, while the other two hand the whole product to the parent.
 */
import type { ProductListItem } from '@torvi/contracts';
import { IconButton, RowMenu, Tooltip } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import Copy from '~icons/ph/copy';
import PencilSimple from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';

interface ProductRowActionsProps {
  product: ProductListItem;
  /** True: one button for each action. False: one menu for all. */
  isWide: boolean;
  onDuplicate: (product: ProductListItem) => void;
  onDelete: (product: ProductListItem) => void;
}

export function ProductRowActions({
  product,
  isWide,
  onDuplicate,
  onDelete,
}: ProductRowActionsProps) {
  const navigate = useNavigate();
  const { id, name } = product;
  // Both layouts are built from this array, so a new action appears in both. Labels must differ,
  // because they serve as keys.
  const actions = [
    { label: 'Editar', icon: <PencilSimple />, onSelect: () => navigate(paths.product(id)) },
    { label: 'Duplicar', icon: <Copy />, onSelect: () => onDuplicate(product) },
    {
      label: 'Excluir',
      icon: <Trash />,
      tone: 'danger' as const,
      // Nothing is asked here before deleting; that is up to `onDelete`.
      onSelect: () => onDelete(product),
    },
  ];

  if (!isWide) {
    return <RowMenu label={`Ações de ${name}`} items={actions} />;
  }
  // The buttons are transparent until the pointer is over the row, whose `tr` carries the `group`
  // class. They also appear when one has keyboard focus, and stay visible on touch screens, which
  // can't hover.
  return (
    <span className="flex justify-end opacity-0 transition-opacity duration-fast group-hover:opacity-100 focus-within:opacity-100 pointer-coarse:opacity-100">
      {actions.map(({ label, icon, tone, onSelect }) => (
        <Tooltip key={label} content={label}>
          <IconButton aria-label={`${label} ${name}`} variant={tone} onClick={onSelect}>
            {icon}
          </IconButton>
        </Tooltip>
      ))}
    </span>
  );
}
