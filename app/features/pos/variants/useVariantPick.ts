import { isFractionalUnit, type PosProduct, type PosVariant } from '@torvi/contracts';
import { vibrate } from '@torvi/ui';
import { useState } from 'react';
import { nextQuantity } from '../cart/sale.ts';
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
  /** What the choice leads to, once it is complete. */
  variant: PosVariant | undefined;
  quantity: number;
  setQuantity: (quantity: number) => void;
  /** Answers whether nothing is left to choose. */
  choose: (index: number, value: string) => boolean;
}

interface Picked {
  request: VariantRequest;
  choice: VariantChoice;
  quantity: number;
}

/** What is being picked. Every request starts afresh, and the last one stays to be seen as it closes. */
export function useVariantPick(
  request: VariantRequest | undefined,
  sellsWithoutStock: boolean,
): VariantPick | undefined {
  const [picked, setPicked] = useState<Picked>();
  if (request && request !== picked?.request) {
    const { unit } = request.product;
    const quantity = nextQuantity(useCartStore.getState(), unit);
    setPicked({
      request,
      choice: startingChoice(request.product, sellsWithoutStock),
      quantity: isFractionalUnit(unit) || Number.isInteger(quantity) ? quantity : 1,
    });
  }
  if (!picked) return undefined;

  const { product } = picked.request;
  const choices = variantChoices(product);
  return {
    product,
    choices,
    choice: picked.choice,
    variant: chosenVariant(choices, picked.choice),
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
