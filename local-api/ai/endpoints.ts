import {
  type AiStatus,
  normalizeSearch,
  type ProductSuggestion,
  productSuggestionSchema,
} from '@torvi/contracts';
import { media } from '../media/media.ts';
import { categories } from '../products/categories.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { suggest } from './suggest.ts';

export const aiIsDown = 'A IA está fora do ar no momento. Tente de novo mais tarde.';

export const aiEndpoints = [
  endpoint('GET /ai/status', {}, ({ services }): AiStatus => ({ available: services.ai })),

  endpoint(
    'POST /ai/product-suggestion',
    { access: 'products.manage', body: productSuggestionSchema },
    (call): ProductSuggestion => {
      if (!call.services.ai) {
        throw refuse.unavailable(aiIsDown);
      }
      const { mode, mediaId, name, hint, categoryName } = call.body;
      const photo = call.find(media, mediaId);
      if (mediaId && !photo) {
        throw refuse.missing({ mediaId: 'A foto não existe mais. Envie de novo.' });
      }
      const suggestion = suggest({
        said: [name, hint, categoryName],
        fileName: photo?.fileName,
      });
      if (!suggestion) {
        throw refuse.unprocessable(
          'Não reconhecemos o produto. Descreva em poucas palavras e tente de novo.',
        );
      }
      if (mode === 'description') return { description: suggestion.description ?? '' };
      return withOwnCategory(call, suggestion);
    },
  ),
];

/** Replaces the suggested category name with the id of the store's category of that name, if there is one. */
function withOwnCategory(call: Call, suggestion: ProductSuggestion): ProductSuggestion {
  const { categoryName, ...others } = suggestion;
  const wanted = normalizeSearch(categoryName ?? '');
  const own = categories
    .find(call.db, { companyId: call.storeId })
    .find(({ name }) => normalizeSearch(name) === wanted);
  return own ? { ...others, categoryId: own.id } : suggestion;
}
