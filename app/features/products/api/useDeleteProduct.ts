/*
 * Deletes a product optimistically: its row leaves the cached lists before the request is sent and
 * returns if the request fails. After success, the product's detail entry is dropped, product data
 * is refreshed and a toast offers to undo the deletion. The undo works from the product object
 * passed at the click, whose two flags it writes back.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { Product } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { api } from '#core/api/client.ts';
import { errorMessage } from '#core/api/errors.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { productKeys } from './keys.ts';
import { removeProductFromLists } from './patchProductInLists.ts';

type Deletable = Pick<Product, 'id' | 'name' | 'isFeatured' | 'showInCatalog'>;

/**
 * Returns a function that deletes a product and offers to undo the deletion. The function shows success and failure
 * itself and never throws. `onDeleted` is called after the deletion if the component is still mounted.
 */
export function useDeleteProduct() {
  'use memo';
  const cache = useQueryClient();
  // Read when the request has ended, not when it starts, because the component may be gone by
  // then.
  const isOpen = useRef(false);
  useEffect(() => {
    // Set here and not only as an initial value, so that the flag is true again if React runs the
    // cleanup and then the effect once more.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  return (product: Deletable, onDeleted?: () => void) =>
    deleteProduct(cache, product, () => isOpen.current && onDeleted?.());
}

async function deleteProduct(cache: QueryClient, product: Deletable, onDeleted: () => void) {
  // Must finish before the row is removed: a list response that arrives later would bring the row
  // back.
  await stopRefreshing(cache);
  const putBack = removeProductFromLists(cache, product.id);
  try {
    await api.del(apiPath`/products/${product.id}`);
  } catch (failure) {
    // Restores the row from the cache at once, without waiting for the refresh below.
    putBack();
    refreshAfterWrite(cache, changedBy.product);
    toast.error(errorMessage(failure, 'Não foi possível excluir.'));
    return;
  }

  onDeleted();
  cache.removeQueries({ queryKey: productKeys.product(product.id) });
  refreshAfterWrite(cache, changedBy.product);
  toast.success(`"${product.name}" excluído`, {
    duration: 8_000,
    action: { label: 'Desfazer', onClick: () => void restoreProduct(cache, product) },
  });
}

/** Cancels requests that refresh product lists: their responses would still contain the deleted product. */
function stopRefreshing(cache: QueryClient) {
  return cache.cancelQueries({
    queryKey: productKeys.productLists,
    // Lists loading for the first time have no data yet and carry on, since cancelling would leave
    // them with nothing to show.
    predicate: ({ state }) => state.data !== undefined,
  });
}

async function restoreProduct(cache: QueryClient, product: Deletable) {
  const { id, isFeatured, showInCatalog } = product;
  // Tells the two requests apart: if only the second one fails, the product exists again and the
  // message asks the user to check its flags.
  let isBack = false;
  try {
    await api.post(apiPath`/products/${id}/restore`);
    isBack = true;
    if (isFeatured || showInCatalog) {
      await api.patch(apiPath`/products/${id}`, { isFeatured, showInCatalog });
    }
    toast.success('Produto restaurado');
  } catch (failure) {
    toast.error(errorMessage(failure, 'Não foi possível restaurar.'), {
      description: isBack
        ? 'O produto voltou. Confira se o destaque e o catálogo online estão como antes.'
        : undefined,
    });
  } finally {
    refreshAfterWrite(cache, changedBy.product);
  }
}
