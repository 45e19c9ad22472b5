/*
 * Connects the product form to the server's AI endpoints: a status query, cached and treated as
 * fresh for one minute, and a one-off request that posts the form's data and returns a suggestion
 * without caching it.
 */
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

export function requestProductSuggestion(
  request: InputOf<typeof productSuggestionSchema>,
): Promise<ProductSuggestion> {
  // Without `silent`, an expired session would replace the half-filled form with the sign-in page.
  return api.post('/ai/product-suggestion', request, {
    silent: true,
    once: true,
    maxSilenceMs: 120_000,
  });
}
