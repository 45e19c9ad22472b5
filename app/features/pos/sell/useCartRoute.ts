import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

const cartPath = paths.cart;
const still = { preventScrollReset: true };

/** On narrow screens the cart has an address of its own, so that the back button closes it. */
export function useCartRoute(isDesktop: boolean) {
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const isAtCart = pathname === cartPath;

  useEffect(() => {
    if (isAtCart && isDesktop) void navigate(paths.sell, { replace: true, ...still });
  }, [isAtCart, isDesktop, navigate]);

  const isCartOpen = isAtCart && !isDesktop;

  return {
    isCartOpen,
    openCart: () => void navigate(cartPath, { state: { cartSheet: true }, ...still }),
    closeCart() {
      if (closeSheetOverCart()) return;
      if (state?.cartSheet) void navigate(-1);
      else void navigate(paths.sell, { replace: true, ...still });
    },
  };
}

/** What is on top closes first. Answers whether there was something, or it is on its way out. */
function closeSheetOverCart(): boolean {
  const [, ...above] = document.querySelectorAll('[role$=dialog]');
  above.at(-1)?.querySelector<HTMLElement>('[aria-label=Fechar]')?.click();
  return above.length > 0;
}
