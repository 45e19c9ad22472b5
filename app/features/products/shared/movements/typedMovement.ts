import {
  type FieldMessages,
  type Product,
  roundQty,
  type StockMovementInput,
} from '@torvi/contracts';
import { lossReason, type ManualMovementKind } from './manualMovements.ts';

/** Product whose stock is moved, with the variants to choose from. */
export interface StockMovementTarget {
  /** Absent: the product isn't saved yet. */
  productId?: string | undefined;
  name: string;
  unit?: string | undefined;
  /** Stock of the product. Ignored if the product has variants, which have their own stock. */
  stock: number;
  /** Absent or empty: the product has no variants. */
  variants?: readonly TargetVariant[] | undefined;
  /** Variant that is chosen at first. Null or absent: none. */
  variantKey?: string | null | undefined;
}

export interface TargetVariant {
  /** Id of a saved variant, or local key of a new one. */
  key: string;
  name: string;
  stock: number;
}

/** Returns the data of a saved product that the movement sheet needs. */
export function savedTarget(product: Product, variantKey: string | null): StockMovementTarget {
  const { id, name, unit, stock, variants } = product;
  return {
    productId: id,
    name,
    unit,
    stock,
    variants: variants.map((variant) => ({ ...variant, key: variant.id })),
    variantKey,
  };
}

/** Stock movement of a product that isn't saved yet. */
export interface DraftMovement {
  /** Null: the product has no variants, or none is chosen yet. */
  variantKey: string | null;
  type: ManualMovementKind;
  quantity: number;
}

/** Movement as the sheet shows it. */
export interface ShownMovement extends DraftMovement {
  /** Null: no cost was entered. */
  unitCostCents: number | null;
  reason: string;
}

/** Values of the fields in the movement sheet. */
export interface TypedMovement extends Omit<ShownMovement, 'quantity'> {
  /** Null: the user hasn't typed a quantity, so the sheet shows the one from `shownMovement`. */
  quantity: number | null;
}

export function newMovement(target: StockMovementTarget, type: ManualMovementKind): TypedMovement {
  const { variants = [] } = target;
  const variantKey = target.variantKey ?? (variants.length === 1 ? variants[0]?.key : null) ?? null;
  return { type, variantKey, quantity: null, unitCostCents: null, reason: '' };
}

/**
 * Fills in the quantity if the user hasn't typed one. An adjustment starts with the current stock, even if that changes
 * while the sheet is open.
 */
export function shownMovement(typed: TypedMovement, target: StockMovementTarget): ShownMovement {
  const start = typed.type === 'adjustment' ? Math.max(0, balanceBefore(typed, target) ?? 0) : 1;
  return { ...typed, quantity: typed.quantity ?? start };
}

export function withKind(movement: TypedMovement, type: ManualMovementKind): TypedMovement {
  const isOtherQuantity = type === 'adjustment' || movement.type === 'adjustment';
  // The reason is cleared, because each kind of movement has its own reasons.
  return { ...movement, type, reason: '', ...(isOtherQuantity && { quantity: null }) };
}

export function withVariant(movement: TypedMovement, variantKey: string): TypedMovement {
  return { ...movement, variantKey, ...(movement.type === 'adjustment' && { quantity: null }) };
}

/** Returns the stock before the movement. Null: no variant is chosen yet. */
export function balanceBefore(
  { variantKey }: Pick<TypedMovement, 'variantKey'>,
  { stock, variants = [] }: StockMovementTarget,
): number | null {
  if (variants.length === 0) return stock;
  return variants.find(({ key }) => key === variantKey)?.stock ?? null;
}

export function balanceAfter(
  balance: number,
  { type, quantity }: Pick<DraftMovement, 'type' | 'quantity'>,
): number {
  const after = { entry: balance + quantity, exit: balance - quantity, adjustment: quantity };
  return roundQty(after[type]);
}

/** Tells whether the quantity is valid. 0 is a valid new stock, but no valid entry or exit. */
function hasQuantity({ type, quantity }: DraftMovement): boolean {
  return quantity > 0 || (type === 'adjustment' && quantity === 0);
}

export function movementFaults(
  movement: DraftMovement,
  target: StockMovementTarget,
): FieldMessages {
  const isChosen = balanceBefore(movement, target) !== null;
  return {
    ...(!isChosen && { variantKey: 'Escolha a variação.' }),
    ...(!hasQuantity(movement) && { quantity: 'Informe a quantidade.' }),
  };
}

export function isLoss({ type, reason }: ShownMovement): boolean {
  return type === 'exit' && reason.trim().toLowerCase() === lossReason.toLowerCase();
}

export function movementPayload(
  movement: ShownMovement,
  { variants = [] }: StockMovementTarget,
): StockMovementInput {
  const { type, variantKey, quantity, unitCostCents, reason } = movement;
  return {
    variantId: variants.length > 0 ? variantKey : null,
    type: isLoss(movement) ? 'loss' : type,
    quantity,
    unitCostCents: type === 'entry' ? unitCostCents || null : null,
    reason: reason.trim() || null,
  };
}
