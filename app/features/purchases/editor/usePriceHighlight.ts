import { useEffect, useState } from 'react';
import { scrollToSection } from '#core/browser/scrollToSection.ts';

/**
 * Returns whether the new sale prices are highlighted, and a function that scrolls to them and highlights them for 4
 * seconds.
 */
export function usePriceHighlight() {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    if (!isOn) return;
    // Waits until the sheet for received goods has closed.
    const scroll = setTimeout(() => scrollToSection('precos-da-compra', 0), 350);
    const end = setTimeout(() => setOn(false), 4_000);
    return () => {
      clearTimeout(scroll);
      clearTimeout(end);
    };
  }, [isOn]);
  return [isOn, () => setOn(true)] as const;
}
