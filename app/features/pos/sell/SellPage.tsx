/*
 * Lets a user with the permission `sales.create` sell at the counter, once the store's cart is
 * ready. Products that are picked, scanned, chosen by key, newly registered or chosen as a variant
 * go into the sale through the one function `addProductToSale`. A single search store is shared by
 * the search field, the category chips, the product list, the announcements and the sheets, so a
 * change in one reaches the others. Before payment, the cart is read again from its store, because
 * it can change while lookups are pending.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useIsDesktop, useScannedCode } from '@torvi/ui';
import { useEffect, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { whenSettled } from '#core/query/whenSettled.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { usePosProducts } from '../api/catalog.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { cartItemsCount, useCartTotals } from '../cart/useCartTotals.ts';
import { useOpenStoreCart } from '../cart/useOpenStoreCart.ts';
import { findProductByCode } from '../catalog/search.ts';
import { FlightLayer } from '../feedback/FlightLayer.tsx';
import { removeLineWithUndo } from '../feedback/removeLineWithUndo.ts';
import { useVariantRequests } from '../variants/useVariantRequests.ts';
import type { CounterSheetName } from './CounterSheets.tsx';
import { CounterVoice } from './CounterVoice.tsx';
import { CartPanel } from './cartPanel/CartPanel.tsx';
import { CartSheet } from './cartPanel/CartSheet.tsx';
import { MobileCartBar } from './cartPanel/MobileCartBar.tsx';
import { CategoryChipScroller } from './header/CategoryChipScroller.tsx';
import { NarrowHeader } from './header/NarrowHeader.tsx';
import { ProductSearchField } from './header/ProductSearchField.tsx';
import { ShortcutsBar } from './header/ShortcutsBar.tsx';
import { WideHeader } from './header/WideHeader.tsx';
import { useSearchKeys } from './keys/useSearchKeys.ts';
import { useSellShortcuts } from './keys/useSellShortcuts.ts';
import {
  CounterSheets,
  PosVariantPicker,
  preloadSaleScreens,
  SellSheets,
} from './preloadSaleScreens.ts';
import { createProductSearch, searchFor, takeTypedAhead } from './productSearch.ts';
import { ProductArea } from './products/ProductArea.tsx';
import { useAddToSale } from './useAddToSale.ts';
import { useCartRoute } from './useCartRoute.ts';
import { useScannedCodes } from './useScannedCodes.ts';
import { useSellSheet } from './useSellSheet.ts';
import { useWarmSearchCache } from './useWarmSearchCache.ts';
import { WideLayout } from './WideLayout.tsx';

/**
 * Both hooks run before the first return, because React needs the same hooks in the same order on
 * each render. The permission is checked first, so a user without it sees the advice and not an
 * empty page.
 */
export function SellPage() {
  const canSell = usePermission('sales.create');
  const isCartReady = useOpenStoreCart();
  if (!canSell) {
    return (
      <NoAccess
        title="Vender"
        advice="Peça ao responsável pela loja a permissão “Registrar vendas (PDV)”."
      />
    );
  }
  // Until the cart is ready, it may still belong to another store.
  return isCartReady ? <Counter /> : null;
}

/**
 * One shared array, so that `products` keeps its identity while the catalog has no data. A new
 * `[]` on each render would look like a changed list to the hooks that receive it.
 */
const none: never[] = [];

function Counter() {
  'use memo';
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  const { surchargeEnabled, surchargePercent } = useMe().company.settings.sales;
  const canDiscount = usePermission(['sales.discount', 'sales.change_price'], 'any');
  const { data: products = none } = usePosProducts();
  const count = useCartStore((cart) => cartItemsCount(cart.lines));
  // A percentage may be stored while the surcharge is switched off, so the switch decides and 0 is
  // passed instead.
  const totals = useCartTotals(surchargeEnabled ? surchargePercent : 0);

  // The function itself is passed, not its result, so React calls it only for the initial state.
  // The same store then lasts as long as this component.
  const [search] = useState(createProductSearch);
  useWarmSearchCache(products);
  const searchField = useRef<HTMLInputElement>(null);
  const [counterSheet, setCounterSheet] = useState<CounterSheetName | null>(null);
  // Another screen can have a sheet opened here by navigating with the state `{ sheet: name }`.
  // Without such state, this is undefined and the effect below does nothing.
  const wantedSheet: CounterSheetName | undefined = useLocation().state?.sheet;
  useEffect(() => {
    if (!wantedSheet) return;
    setCounterSheet(wantedSheet);
    // Clears the navigation state, so that the sheet doesn't open again when the page is reloaded or revisited.
    void navigate(paths.sell, { replace: true, state: null });
  }, [wantedSheet, navigate]);
  const saleSheet = useSellSheet();
  const { isCartOpen, openCart, closeCart } = useCartRoute(isDesktop);

  // `request` is the open question about a variant, and undefined when there is none. `ask` goes
  // to `useAddToSale`, so adding a product can raise the question, and the picker at the end of
  // the page answers it.
  const { request, ask, closeRequest } = useVariantRequests();
  const addProductToSale = useAddToSale(ask);
  const { handleScannedCode, needsNoAnswer } = useScannedCodes(products, addProductToSale);
  const handleSearchKeys = useSearchKeys({
    products,
    search,
    isDesktop,
    isAsking: request !== undefined,
    addProductToSale,
    handleScannedCode,
  });

  // Shared by the charge buttons and the shortcut. It navigates only if the lookups are complete,
  // the cart has lines and the user is still at the counter.
  async function goToPayment() {
    // Waits for pending lookups of scanned codes, so that no product is missing from the sale.
    const isComplete = await needsNoAnswer();
    // Read from the store after the wait. `count` belongs to the render in which this function was
    // created, so it would miss a line added or removed in the meantime.
    const hasLines = useCartStore.getState().lines.length > 0;
    // In the meantime, the user may have left this screen, or pressed the button a second time.
    const { pathname } = window.location;
    // The cart has a path of its own, and payment can be started from there too.
    const isHere = pathname === paths.sell || pathname === paths.cart;
    if (isComplete && hasLines && isHere) await navigate(paths.payment);
  }

  const cache = useQueryClient();
  // What `whenSettled` returns becomes the cleanup of the effect, so it runs on unmount.
  useEffect(() => whenSettled(cache, preloadSaleScreens), [cache]);

  // Returning false declines the code. For example, a code without a product stays in a note
  // field, but the same code in the search field is taken out and handled like any other scan.
  useScannedCode((code, canStay) => {
    const isSearched = document.activeElement === searchField.current;
    // A code without a matching product may be a coupon or a CPF. If it was scanned into a text field, it stays there.
    if (canStay && !isSearched && !findProductByCode(products, code)) return false;
    // Empties the query first, so that the scanned digits don't remain as a search that filters
    // the products.
    if (isSearched) searchFor(search, { q: '' });
    return handleScannedCode(code);
  });
  // The handlers for the last line read the store at the moment of the key press, so quick
  // repeated presses work on the current quantity and not on the one last rendered.
  useSellShortcuts({
    onSearch() {
      searchField.current?.focus();
      // Selects the old query, so that typing replaces it.
      searchField.current?.select();
    },
    onCustomer: () => saleSheet.open('customer'),
    // Does nothing without one of the two discount permissions, or while the cart is empty.
    onDiscount: () => canDiscount && count > 0 && saleSheet.open('discount'),
    onCharge: goToPayment,
    onRemoveLast() {
      const line = useCartStore.getState().lines.at(-1);
      if (line) removeLineWithUndo(line.key);
    },
    onStep(step) {
      const { lines, setQuantity } = useCartStore.getState();
      const line = lines.at(-1);
      if (!line) return;
      // At a quantity of 1 or less, a step down removes the line, with undo, so no quantity of
      // zero or below is set. With a step of -1, 3 becomes 2, while 1 and 0.5 lead to removal.
      if (step < 0 && line.quantity <= 1) removeLineWithUndo(line.key);
      else setQuantity(line.key, line.quantity + step);
    },
  });

  // Built once and handed to whichever layout is shown. Only one layout is mounted at a time, so
  // the ref has a single field to point to.
  const field = (
    <ProductSearchField
      ref={searchField}
      search={search}
      onKeyDown={handleSearchKeys}
      showKeys={isDesktop}
    />
  );
  const categories = <CategoryChipScroller search={search} />;
  const area = (
    <ProductArea
      search={search}
      onPick={(product, source) => addProductToSale(product, { source })}
      onCreate={() => setCounterSheet('product')}
    />
  );

  // The sheets and the variant picker come after the choice of layout, so an open one stays
  // mounted when the window changes between wide and narrow.
  return (
    <>
      <WindowTitle>Vender</WindowTitle>
      <CounterVoice
        search={search}
        products={products}
        hasHighlight={isDesktop}
        totalCents={totals.totalCents}
      />
      {isDesktop ? (
        <WideLayout
          products={
            <>
              <WideHeader searchField={field} categories={categories} onOpen={setCounterSheet} />
              <div className="min-h-0 grow overflow-y-auto p-5">{area}</div>
              <ShortcutsBar />
            </>
          }
          cart={<CartPanel totals={totals} onOpenSheet={saleSheet.open} onCheckout={goToPayment} />}
        />
      ) : (
        <>
          <NarrowHeader
            searchField={field}
            categories={categories}
            onOpen={setCounterSheet}
            onOpenCustomer={() => saleSheet.open('customer')}
          />
          <div className={count > 0 ? 'p-3 pb-28' : 'p-3 pb-6'}>{area}</div>
          <MobileCartBar
            count={count}
            totalCents={totals.totalCents}
            onOpenCart={openCart}
            onCharge={goToPayment}
          />
          <CartSheet
            open={isCartOpen}
            onClose={closeCart}
            totals={totals}
            onOpenSheet={saleSheet.open}
            onCheckout={goToPayment}
          />
        </>
      )}
      <SellSheets
        open={saleSheet.sheet !== null}
        onOpenChange={saleSheet.close}
        sheet={saleSheet.sheet}
        setSheet={saleSheet.open}
        subtotalCents={totals.subtotalCents}
        onCleared={() => isCartOpen && navigate(paths.sell, { replace: true })}
      />
      <CounterSheets
        open={counterSheet !== null}
        onOpenChange={() => setCounterSheet(null)}
        sheet={counterSheet}
        setSheet={setCounterSheet}
        search={search}
        onScan={handleScannedCode}
        onCreated={(product) => {
          addProductToSale(product);
          // The user has probably registered the product because its scanned code was unknown.
          useCartStore.getState().settleUnknownCode();
          // Clears the query last, so that the product list is no longer narrowed to what was
          // searched before the registration.
          searchFor(search, { q: '' });
        }}
      />
      <PosVariantPicker
        open={request !== undefined}
        onOpenChange={closeRequest}
        request={request}
        takeTypedAhead={() => takeTypedAhead(search)}
        onAdd={(product, variantId, qty, source) => {
          // The variant is already known here, so it is passed along with the quantity and the
          // original source. Closing the request afterwards also closes the picker.
          addProductToSale(product, { variantId, qty, source });
          closeRequest();
        }}
      />
      <FlightLayer />
    </>
  );
}
