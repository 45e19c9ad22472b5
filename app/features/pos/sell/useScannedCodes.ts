import { useQueryClient } from '@tanstack/react-query';
import type { CodeMatch, PosProduct } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { allPosProducts, lookupProductByCode } from '../api/catalog.ts';
import { findProductByCode } from '../catalog/search.ts';
import type { AddToSale } from './useAddToSale.ts';

/** Read where the sale before has just ended: this one begins with them. */
export const codesOfNextSale: string[] = [];

/** Adds what a scanned or typed code stands for. The server knows codes that the device doesn't yet. */
export function useScannedCodes(products: readonly PosProduct[], addProductToSale: AddToSale) {
  'use memo';
  const client = useQueryClient();
  const lookups = useRef(new Set<Promise<boolean>>());

  const add = ({ product, variantId }: CodeMatch) => addProductToSale(product, { variantId });

  async function lookUp(code: string) {
    try {
      const match = findProductByCode(await allPosProducts(client), code);
      return add(match ?? (await lookupProductByCode(code)));
    } catch {
      toast.error(`Nenhum produto com o código ${code}.`);
      return false;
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
    for (const code of codesOfNextSale.splice(0)) handleScannedCode(code);
  });
  useEffect(() => beginSale(), []);

  return {
    handleScannedCode,
    /** Waits for the answers that are on their way, and tells whether all of them joined the sale. */
    async hasEverything() {
      const added = await Promise.all(lookups.current);
      return added.every(Boolean);
    },
  };
}
