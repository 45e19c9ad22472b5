import { randomUUID } from 'node:crypto';
import {
  type OutputOf,
  type ProductVariant,
  type productChangeSchema,
  roundQty,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { plainVariant, products, type StoredProduct } from './products.ts';
import { moveStocks } from './stock.ts';

type SentVariant = NonNullable<OutputOf<typeof productChangeSchema>['variants']>[number];

interface Row {
  variant: ProductVariant;
  /** Stock that the variant will have after saving. */
  balance: number;
  isNew: boolean;
}

/**
 * Replaces the variants of a product with those that were sent. Saved variants keep their stock and all fields that
 * weren't sent. Variants that weren't sent are removed. Every change of stock is recorded as a movement.
 */
export function putVariants(call: Call, productId: string, sent: readonly SentVariant[]) {
  const product = products.get(call.db, productId);
  if (!product) throw refuse.notFound();
  const { rows, left } = matchRows(product, sent);
  const isFirstGrid = product.variants.length === 0;
  const [firstRow] = rows;
  // The first variants of a product take over its stock: all of it goes to the first one, unless the request sets the
  // stock of any variant.
  if (isFirstGrid && firstRow && sent.every(({ stock }) => stock === undefined)) {
    firstRow.balance = product.stock;
  }

  const { userId } = call.member;
  // Without an outbox, nobody is notified that a removed variant has run out.
  const quietly = { db: call.db };
  const emptied = isFirstGrid && firstRow ? [null] : left;
  moveStocks(quietly, (moveOne) => {
    for (const variant of emptied) {
      const { stock } = variant ?? product;
      if (stock === 0) continue;
      const reason = variant ? 'Variação removida' : 'Saldo passou para as variações';
      const move = { productId, variantId: variant?.id ?? null, reason, userId };
      moveOne({ ...move, type: 'adjustment', quantity: -stock });
    }
  });

  products.change(call.db, productId, { variants: rows.map(({ variant }) => variant) });
  moveStocks(call, (moveOne) => {
    for (const { variant, balance, isNew } of rows) {
      const quantity = roundQty(balance - variant.stock);
      if (quantity === 0) continue;
      const type = isNew ? 'initial' : 'adjustment';
      moveOne({ productId, variantId: variant.id, type, quantity, userId });
    }
  });
}

/** Finds the saved variant of each sent row. `left`: saved variants without a row. */
function matchRows(product: StoredProduct, sent: readonly SentVariant[]) {
  const left = [...product.variants];
  const namedIds = new Set(sent.map(({ id }) => id));
  const rows = sent.map((row, index): Row => {
    // A row without an id stands for the saved variant of the same name, if there is one. This happens when the same
    // request arrives twice.
    const place = left.findIndex(({ id, name }) =>
      row.id === undefined ? name === row.name && !namedIds.has(id) : id === row.id,
    );
    const saved = place < 0 ? undefined : left.splice(place, 1)[0];
    const name = row.name ?? saved?.name;
    if (!name) throw refuse.fields({ [`variants.${index}.name`]: 'Campo obrigatório' });

    const { id = randomUUID(), stock = 0 } = saved ?? {};
    const variant = { ...changed(saved ?? { ...plainVariant, id, name }, row), id, stock };
    const balance = saved && row.id !== undefined ? stock : (row.stock ?? stock);
    return { variant, balance, isNew: !saved };
  });
  return { rows, left };
}
