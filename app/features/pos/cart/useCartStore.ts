import type { DeliveryAddress, DeliveryType, PosProduct, SaleDiscount } from '@torvi/contracts';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { findProductByCode } from '../catalog/search.ts';
import {
  type CartState,
  cartKey,
  cartStorage,
  type KeptCart,
  keptCartOf,
  type PosView,
  readKeptCart,
} from './cartOnDevice.ts';
import {
  addedLine,
  changedLine,
  customLine,
  newSaleFromUnsold,
  type SoldQuantity,
  withLine,
  withLineRestored,
  withoutLine,
  withQuantity,
} from './lines.ts';
import {
  type CartCustomer,
  type CartLine,
  newSale,
  nextQuantity,
  type Sale,
  saleIdOrNew,
  withCustomer,
} from './sale.ts';

interface CartActions {
  /**
   * Opens the cart of a store, with its unfinished sale if there is one. The product layout stays as the user chose it,
   * unless the store has changed its default.
   */
  bindCompany: (companyId: string, storeView: PosView) => void;
  /**
   * Adds a product and returns its line. If `quantity` is missing, `quickQuantity` is used. In both cases,
   * `quickQuantity` goes back to 1.
   */
  addProduct: (product: PosProduct, variantId?: string | null, quantity?: number) => CartLine;
  addCustom: (name: string, unitPriceCents: number, quantity?: number) => void;
  setQuantity: (key: string, quantity: number) => void;
  setUnitPrice: (key: string, cents: number) => void;
  setLineNotes: (key: string, notes: string | null) => void;
  remove: (key: string) => void;
  restoreLine: (line: CartLine, index: number, before?: Partial<Sale>) => void;
  setCustomer: (customer: CartCustomer | null) => void;
  setDiscount: (discount: SaleDiscount | null, reason?: string | null) => void;
  setCoupon: (code: string | null, discountCents?: number, freeShipping?: boolean) => void;
  setDelivery: (type: DeliveryType, feeCents: number, address?: DeliveryAddress | null) => void;
  setNotes: (notes: string | null) => void;
  setSeller: (userId: string | null) => void;
  setQuickQuantity: (typed: string) => void;
  setView: (view: PosView) => void;
  noteUnknownCode: (code: string) => void;
  /** Removes the oldest unknown code. Call this when its item has been added to the sale in another way. */
  settleUnknownCode: () => void;
  forgetUnknownCodes: () => void;
  /**
   * Removes a completed sale from the cart. Items that were added after charging stay in the cart for the next sale.
   */
  finishSale: (sold: { clientRequestId: string; lines: readonly SoldQuantity[] }) => void;
  clear: () => void;
}

const withoutUnknownCode = ({ unknownCodes }: Sale) => ({ unknownCodes: unknownCodes.slice(1) });

/** The sale in progress. Saved on the device, so it survives reloads and also works offline. */
export const useCartStore = create<CartState & CartActions>()(
  persist(
    (set, get) => ({
      ...newSale(),
      companyId: null,
      view: 'grid',
      storeView: null,

      bindCompany(companyId, storeView) {
        const { companyId: before, storeView: wanted } = get();
        const isFirstUse = before === null;
        const isChanged = before === companyId && wanted !== null && wanted !== storeView;
        if (before !== companyId) {
          set({ ...newSale(), ...keptCartOf(companyId, readKeptCart()), companyId });
        }
        set({ storeView, ...((isFirstUse || isChanged) && { view: storeView }) });
      },
      addProduct(product, variantId = null, quantity) {
        const sale = get();
        const line = addedLine(
          sale.lines,
          product,
          variantId,
          quantity ?? nextQuantity(sale, product.unit),
        );
        set({
          id: saleIdOrNew(sale),
          lines: withLine(sale.lines, line),
          quickQuantity: '1',
          unknownCodes: sale.unknownCodes.filter((code) => !findProductByCode([product], code)),
        });
        return line;
      },
      addCustom: (name, unitPriceCents, quantity = 1) =>
        set((sale) => ({
          id: saleIdOrNew(sale),
          lines: [...sale.lines, customLine(name, unitPriceCents, quantity)],
          quickQuantity: '1',
          // Users enter an item by hand when its code is unknown, so the oldest unknown code is removed from the list.
          ...withoutUnknownCode(sale),
        })),

      setQuantity: (key, quantity) => set((sale) => withQuantity(sale, key, quantity)),
      setUnitPrice: (key, cents) =>
        set(({ lines }) => ({
          lines: changedLine(lines, key, { unitPriceCents: Math.max(cents, 0) }),
        })),
      setLineNotes: (key, notes) =>
        set(({ lines }) => ({ lines: changedLine(lines, key, { notes }) })),
      remove: (key) => set((sale) => withoutLine(sale, key)),
      restoreLine: (line, index, before = {}) =>
        set((sale) => withLineRestored(sale, line, index, before)),

      setCustomer: (customer) => set((sale) => withCustomer(sale, customer)),
      setDiscount: (discount, discountReason = null) => set({ discount, discountReason }),
      setCoupon: (couponCode, couponDiscountCents = 0, couponFreeShipping = false) =>
        set({ couponCode, couponDiscountCents, couponFreeShipping }),
      setDelivery: (deliveryType, deliveryFeeCents, deliveryAddress = null) =>
        set({ deliveryType, deliveryFeeCents, deliveryAddress }),
      setNotes: (notes) => set({ notes }),
      setSeller: (sellerId) => set({ sellerId }),
      setQuickQuantity: (quickQuantity) => set({ quickQuantity }),
      setView: (view) => set({ view }),
      noteUnknownCode: (code) =>
        set(({ unknownCodes }) => ({ unknownCodes: [...new Set([...unknownCodes, code])] })),
      settleUnknownCode: () => set(withoutUnknownCode),
      forgetUnknownCodes: () => set({ unknownCodes: [] }),

      finishSale: ({ clientRequestId, lines }) =>
        set((sale) => (sale.id === clientRequestId ? newSaleFromUnsold(sale, lines) : {})),
      clear: () => set(newSale()),
    }),
    {
      name: cartKey,
      version: 2,
      storage: cartStorage,
      // Each page keeps the cart of its own store, even if a tab of another store was the last to save.
      merge: (kept, cart) => ({
        ...cart,
        ...keptCartOf(cart.companyId, kept as KeptCart | undefined),
      }),
    },
  ),
);

// Tabs share the store's cart: a sale that was charged in one tab must disappear from the others.
globalThis.window?.addEventListener('storage', ({ key }) => {
  if (key === cartKey) void useCartStore.persist.rehydrate();
});
