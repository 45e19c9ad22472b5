import { useEffect, useState } from 'react';
import { scrollToSection } from '#core/browser/scrollToSection.ts';

/** After goods came in, their new sale prices come into view and stand out for a moment. */
export function usePriceHighlight() {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    if (!isOn) return;
    // The sheet of the receipt leaves first.
    const scroll = setTimeout(() => scrollToSection('precos-da-compra', 0), 350);
    const end = setTimeout(() => setOn(false), 4_000);
    return () => {
      clearTimeout(scroll);
      clearTimeout(end);
    };
  }, [isOn]);
  return [isOn, () => setOn(true)] as const;
}
