import { countLabel, joined, type PosProduct } from '@torvi/contracts';
import { Spoken } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useCartStore } from '../cart/useCartStore.ts';
import { productInWords } from '../tiles/productInWords.ts';
import { findNow, type ProductSearch } from './productSearch.ts';
import { type AnnouncedSale, saleAnnouncement } from './saleAnnouncement.ts';

/** Pause in milliseconds after the last change, before anything is announced. */
const pauseMs = 500;

/**
 * Returns the key of the cart line whose plus or minus button has the focus. Undefined: no such button has the focus.
 */
const steppedKey = () =>
  document.activeElement?.closest('[data-stepper]')?.getAttribute('data-stepper') ?? undefined;

interface CounterVoiceProps {
  search: ProductSearch;
  products: readonly PosProduct[];
  /** Whether Enter adds the highlighted product. False: Enter adds a product only if it is the only result. */
  hasHighlight: boolean;
  totalCents: number;
}

/**
 * Tells screen reader users which product Enter would add, and what has changed in the sale. Subscribes to the search
 * and the cart directly, so that typing causes no re-render.
 */
export function CounterVoice({ search, products, hasHighlight, totalCents }: CounterVoiceProps) {
  const [text, setText] = useState('');
  const saleNow = useEffectEvent((): AnnouncedSale => ({ ...useCartStore.getState(), totalCents }));

  const found = useEffectEvent(() => {
    const { q, activeIndex, hasFocus } = search.getState();
    const isSearch = q.trim() !== '' || activeIndex >= 0;
    if (!hasFocus || !isSearch || products.length === 0) return '';
    const results = findNow(search, products);
    const hit = results[hasHighlight ? activeIndex : 0];
    if (!hit) return 'Nenhum produto encontrado';
    if (hasHighlight) return `${productInWords(hit)}, ${activeIndex + 1} de ${results.length}`;
    return results.length === 1
      ? productInWords(hit)
      : countLabel(results.length, 'produto', 'produtos');
  });

  useEffect(() => {
    let told = saleNow();
    let isSought = false;
    let pause: ReturnType<typeof setTimeout> | undefined;
    function tellSoon() {
      clearTimeout(pause);
      pause = setTimeout(() => {
        const now = saleNow();
        setText(joined(' ', [saleAnnouncement(told, now, steppedKey()), isSought && found()]));
        told = now;
        isSought = false;
      }, pauseMs);
    }
    const stops = [
      useCartStore.subscribe(tellSoon),
      search.subscribe((now, before) => {
        // A change of the focus alone doesn't change the results, so nothing is announced.
        if (now.hasFocus !== before.hasFocus) return;
        isSought = true;
        tellSoon();
      }),
    ];
    return () => {
      clearTimeout(pause);
      for (const stop of stops) stop();
    };
  }, [search]);

  return <Spoken pauseMs={0}>{text}</Spoken>;
}
