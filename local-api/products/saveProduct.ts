import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import type { ProductOption } from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { keepMedia } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { enterCosts } from './enterCosts.ts';
import { chargedPricesOf } from './prices.ts';
import {
  demandDistinctOptionNames,
  demandFreeCodes,
  demandReferences,
  type SentProduct,
} from './productChecks.ts';
import { products, type StoredProduct } from './products.ts';
import { moveStock } from './stock.ts';
import { putVariants } from './variants.ts';

/**
 * Saves a new or changed product with its variants, costs and initial stock. Fields that weren't sent keep their
 * values.
 */
export function saveProduct(
  call: Call,
  product: StoredProduct,
  received: SentProduct,
  initialStock = 0,
): StoredProduct {
  const sent = call.can('products.view_cost') ? received : withoutCosts(received);
  demandReferences(call, sent);
  demandDistinctOptionNames(sent);
  demandFreeCodes(call, product, sent);

  const { options, variants, imageMediaIds, ...fields } = withoutCosts(sent);
  const saved = products.put(call.db, {
    ...changed(product, fields),
    options: options ? optionsOf(product, options) : product.options,
    mediaIds: imageMediaIds ? [...new Set(imageMediaIds)] : product.mediaIds,
  });
  keepMedia(call.db, saved.mediaIds);

  const { userId } = call.member;
  if (initialStock > 0) {
    moveStock(call, { productId: saved.id, type: 'initial', quantity: initialStock, userId });
  }
  if (variants) putVariants(call, saved.id, variants);
  enterCosts(call.db, product, sent);
  return rememberFormerPrices(call.db, product, products.get(call.db, saved.id) ?? saved);
}

function rememberFormerPrices(db: Db, before: StoredProduct, after: StoredProduct): StoredProduct {
  const formerPrices = chargedPricesOf(before);
  if (isDeepStrictEqual(formerPrices, chargedPricesOf(after))) return after;
  return products.change(db, after.id, { formerPrices });
}

/** Removes all costs from the sent product. `enterCosts` saves them, and only for users who may see costs. */
function withoutCosts({ costCents, variants, ...sent }: SentProduct): SentProduct {
  if (!variants) return sent;
  return { ...sent, variants: variants.map(({ costCents, ...variant }) => variant) };
}

/** Returns the sent options with ids. An option keeps its id as long as it keeps its name. */
function optionsOf(
  product: StoredProduct,
  sent: readonly Omit<ProductOption, 'id'>[],
): ProductOption[] {
  return sent.map((option) => {
    const saved = product.options.find(({ name }) => name === option.name);
    return { ...option, id: saved?.id ?? randomUUID() };
  });
}
