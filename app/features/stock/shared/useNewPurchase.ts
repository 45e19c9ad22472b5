import { countLabel, type StockCoverageParams } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import type { PurchasePrefill } from '#features/purchases/shared/purchaseDraft.ts';
import { readStockCoverage } from '../api/stock.ts';
import type { BuyList } from './useBuyList.ts';

/** Settings of the forecast from which the items were picked, and a function that loads it again. */
export interface Forecast {
  planning: StockCoverageParams;
  refetch: () => unknown;
}

/**
 * Returns a function that opens a new purchase with the picked items. It loads the latest forecast first, to leave out
 * items that other users have ordered meanwhile.
 */
export function useNewPurchase(list: BuyList, { planning, refetch }: Forecast) {
  const navigate = useNavigate();
  const [isReading, setReading] = useState(false);
  async function compose() {
    setReading(true);
    const newest = await readStockCoverage(planning).catch(() => undefined);
    void refetch();
    const lines = list.lines(newest?.items);
    setReading(false);
    const ordered = list.chosen.length - lines.length;
    if (ordered > 0) {
      toast(
        `${countLabel(ordered, 'item não precisa mais ser comprado', 'itens não precisam mais ser comprados')}.`,
      );
    }
    if (lines.length === 0) return list.clear();
    const prefill: PurchasePrefill = { lines };
    void navigate(paths.newPurchase, { state: { prefill } });
  }
  return { compose, isReading };
}
