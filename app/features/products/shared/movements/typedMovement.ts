import {
  type FieldMessages,
  type Product,
  roundQty,
  type StockMovementInput,
} from '@torvi/contracts';
import { lossReason, type ManualMovementKind } from './manualMovements.ts';

/** What the sheet moves: a product, with the variants that may be chosen. */
export interface StockMovementTarget {
  /** Absent for a product that is not saved yet. */
  productId?: string | undefined;
  name: string;
  unit?: string | undefined;
  /** The balance of the product itself. */
  stock: number;
  /** Absent or empty for a product without variants. */
  variants?: readonly TargetVariant[] | undefined;
  /** The variant chosen beforehand. */
  variantKey?: string | null | undefined;
}

export interface TargetVariant {
  /** The id of a saved variant, or the local key of a new one. */
  key: string;
  name: string;
  stock: number;
}

/** The saved balances of a product. */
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

/** A movement of a product that is not saved yet. */
export interface DraftMovement {
  /** Null for a product without variants. */
  variantKey: string | null;
  type: ManualMovementKind;
  quantity: number;
}

/** What stands in the sheet's fields. */
export interface TypedMovement extends DraftMovement {
  /** Null when no cost is given. */
  unitCostCents: number | null;
  reason: string;
}

export function newMovement(target: StockMovementTarget, type: ManualMovementKind): TypedMovement {
  const { variants = [] } = target;
  const variantKey = target.variantKey ?? (variants.length === 1 ? variants[0]?.key : null) ?? null;
  const movement = { type, variantKey, quantity: 1, unitCostCents: null, reason: '' };
  return type === 'adjustment' ? fromBalance(movement, target) : movement;
}

export function withKind(
  movement: TypedMovement,
  type: ManualMovementKind,
  target: StockMovementTarget,
): TypedMovement {
  // The reasons belong to the kind: an entry must not be taken for a loss.
  const changed = { ...movement, type, reason: '' };
  if (type === 'adjustment') return fromBalance(changed, target);
  return movement.type === 'adjustment' ? { ...changed, quantity: 1 } : changed;
}

export function withVariant(
  movement: TypedMovement,
  variantKey: string,
  target: StockMovementTarget,
): TypedMovement {
  const changed = { ...movement, variantKey };
  return movement.type === 'adjustment' ? fromBalance(changed, target) : changed;
}

/** A correction starts from what the shelf should hold. */
function fromBalance(movement: TypedMovement, target: StockMovementTarget): TypedMovement {
  return { ...movement, quantity: Math.max(0, balanceBefore(movement, target) ?? 0) };
}

/** Null while the variant is still to be chosen. */
export function balanceBefore(
  { variantKey }: Pick<TypedMovement, 'variantKey'>,
  { stock, variants = [] }: StockMovementTarget,
): number | null {
  if (variants.length === 0) return stock;
  return variants.find(({ key }) => key === variantKey)?.stock ?? null;
}

export function balanceAfter(
  balance: number,
  { type, quantity }: Pick<TypedMovement, 'type' | 'quantity'>,
): number {
  const after = { entry: balance + quantity, exit: balance - quantity, adjustment: quantity };
  return roundQty(after[type]);
}

/** Nothing on the shelf is a balance; nothing moved is no movement. */
function hasQuantity({ type, quantity }: TypedMovement): boolean {
  return quantity > 0 || (type === 'adjustment' && quantity === 0);
}

/** What keeps a movement from being registered. */
export function movementFaults(
  movement: TypedMovement,
  target: StockMovementTarget,
): FieldMessages {
  const isChosen = balanceBefore(movement, target) !== null;
  return {
    ...(!isChosen && { variantKey: 'Escolha a variação.' }),
    ...(!hasQuantity(movement) && { quantity: 'Informe a quantidade.' }),
  };
}

export function isLoss({ type, reason }: TypedMovement): boolean {
  return type === 'exit' && reason.trim().toLowerCase() === lossReason.toLowerCase();
}

export function movementPayload(
  movement: TypedMovement,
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
