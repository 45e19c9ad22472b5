import { formatMoney, posGoodsName } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { usePosProducts } from '../api/catalog.ts';
import { refreshedLines } from '../cart/lines.ts';
import { useCartStore } from '../cart/useCartStore.ts';

/** Maximum number of products listed in the message. A longer list would cover the payment. */
const mostNamed = 3;

/**
 * Updates prices and stock in the cart when the payment screen opens, and shows which prices have changed. If the
 * product list is older than a minute, it is loaded again first.
 */
export function useRefreshCartLines(isSending: boolean) {
  // Right after the app starts, `products` is only a placeholder, which may be older than the cart.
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
      .map((line) => `${posGoodsName(line)}: ${formatMoney(line.unitPriceCents)}`);
    if (repriced.length > mostNamed) named.push(`e mais ${repriced.length - mostNamed}`);
    toast.warning('O preço mudou. O total já foi atualizado.', {
      id: 'repriced',
      description: named.join(' · '),
      duration: 8_000,
    });
  }, [products, isPlaceholderData, isSending]);
}
