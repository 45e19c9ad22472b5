import { countLabel, inPieces, roundQty, type StockCoverageItem, sumOf } from '@torvi/contracts';
import { BottomBar, BottomSpacer, Button, useIsDesktop } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import type { PurchasePrefill } from '#features/purchases/shared/purchaseDraft.ts';
import { purchaseLineOf } from '#features/stock/shared/suggestions.ts';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';

interface PurchaseBarProps {
  items: readonly StockCoverageItem[];
  onClear: () => void;
}

/** What is ticked, and the step to its purchase. */
export function PurchaseBar({ items, onClear }: PurchaseBarProps) {
  const navigate = useNavigate();
  const isDesktop = useIsDesktop();
  const pieces = roundQty(sumOf(items, ({ suggestedQty, unit }) => inPieces(suggestedQty, unit)));
  const ending = items.length === 1 ? ' selecionada' : ' selecionadas';

  function compose() {
    const prefill: PurchasePrefill = {
      lines: items.map((item) => purchaseLineOf(item, item.suggestedQty)),
    };
    void navigate(paths.newPurchase, { state: { prefill } });
  }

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
        <Button variant="ghost" size="sm" onClick={onClear}>
          Limpar
        </Button>
        <Button variant="accent" leftIcon={isDesktop && <ShoppingCart />} onClick={compose}>
          Montar compra
        </Button>
      </BottomBar>
    </>
  );
}
