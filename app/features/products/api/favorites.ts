import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { Product } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { productKeys } from './keys.ts';
import { patchProductInLists } from './patchProductInLists.ts';

/**
 * Marks a product as featured, or removes the mark. Featured products come first at the point of sale and in the
 * catalogue. The star changes at once.
 */
export function useToggleFavorite() {
  const cache = useQueryClient();
  const flip = (id: string) =>
    patchProductInLists(cache, id, (row) => ({ ...row, isFeatured: !row.isFeatured }));

  return useMutation({
    mutationFn: (id: string) =>
      api.post<Pick<Product, 'isFeatured'>>(apiPath`/products/${id}/favorite`, undefined, {
        once: true,
      }),
    onMutate: flip,
    onSuccess: ({ isFeatured }, id) => {
      patchProductInLists(cache, id, (row) => ({ ...row, isFeatured }));
      // The product lists are already up to date. Loading them again could move rows while the user clicks.
      void cache.invalidateQueries({
        queryKey: productKeys.products,
        predicate: ({ queryKey }) => queryKey[1] !== productKeys.productLists[1],
      });
    },
    onError: (failure, id) => {
      flip(id);
      refreshAfterWrite(cache, changedBy.product, { failure });
    },
  });
}
