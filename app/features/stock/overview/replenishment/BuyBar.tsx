/*
 * Sums up the chosen items in a bar fixed to the bottom of the screen, and offers to clear them or
 * to compose a purchase. Goods text and cost both take their amounts from `quantityOf`, so they
 * follow what is set in the rows. The same list goes to useNewPurchase together with the forecast.
 * ReplenishmentCard mounts the bar only while something is chosen.
 */
import { countLabel, formatMoney, goodsLabel, lineTotalCents, sumOf } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import ShoppingCart from '~icons/ph/shopping-cart-simple-fill';
import type { BuyList } from '../../shared/useBuyList.ts';
import { type Forecast, useNewPurchase } from '../../shared/useNewPurchase.ts';

interface BuyBarProps {
  list: BuyList;
  forecast: Forecast;
}

/** Shows quantity and cost of the picked items, with a button that starts a purchase of them. */
export function BuyBar({ list, forecast }: BuyBarProps) {
  const { chosen, quantityOf } = list;
  // Each quantity keeps its unit, because the chosen items may be counted in different ones.
  const goods = chosen.map((item) => ({ quantity: quantityOf(item), unit: item.unit }));
  // An item without a cost adds nothing: 3 pieces at 1000 cents and 2 of unknown cost give 3000.
  const costCents = sumOf(chosen, (item) =>
    lineTotalCents(quantityOf(item), item.unitCostCents ?? 0),
  );
  // Tells an unknown cost from a recorded cost of 0, which the sum alone can't do.
  const hasCost = chosen.some((item) => item.unitCostCents !== null);

  const { compose, isReading } = useNewPurchase(list, forecast);

  return (
    // Covers the tab bar until the user starts the purchase or clears the selection.
    <section
      data-theme="dark"
      data-buy-bar
      aria-label="Itens para comprar"
      className="fixed inset-x-2.5 bottom-[calc(0.625rem+env(safe-area-inset-bottom))] z-[calc(var(--z-index-bar)+1)] mx-auto flex max-w-page animate-slide-up flex-wrap items-center gap-x-3 gap-y-2.5 rounded-3xl bg-dark p-3 pl-5 text-ink shadow-float lg:inset-x-auto lg:right-6 lg:left-[calc(var(--sidebar-width,0px)+1.5rem)]"
    >
      <p className="min-w-0 grow">
        <span className="block font-semibold">
          {countLabel(chosen.length, 'item', 'itens')} · {goodsLabel(goods)}
        </span>
        <span className="block text-label text-ink-2">
          {hasCost ? `Cerca de ${formatMoney(costCents)} a custo` : 'Sem custo cadastrado'}
        </span>
      </p>
      <Button size="sm" variant="ghost" onClick={list.clear}>
        Limpar
      </Button>
      <Button
        size="lg"
        variant="accent"
        leftIcon={<ShoppingCart />}
        className="max-sm:-ml-2 max-sm:w-[calc(100%+0.5rem)]"
        loading={isReading}
        onClick={compose}
      >
        Montar compra
      </Button>
    </section>
  );
}
