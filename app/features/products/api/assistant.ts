import { useQuery } from '@tanstack/react-query';
import type {
  AiStatus,
  InputOf,
  ProductSuggestion,
  productSuggestionSchema,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { productKeys } from './keys.ts';

export function useAiStatus(enabled = true) {
  return useQuery({
    queryKey: productKeys.aiStatus,
    queryFn: () => api.get<AiStatus>('/ai/status'),
    staleTime: 60_000,
    enabled,
  });
}

/** Texts for a product, from its photo or a few words. */
export function requestProductSuggestion(
  request: InputOf<typeof productSuggestionSchema>,
): Promise<ProductSuggestion> {
  // A form full of typed text must not give way to the sign-in for the sake of a suggestion.
  return api.post('/ai/product-suggestion', request, {
    silent: true,
    once: true,
    patienceMs: 120_000,
  });
}
