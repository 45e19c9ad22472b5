import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { ProductListItem } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { duplicateProduct } from '../api/products.ts';

type Original = Pick<ProductListItem, 'id' | 'name'>;

/** Ids of products that are being copied, so that a double click doesn't create two copies. */
const underWay = new Set<string>();

/** Returns a function that copies a product and offers to open the copy. */
export function useDuplicateProduct() {
  'use memo';
  const cache = useQueryClient();
  const navigate = useNavigate();
  return (product: Original) => copyOnce(cache, product, (id) => navigate(paths.product(id)));
}

async function copyOnce(cache: QueryClient, { id, name }: Original, open: (id: string) => void) {
  if (underWay.has(id)) return;
  underWay.add(id);
  try {
    const copy = await duplicateProduct(cache, id);
    toast.success(`Cópia de "${name}" criada`, {
      action: { label: 'Editar', onClick: () => open(copy.id) },
    });
  } catch (failure) {
    toast.error(errorMessage(failure));
  } finally {
    underWay.delete(id);
  }
}
