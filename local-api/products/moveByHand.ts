import type { OutputOf, ProductVariant, stockMovementSchema } from '@torvi/contracts';
import { lossCorrectionFields } from '../inventory/losses.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { changeArrivals } from './arrivals.ts';
import { newArrival } from './costs.ts';
import type { StoredProduct } from './products.ts';
import { moveStock, type StoredMovement } from './stock.ts';

type Sent = OutputOf<typeof stockMovementSchema>;

/** Name of each movement type in the activity log. */
const auditActions = {
  entry: 'stock.entry',
  exit: 'stock.exit',
  loss: 'stock.exit',
  adjustment: 'stock.adjustment',
} as const;

/** Books a stock movement that a user typed. For an adjustment, `quantity` is the new stock. */
export function moveByHand(call: Call<Sent>, product: StoredProduct): StoredMovement {
  const { type, quantity, reason } = call.body;
  if (type !== 'adjustment' && quantity === 0) {
    throw refuse.fields({ quantity: 'Informe a quantidade.' });
  }
  call.auditAction = auditActions[type];
  const variant = chosenVariant(product, call.body.variantId);
  const isEntry = type === 'entry';
  // Users who may not see costs can't change them either, so a sent cost is ignored.
  const mayCost = isEntry && call.can('products.view_cost');
  const unitCostCents = mayCost ? (call.body.unitCostCents ?? null) : null;
  if (unitCostCents !== null) {
    const receivedAt = new Date().toISOString();
    const arrival = newArrival(product, variant, { quantity, unitCostCents, receivedAt });
    changeArrivals(call.db, [product.id], (all) => [...all, arrival]);
  }

  const moved = {
    productId: product.id,
    variantId: variant?.id ?? null,
    type,
    quantity: isEntry ? quantity : -quantity,
    reason,
    unitCostCents,
    userId: call.member.userId,
  };
  if (type !== 'adjustment') return moveStock(call, moved);
  const difference = quantity - (variant ?? product).stock;
  const correctionFields = lossCorrectionFields(call.db, product, moved.variantId, difference);
  return moveStock(call, { ...moved, quantity: difference, ...correctionFields });
}

function chosenVariant({ variants }: StoredProduct, id: Sent['variantId']): ProductVariant | null {
  const variant = variants.find((each) => each.id === id);
  if (variant) return variant;
  if (id) throw refuse.missing({ variantId: 'Esta variação não existe mais.' });
  if (variants.length > 0) throw refuse.fields({ variantId: 'Escolha a variação.' });
  return null;
}
