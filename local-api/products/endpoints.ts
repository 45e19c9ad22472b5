import { type ProductCategory, productListQuerySchema } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { paged } from '../server/lists.ts';
import { categories } from './categories.ts';
import { findProducts, productListItem } from './productList.ts';
import { products } from './products.ts';

export const productEndpoints = [
  endpoint('GET /products', { query: productListQuerySchema }, (call) => {
    const { db, storeId, query } = call;
    const canViewCost = call.can('products.view_cost');
    const found = findProducts(db, storeId, query);
    return paged(found, query, (product) => productListItem(db, product, { canViewCost }));
  }),
];

export const categoryEndpoints = [
  endpoint('GET /categories', {}, ({ db, storeId }): ProductCategory[] => {
    const kept = products.ofStore(db, storeId).filter(({ deletedAt }) => deletedAt === null);
    return categories
      .ofStore(db, storeId)
      .sort((a, b) => a.sortOrder - b.sortOrder)
      .map(({ companyId, ...category }) => ({
        ...category,
        productsCount: kept.filter(({ categoryId }) => categoryId === category.id).length,
      }));
  }),
];
