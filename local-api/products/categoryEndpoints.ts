import {
  categoryChangeSchema,
  categoryOrderSchema,
  categorySchema,
  normalizeSearch,
  type ProductCategory,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { addCategory, categories, categoriesInOrder, type StoredCategory } from './categories.ts';
import { products } from './products.ts';

const access = 'products.manage';

export const categoryEndpoints = [
  endpoint('GET /categories', {}, ({ db, storeId }): ProductCategory[] => {
    const listed = { companyId: storeId, isListed: true };
    const groups = products.groups(db, listed, { by: ['categoryId'] });
    const counts = new Map(groups.map(({ categoryId, count }) => [categoryId, count]));
    return categoriesInOrder(db, storeId).map((category) =>
      recordOf(category, counts.get(category.id)),
    );
  }),

  endpoint('POST /categories', { access, body: categorySchema }, (call) => {
    const { name, ...others } = call.body;
    demandFreeName(call, name);
    const { id } = addCategory(call.db, call.storeId, name);
    return recordOf(categories.change(call.db, id, others));
  }),

  // Ignores ids of categories that were deleted meanwhile. Categories that aren't in the list go to the end and keep
  // their order.
  endpoint('PUT /categories/reorder', { access, body: categoryOrderSchema }, (call) => {
    const { ids } = call.body;
    const rankOf = ({ id }: StoredCategory) => (ids.includes(id) ? ids.indexOf(id) : ids.length);
    const ordered = categoriesInOrder(call.db, call.storeId).sort((a, b) => rankOf(a) - rankOf(b));
    for (const [sortOrder, { id }] of ordered.entries()) {
      categories.change(call.db, id, { sortOrder });
    }
  }),

  endpoint('PATCH /categories/:id', { access, body: categoryChangeSchema }, (call) => {
    const { id } = call.named(categories, missing);
    if (call.body.name !== undefined) demandFreeName(call, call.body.name, id);
    categories.change(call.db, id, call.body);
  }),

  endpoint('DELETE /categories/:id', { access }, (call) => {
    const { id } = call.named(categories, missing);
    for (const product of products.find(call.db, { companyId: call.storeId, categoryId: id })) {
      products.change(call.db, product.id, { categoryId: null });
    }
    categories.remove(call.db, id);
  }),
];

const missing = 'Categoria não encontrada.';

function recordOf({ companyId, ...category }: StoredCategory, productsCount = 0): ProductCategory {
  return { ...category, productsCount };
}

function demandFreeName({ db, storeId }: Call, name: string, ownId?: string) {
  const isTaken = categories
    .find(db, { companyId: storeId })
    .some((each) => each.id !== ownId && normalizeSearch(each.name) === normalizeSearch(name));
  if (!isTaken) return;
  const message = 'Já existe uma categoria com esse nome.';
  throw refuse.conflict(message, { fields: { name: message } });
}
