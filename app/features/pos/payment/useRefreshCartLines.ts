import { formatMoney, goodsText } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { usePosProducts } from '../api/catalog.ts';
import { refreshedLines } from '../cart/lines.ts';
import { useCartStore } from '../cart/useCartStore.ts';

/** Where a whole category got new prices, the names of all would hide the payment. */
const mostNamed = 3;

/**
 * Brings prices and stock of the cart up to date before money is taken: a catalogue that is older than a minute is
 * read again as the payment opens.
 */
export function useRefreshCartLines(isSending: boolean) {
  // What stands in for the list right after a start may be older than the cart.
  const { data: products, isPlaceholderData } = usePosProducts();
  useEffect(() => {
    if (!products || isPlaceholderData || isSending) return;
    const { lines } = useCartStore.getState();
    const now = refreshedLines(lines, products);
    const repriced = now.filter(
      (line, index) => line.unitPriceCents !== lines[index]?.unitPriceCents,
    );
    useCartStore.setState({ lines: now });
    if (repriced.length === 0) return;
    const named = repriced
      .slice(0, mostNamed)
      .map((line) => `${goodsText(line)}: ${formatMoney(line.unitPriceCents)}`);
    if (repriced.length > mostNamed) named.push(`e mais ${repriced.length - mostNamed}`);
    toast.warning('O preço mudou. O total já é o de agora.', {
      id: 'repriced',
      description: named.join(' · '),
      duration: 8_000,
    });
  }, [products, isPlaceholderData, isSending]);
}
