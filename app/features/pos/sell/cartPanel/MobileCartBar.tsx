/*
 * Keeps a floating bar with two actions: opening the cart, and charging right away. The bar stays
 * mounted while the cart is empty, because it has to animate in and out. What it displays comes
 * from a remembered copy of the props rather than from the props themselves. Its cart icon and
 * badge are also tied to the animation that plays when a product is added.
 */
import { formatMoney, formatQuantity } from '@torvi/contracts';
import { AnimatedNumber, Button, cx } from '@torvi/ui';
import { useRef, useState } from 'react';
import { fitAmount } from '#core/money/fitAmount.ts';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';
import { JudgedTotal } from '../../saleSheets/JudgedTotal.tsx';
import { itemsLabel } from './itemsLabel.ts';
import { useBounceOnAdd, useFlightTarget } from './useFlightTarget.ts';

interface MobileCartBarProps {
  count: number;
  totalCents: number;
  onOpenCart: () => void;
  onCharge: () => void;
}

/** Shows the cart's total at the bottom of narrow screens, unless the cart is empty. */
export function MobileCartBar({ count, totalCents, onOpenCart, onCharge }: MobileCartBarProps) {
  // When false, the bar is also inert, so its buttons can't be clicked or focused while it slides
  // out.
  const isShown = count > 0;
  // Remembers the last count and total, so that the bar doesn't show 0 while it slides out.
  const [sale, setSale] = useState({ count, totalCents });
  // Setting state during rendering makes React render again at once, before the old numbers reach
  // the screen. The comparison is what ends this loop. For example, going from 2 items to 3 stores
  // the new sale, but going from 3 to 0 skips this block, and the bar leaves still showing 3
  // items.
  if (isShown && (sale.count !== count || sale.totalCents !== totalCents)) {
    setSale({ count, totalCents });
  }

  const icon = useRef<HTMLSpanElement>(null);
  const badge = useRef<HTMLSpanElement>(null);
  // Passing `isShown` withdraws the icon as a target as soon as the cart is empty, and registers
  // it again when the bar comes back.
  useFlightTarget(icon, isShown);
  // The badge starts at 1.45 times its size and springs back to 1. It has a ref of its own so that
  // the cart icon behind it stays still.
  useBounceOnAdd(badge, 1.45);

  return (
    <div
      data-theme="dark"
      inert={!isShown}
      className={cx(
        'fixed inset-x-2.5 bottom-[calc(0.625rem+env(safe-area-inset-bottom))] z-bar mx-auto flex max-w-160 items-center gap-3 rounded-3xl bg-dark p-2 pl-3.5 shadow-float transition-[translate,opacity,visibility]',
        isShown
          ? 'duration-[400ms] ease-spring-gentle'
          : 'invisible translate-y-24 opacity-0 duration-[180ms] ease-exit motion-reduce:translate-y-0',
      )}
    >
      <button
        type="button"
        aria-label={`Ver carrinho: ${itemsLabel(sale.count)}, ${formatMoney(sale.totalCents)}`}
        onClick={onOpenCart}
        className="flex min-h-13 min-w-0 grow items-center gap-4 rounded-xl text-left"
      >
        <span ref={icon} className="relative">
          <ShoppingCart aria-hidden="true" className="size-6.5" />
          <span
            ref={badge}
            className="absolute -top-2 -right-2.5 h-4.5 min-w-4.5 rounded-full bg-primary px-1 text-center text-[0.6875rem]/4.5 font-bold text-on-primary tabular-nums ring-2 ring-dark"
          >
            {formatQuantity(sale.count)}
          </span>
        </span>
        <span className="@container min-w-0 grow">
          <span className="cut block text-caption text-on-dark-2">
            {itemsLabel(sale.count)} · ver carrinho
          </span>
          <span className="block font-figures text-figure-lg font-bold tabular-nums">
            <JudgedTotal>
              <span style={fitAmount(formatMoney(sale.totalCents))}>
                <AnimatedNumber
                  format="money"
                  value={sale.totalCents}
                  from={sale.totalCents}
                  duration={0.35}
                  startOnView={false}
                />
              </span>
            </JudgedTotal>
          </span>
        </span>
      </button>
      <Button variant="accent" onClick={onCharge} className="h-13 rounded-xl px-6 text-title">
        Cobrar
      </Button>
    </div>
  );
}
