import { countLabel, inPieces, roundQty, type StockCoverageItem, sumOf } from '@torvi/contracts';
import { BottomBar, BottomSpacer, Button, useIsDesktop } from '@torvi/ui';
import { useNewPurchase } from '#features/stock/shared/useNewPurchase.ts';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';
import type { Ticks } from './useTicks.ts';

interface PurchaseBarProps {
  ticks: Ticks;
  readAgain: () => Promise<readonly StockCoverageItem[] | undefined>;
}

/** What is ticked, and the step to its purchase. */
export function PurchaseBar({ ticks, readAgain }: PurchaseBarProps) {
  const items = ticks.chosen;
  const isDesktop = useIsDesktop();
  const pieces = roundQty(sumOf(items, ({ suggestedQty, unit }) => inPieces(suggestedQty, unit)));
  const ending = items.length === 1 ? ' selecionada' : ' selecionadas';

  const { compose, isReading } = useNewPurchase(items.length, async () =>
    ticks.lines(await readAgain()),
  );

  return (
    <>
      <BottomSpacer />
      <BottomBar variant="dark" wide>
        <p className="min-w-0 grow whitespace-nowrap text-ink tabular-nums">
          <span className="block font-semibold">{countLabel(pieces, 'peça', 'peças')}</span>
          <span className="block text-caption text-ink-2">
            {countLabel(items.length, 'variação', 'variações')}
            {isDesktop && ending}
          </span>
        </p>
        <Button variant="ghost" size="sm" onClick={ticks.clear}>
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
