import type { SalesSettings } from '@torvi/contracts';
import type { PersistStorage } from 'zustand/middleware';
import { parseJson } from '#core/api/parseJson.ts';
import { deviceStorage, storeOnDevice } from '#core/platform/deviceStorage.ts';
import type { Sale } from './sale.ts';

export const cartKey = 'tv.cart';

export type PosView = SalesSettings['defaultPosView'];

export interface CartState extends Sale {
  /** Id of the store to which the cart belongs. Null: the user hasn't opened a cart on this device yet. */
  companyId: string | null;
  /** Layout of the product list. Stays the same after the sale ends. */
  view: PosView;
  /**
   * The store's default layout when this device last read the settings. If the store changes its default, `view`
   * changes too.
   */
  storeView: PosView | null;
}

/** Saved cart of the store that was used last, together with the unfinished sales of other stores. */
export interface KeptCart extends CartState {
  /** Unfinished sales of the other stores, by store id. Absent: the cart was saved by an older version of the app. */
  elsewhere?: Record<string, Partial<Sale>>;
}

/** Reads the cart saved on the device. Undefined: none is saved. */
export const readKeptCart = () =>
  parseJson<{ state: KeptCart } | null>(deviceStorage.get(cartKey) ?? 'null')?.state;

/**
 * Returns the saved cart of a store, or an empty object if there is none. `storeId` null: returns the cart saved last.
 */
export function keptCartOf(storeId: string | null, kept: KeptCart | undefined): Partial<CartState> {
  if (!kept) return {};
  const { elsewhere, ...cart } = kept;
  return storeId === null || storeId === cart.companyId ? cart : (elsewhere?.[storeId] ?? {});
}

/** Saves the cart without overwriting the unfinished sales of other stores, which another tab may have changed. */
export const cartStorage: PersistStorage<CartState> = {
  ...storeOnDevice(),
  getItem(key) {
    removeKeptCosts();
    return storeOnDevice<CartState>().getItem(key);
  },
  setItem(key, { state, ...rest }) {
    const { elsewhere, companyId, view, storeView, ...sale } = readKeptCart() ?? {};
    const sales = { ...elsewhere, ...(companyId && { [companyId]: sale }) };
    if (state.companyId) delete sales[state.companyId];
    storeOnDevice<KeptCart>().setItem(key, { state: { ...state, elsewhere: sales }, ...rest });
  },
};

/**
 * Removes the products' costs, which an older version of the app saved with the cart. The cart stays on the device for
 * the next user, who may not be allowed to see them.
 */
function removeKeptCosts() {
  const kept = deviceStorage.get(cartKey);
  const withoutCosts = kept?.replaceAll(/"costCents":[^,}]*,/g, '');
  if (withoutCosts && withoutCosts !== kept) deviceStorage.set(cartKey, withoutCosts);
}
