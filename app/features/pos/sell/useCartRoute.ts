import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

const cartPath = paths.cart;
const still = { preventScrollReset: true };

/** Gives the cart its own URL on narrow screens, so that the back button closes the cart. */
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
      if (state?.cartSheet) void navigate(-1);
      else void navigate(paths.sell, { replace: true, ...still });
    },
  };
}
