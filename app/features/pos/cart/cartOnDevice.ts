import type { SalesSettings } from '@torvi/contracts';
import type { PersistStorage } from 'zustand/middleware';
import { parseJson } from '#core/api/parseJson.ts';
import { deviceStorage, storeOnDevice } from '#core/platform/deviceStorage.ts';
import type { Sale } from './sale.ts';

export const cartKey = 'tv.cart';

export type PosView = SalesSettings['defaultPosView'];

export interface CartState extends Sale {
  /** The store that the cart belongs to. */
  companyId: string | null;
  /** How the products are laid out. It outlasts the sale. */
  view: PosView;
  /** How the store wanted them when this device last looked. */
  storeView: PosView | null;
}

/** The cart that was changed last, as the device keeps it. */
export interface KeptCart extends CartState {
  /** Open sales of the other stores, by store id. Absent in carts of older versions. */
  elsewhere?: Record<string, Partial<Sale>>;
}

/** Returns the cart on the device as it is now. Undefined: nothing is kept. */
export const readKeptCart = () =>
  parseJson<{ state: KeptCart } | null>(deviceStorage.get(cartKey) ?? 'null')?.state;

/** Returns what the device keeps for the cart of this store. Null: the store isn't known yet, so the last one counts. */
export function keptFor(storeId: string | null, kept: KeptCart | undefined): Partial<CartState> {
  if (!kept) return {};
  const { elsewhere, ...cart } = kept;
  return storeId === null || storeId === cart.companyId ? cart : (elsewhere?.[storeId] ?? {});
}

/** Writes a cart and leaves the open sales of other stores as they are: another tab may have changed them. */
export const cartStorage: PersistStorage<CartState> = {
  ...storeOnDevice(),
  setItem(key, { state, ...rest }) {
    const { elsewhere, companyId, view, storeView, ...sale } = readKeptCart() ?? {};
    const sales = { ...elsewhere, ...(companyId && { [companyId]: sale }) };
    if (state.companyId) delete sales[state.companyId];
    storeOnDevice<KeptCart>().setItem(key, { state: { ...state, elsewhere: sales }, ...rest });
  },
};
