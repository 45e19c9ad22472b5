import { randomUUID } from 'node:crypto';
import {
  type OrderedPieces,
  productChangeSchema,
  productCreateSchema,
  productImportSchema,
  productListQuerySchema,
  productMovementsQuerySchema,
  roundQty,
  stockMovementSchema,
  stockSettingsSchema,
} from '@torvi/contracts';
import { shelfQtyReader } from '../inventory/shelfQtyReader.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { duplicateProduct } from './duplicateProduct.ts';
import { importProducts } from './importProducts.ts';
import { moveByHand } from './moveByHand.ts';
import { movementRecord } from './movementRecord.ts';
import { takenCodes } from './productChecks.ts';
import { productPage } from './productList.ts';
import { productRecord } from './productRecord.ts';
import { plainProduct, products, type StoredProduct } from './products.ts';
import { saveProduct } from './saveProduct.ts';
import { movements } from './stock.ts';
import { stockedItemsOf } from './stockedItems.ts';

const access = 'products.manage';

export const productEndpoints = [
  endpoint('GET /products', { query: productListQuerySchema }, productPage),

  endpoint('POST /products', { access, body: productCreateSchema }, (call) => {
    const { initialStock, ...sent } = call.body;
    const product = {
      ...plainProduct,
      id: randomUUID(),
      companyId: call.storeId,
      name: sent.name,
      priceCents: sent.priceCents,
      createdAt: new Date().toISOString(),
    };
    return productRecord(call, saveProduct(call, product, sent, initialStock));
  }),

  endpoint('POST /products/import', { access, body: productImportSchema }, importProducts),

  endpoint('GET /products/:id', { maxSeen: 1 }, (call) => productRecord(call, openProduct(call))),

  endpoint('PATCH /products/:id', { access, body: productChangeSchema }, (call) => {
    const { manageStock, minStock } = call.body;
    if (manageStock !== undefined || minStock !== undefined) call.demand('stock.manage');
    return productRecord(call, saveProduct(call, openProduct(call), call.body));
  }),

  // A request to delete or restore may arrive twice. The second one changes nothing.
  endpoint('DELETE /products/:id', { access }, (call) => {
    const { id, deletedAt, manageStock, stock } = call.named(products, missing);
    call.auditFacts = { stock: manageStock && stock !== 0 ? stock : null };
    if (!deletedAt) products.change(call.db, id, { deletedAt: new Date().toISOString() });
  }),

  endpoint('POST /products/:id/restore', { access }, (call) => {
    const product = call.named(products, missing);
    if (product.deletedAt === null) return;
    const [obstacle] = Object.values(takenCodes(call, product));
    if (obstacle) throw refuse.conflict(obstacle);
    products.change(call.db, product.id, { deletedAt: null });
  }),

  endpoint('POST /products/:id/duplicate', { access }, (call) =>
    productRecord(call, duplicateProduct(call.db, openProduct(call))),
  ),

  endpoint('POST /products/:id/favorite', { access }, (call) => {
    const { id, isFeatured } = openProduct(call);
    products.change(call.db, id, { isFeatured: !isFeatured });
    return { isFeatured: !isFeatured };
  }),

  endpoint('GET /products/:id/stock-movements', { query: productMovementsQuerySchema }, (call) => {
    const asked = { productId: openProduct(call).id, variantId: call.query.variantId };
    return movements.page(call.db, asked, { ...call.query, order: '-position' }, (movement) =>
      movementRecord(call, movement),
    );
  }),

  endpoint('GET /products/:id/ordered-pieces', {}, (call): OrderedPieces[] => {
    const product = openProduct(call);
    const shelfQtyOf = shelfQtyReader(call.db, call.storeId, [{ productId: product.id }]);
    return stockedItemsOf(product).flatMap((item) => {
      // Orders may need more pieces than the store has. Only those on the shelf are returned.
      const quantity = Math.min(shelfQtyOf(item), roundQty(shelfQtyOf(item) - item.stock));
      return quantity > 0 ? [{ variantId: item.variant?.id ?? null, quantity }] : [];
    });
  }),

  endpoint(
    'POST /products/:id/stock-movements',
    { access: 'stock.manage', body: stockMovementSchema },
    (call) => ({ balance: moveByHand(call, openProduct(call)).balanceAfter }),
  ),

  endpoint(
    'PATCH /products/:id/stock-settings',
    { access: 'stock.manage', body: stockSettingsSchema },
    (call) => {
      const changed = products.change(call.db, openProduct(call).id, call.body);
      return { manageStock: changed.manageStock, minStock: changed.minStock };
    },
  ),
];

const missing = 'Produto não encontrado.';

function openProduct(call: Call): StoredProduct {
  const product = call.named(products, missing);
  if (product.deletedAt !== null) throw refuse.notFound(missing);
  return product;
}
