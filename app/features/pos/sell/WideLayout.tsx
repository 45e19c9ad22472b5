import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { useNoScrollbarGutter } from '../shared/useNoScrollbarGutter.ts';

interface WideLayoutProps {
  products: ReactNode;
  cart: ReactNode;
}

/** Shows products and cart side by side. Together they fill the window, and each scrolls on its own. */
export function WideLayout({ products, cart }: WideLayoutProps) {
  const box = useRef<HTMLDivElement>(null);
  useNoScrollbarGutter();

  // A banner above this layout leaves less room, so the position has to be measured.
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    const measure = () => {
      const top = (box.current?.getBoundingClientRect().top ?? 0) + scrollY;
      box.current?.style.setProperty('--top', `${Math.round(top)}px`);
      // Places toasts at the bottom of the products. In their usual place, they would cover the quantities in the cart.
      const cartWidth = box.current?.lastElementChild?.clientWidth ?? 0;
      style.setProperty('--toasts', `auto ${cartWidth + 16}px 3.25rem auto`);
    };
    // `ResizeObserver` also calls `measure` once at the start.
    const observer = new ResizeObserver(measure);
    observer.observe(document.body);
    return () => {
      observer.disconnect();
      style.removeProperty('--toasts');
    };
  }, []);

  return (
    <div
      ref={box}
      className="grid h-[calc(100dvh-var(--top,0px))] grid-cols-[minmax(0,1fr)_21rem] grid-rows-[minmax(0,1fr)] xl:grid-cols-[minmax(0,1fr)_23.5rem]"
    >
      <div className="flex min-h-0 min-w-0 flex-col">{products}</div>
      {cart}
    </div>
  );
}
