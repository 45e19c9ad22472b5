import { useQueryClient } from '@tanstack/react-query';
import type { CodeMatch, PosProduct } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { allPosProducts, lookupProductByCode } from '../api/catalog.ts';
import { nextQuantity, type Sale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { findProductByCode } from '../catalog/search.ts';
import type { AddToSale } from './useAddToSale.ts';

/** Read while a sale ended, or after it: the next one begins with them. `soldId` is the sale to wait for. */
let codesOfNextSale: { code: string; soldId: string | null }[] = [];

export function keepForNextSale(code: string, soldId: string | null = null) {
  codesOfNextSale.push({ code, soldId });
}

const begunId = ({ id, lines }: Sale) => (lines.length > 0 ? id : null);

/** Where the last sale was refused, it is still in the cart, and has nothing to do with them. */
function takeCodesKept(): string[] {
  const id = begunId(useCartStore.getState());
  const isWaiting = ({ soldId }: { soldId: string | null }) => soldId !== null && soldId === id;
  const ready = codesOfNextSale.filter((kept) => !isWaiting(kept));
  codesOfNextSale = codesOfNextSale.filter(isWaiting);
  return ready.map(({ code }) => code);
}

/** Adds what a scanned or typed code stands for. The server knows codes that the device doesn't yet. */
export function useScannedCodes(products: readonly PosProduct[], addProductToSale: AddToSale) {
  'use memo';
  const client = useQueryClient();
  const lookups = useRef(new Set<Promise<boolean>>());

  // Whoever scans looks at the goods, not at a question.
  const add = ({ product, variantId }: CodeMatch) =>
    addProductToSale(product, {
      variantId,
      qty: nextQuantity(useCartStore.getState(), product.unit),
    });

  async function lookUp(code: string) {
    try {
      const match = findProductByCode(await allPosProducts(client), code);
      return add(match ?? (await lookupProductByCode(code)));
    } catch {
      // Letters alone are a name that somebody looked for, not an article on the counter.
      const isArticle = /\d/.test(code);
      if (isArticle) useCartStore.getState().noteUnknownCode(code);
      // The notice of an article lies under the camera's picture.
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
    /** Waits for the answers that are on their way, and tells whether any of them asks something first. */
    async needsNoAnswer() {
      const added = await Promise.all(lookups.current);
      return added.every(Boolean);
    },
  };
}
