import type { PosProduct } from '@torvi/contracts';
import { vibrate } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { isMeasureMissing } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { launchFlight } from '../feedback/launchFlight.ts';
import { hideStockWarning, warnStockShortfall } from '../feedback/warnStockShortfall.ts';
import { activeVariants } from '../variants/activeVariants.ts';

interface Addition {
  variantId?: string | null | undefined;
  /** Undefined: the cart's `quickQuantity` is used. */
  qty?: number | undefined;
  /** Element that was clicked. The product's picture flies from there to the cart. */
  source?: Element | null | undefined;
}

export type AddToSale = (product: PosProduct, addition?: Addition) => boolean;

/**
 * Returns a function that adds a product to the cart. If its variant or weight has to be chosen first, the function
 * calls `ask` and returns false.
 */
export function useAddToSale(ask: (product: PosProduct) => void): AddToSale {
  'use memo';
  const { allowNegativeStock } = useMe().company.settings.sales;

  return function addProductToSale(product, { variantId = null, qty, source = null } = {}) {
    const cart = useCartStore.getState();
    const variants = activeVariants(product).filter(({ id }) => !variantId || id === variantId);
    const isHowMuchMissing = qty === undefined && isMeasureMissing(cart, product.unit);
    if (isHowMuchMissing || (!variantId && variants.length > 0)) {
      hideStockWarning();
      ask({ ...product, variants });
      return false;
    }
    const line = cart.addProduct(product, variantId, qty);
    vibrate(10);
    void launchFlight(source, product.thumbUrl, product.name);
    warnStockShortfall(line, allowNegativeStock);
    return true;
  };
}
