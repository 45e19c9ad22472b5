/*
 * Sums up the chosen variants in a bar at the bottom and starts a purchase from them. The bar
 * keeps no selection itself: it reads `list.chosen`, empties it with `list.clear`, and leaves the
 * creation to `compose`.
 */
import { countLabel, goodsLabel } from '@torvi/contracts';
import { BottomBar, BottomSpacer, Button, useIsDesktop } from '@torvi/ui';
import type { BuyList } from '#features/stock/shared/useBuyList.ts';
import { type Forecast, useNewPurchase } from '#features/stock/shared/useNewPurchase.ts';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';

interface PurchaseBarProps {
  list: BuyList;
  forecast: Forecast;
}

/** Shows how much is selected for purchase, with a button that creates the purchase. */
export function PurchaseBar({ list, forecast }: PurchaseBarProps) {
  const items = list.chosen;
  const isDesktop = useIsDesktop();
  // Quantities keep their units, so that `goodsLabel` can tell pieces from other units. The line
  // below counts variants instead: 8 of one and 2 of another are two variants.
  const goods = items.map(({ suggestedQty, unit }) => ({ quantity: suggestedQty, unit }));
  // Agrees in number with "variação" or "variações", and is shown on desktop only, since that line
  // must not wrap.
  const ending = items.length === 1 ? ' selecionada' : ' selecionadas';

  const { compose, isReading } = useNewPurchase(list, forecast);

  return (
    <>
      <BottomSpacer />
      <BottomBar variant="dark" wide>
        <p className="min-w-0 grow text-ink tabular-nums">
          <span className="block font-semibold">{goodsLabel(goods)}</span>
          <span className="block whitespace-nowrap text-caption text-ink-2">
            {countLabel(items.length, 'variação', 'variações')}
            {isDesktop && ending}
          </span>
        </p>
        <Button variant="ghost" size="sm" onClick={list.clear}>
          Limpar
        </Button>
        <Button
          variant="accent"
          leftIcon={isDesktop && <ShoppingCart />}
          loading={isReading}
          onClick={compose}
        >
          Montar compra
        </Button>
      </BottomBar>
    </>
  );
}
