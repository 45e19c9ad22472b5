import type { ProductListItem } from '@torvi/contracts';
import { IconButton, Tooltip } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import Copy from '~icons/ph/copy';
import PencilSimple from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';

interface ProductRowActionsProps {
  product: ProductListItem;
  onDuplicate: (product: ProductListItem) => void;
  onDelete: (product: ProductListItem) => void;
}

export function ProductRowActions({ product, onDuplicate, onDelete }: ProductRowActionsProps) {
  const navigate = useNavigate();
  const { id, name } = product;
  return (
    <span className="flex justify-end opacity-0 transition-opacity duration-fast group-hover:opacity-100 focus-within:opacity-100 pointer-coarse:opacity-100">
      <RowAction
        label="Editar"
        name={name}
        icon={<PencilSimple />}
        onClick={() => navigate(paths.product(id))}
      />
      <RowAction
        label="Duplicar"
        name={name}
        icon={<Copy />}
        onClick={() => onDuplicate(product)}
      />
      <RowAction
        label="Excluir"
        name={name}
        icon={<Trash />}
        variant="danger"
        onClick={() => onDelete(product)}
      />
    </span>
  );
}

interface RowActionProps {
  label: string;
  name: string;
  icon: ReactNode;
  variant?: 'danger' | undefined;
  onClick: () => void;
}

function RowAction({ label, name, icon, variant, onClick }: RowActionProps) {
  return (
    <Tooltip content={label}>
      <IconButton aria-label={`${label} ${name}`} variant={variant} onClick={onClick}>
        {icon}
      </IconButton>
    </Tooltip>
  );
}
