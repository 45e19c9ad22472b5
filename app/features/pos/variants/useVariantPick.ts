import { isFractionalUnit, type PosProduct, type PosVariant } from '@torvi/contracts';
import { vibrate } from '@torvi/ui';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { isMeasureMissing, nextQuantity } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { VariantRequest } from './useVariantRequests.ts';
import {
  chosenVariant,
  startingChoice,
  type VariantChoice,
  type VariantChoices,
  variantChoices,
  withChosen,
} from './variantChoice.ts';

export interface VariantPick {
  product: PosProduct;
  choices: VariantChoices;
  choice: VariantChoice;
  /** Variant that matches all choices. Undefined: a choice is missing, or the product has no variants. */
  variant: PosVariant | undefined;
  isComplete: boolean;
  /**
   * Stock of the chosen variant, or of a product without variants. Undefined: a choice is missing, or there is no stock
   * control.
   */
  stock: number | undefined;
  sellsWithoutStock: boolean;
  quantity: number;
  setQuantity: (quantity: number) => void;
  /** Chooses a value. Returns whether all choices are made now. */
  choose: (index: number, value: string) => boolean;
}

interface Picked {
  request: VariantRequest;
  choice: VariantChoice;
  quantity: number;
}

/**
 * Keeps the user's choices in the variant picker. Each request starts with new choices. When the picker closes, the
 * last choices stay visible until the sheet has left the screen. Undefined: there has been no request yet.
 */
export function useVariantPick(request: VariantRequest | undefined): VariantPick | undefined {
  const sellsWithoutStock = useMe().company.settings.sales.allowNegativeStock;
  const [picked, setPicked] = useState<Picked>();
  if (request && request !== picked?.request) {
    const { unit } = request.product;
    const cart = useCartStore.getState();
    const quantity = isMeasureMissing(cart, unit) ? 0 : nextQuantity(cart, unit);
    setPicked({
      request,
      choice: startingChoice(request.product, sellsWithoutStock),
      quantity: isFractionalUnit(unit) || Number.isInteger(quantity) ? quantity : 1,
    });
  }
  if (!picked) return undefined;

  const { product } = picked.request;
  const choices = variantChoices(product);
  const variant = chosenVariant(choices, picked.choice);
  const isComplete = variant !== undefined || choices.groups.length === 0;
  return {
    product,
    choices,
    choice: picked.choice,
    variant,
    isComplete,
    stock: isComplete && product.manageStock ? (variant ?? product).stock : undefined,
    sellsWithoutStock,
    quantity: picked.quantity,
    setQuantity: (quantity) => setPicked({ ...picked, quantity }),
    choose(index, value) {
      vibrate(6);
      const choice = withChosen(choices, picked.choice, index, value);
      setPicked({ ...picked, choice });
      return chosenVariant(choices, choice) !== undefined;
    },
  };
}
