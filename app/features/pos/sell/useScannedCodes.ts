import { useQueryClient } from '@tanstack/react-query';
import type { CodeMatch, PosProduct } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { lookupProductByCode, posProductsOnDevice } from '../api/catalog.ts';
import { nextQuantity, type Sale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { findProductByCode } from '../catalog/search.ts';
import type { AddToSale } from './useAddToSale.ts';

/**
 * Codes that were scanned during or after a checkout, and belong to the next sale. `soldId`: id of the sale that was
 * being charged. The code is added once that sale has left the cart. Null: the code can be added at once.
 */
let codesOfNextSale: { code: string; soldId: string | null }[] = [];

export function keepForNextSale(code: string, soldId: string | null = null) {
  codesOfNextSale.push({ code, soldId });
}

const begunId = ({ id, lines }: Sale) => (lines.length > 0 ? id : null);

/**
 * Returns the saved codes that can be added now, and removes them from the list. If the server has refused the last
 * sale, that sale is still in the cart, so the codes for the next sale stay in the list.
 */
function takeCodesKept(): string[] {
  const id = begunId(useCartStore.getState());
  const isWaiting = ({ soldId }: { soldId: string | null }) => soldId !== null && soldId === id;
  const ready = codesOfNextSale.filter((kept) => !isWaiting(kept));
  codesOfNextSale = codesOfNextSale.filter(isWaiting);
  return ready.map(({ code }) => code);
}

/** Adds products by their scanned or typed codes. Codes that this device doesn't know are looked up on the server. */
export function useScannedCodes(products: readonly PosProduct[], addProductToSale: AddToSale) {
  'use memo';
  const client = useQueryClient();
  const lookups = useRef(new Set<Promise<boolean>>());

  // Always passes a quantity. Without one, the user would have to enter the weight of each scanned product that is sold
  // by weight.
  const add = ({ product, variantId }: CodeMatch) =>
    addProductToSale(product, {
      variantId,
      qty: nextQuantity(useCartStore.getState(), product.unit),
    });

  async function lookUp(code: string) {
    try {
      const match = findProductByCode(await posProductsOnDevice(client), code);
      return add(match ?? (await lookupProductByCode(code)));
    } catch {
      // Text without digits is a name that someone searched for, not the code of an item to be sold.
      const isArticle = /\d/.test(code);
      if (isArticle) useCartStore.getState().noteUnknownCode(code);
      // An open dialog, such as the camera, covers the warning about unknown codes, so a toast is needed.
      if (!isArticle || isDialogOpen()) toast.error(`Nenhum produto com o código ${code}.`);
      return true;
    }
  }

  function handleScannedCode(code: string) {
    const match = findProductByCode(products, code);
    if (match) {
      add(match);
    } else {
      const lookup = lookUp(code);
      lookups.current.add(lookup);
      void lookup.then(() => lookups.current.delete(lookup));
    }
    return true;
  }

  const beginSale = useEffectEvent(() => {
    for (const code of takeCodesKept()) handleScannedCode(code);
  });
  const saleId = useCartStore(begunId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: one that was refused may end without leaving this screen
  useEffect(() => beginSale(), [saleId]);

  return {
    handleScannedCode,
    /** Waits for pending lookups. Returns false if the user still has to choose the variant or weight of a product. */
    async needsNoAnswer() {
      const added = await Promise.all(lookups.current);
      return added.every(Boolean);
    },
  };
}
