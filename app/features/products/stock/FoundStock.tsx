import type { StockItem } from '@torvi/contracts';
import { toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { idOfItem, useSaveStockSettings, type useStockItems } from '../api/stock.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import { StockMovementSheet } from '../shared/movements/StockMovementSheet.tsx';
import { showFormerStockToast } from '../shared/showFormerStockToast.ts';
import { NothingInStock } from './NothingInStock.tsx';
import { StockList } from './StockList.tsx';
import { StockTable } from './StockTable.tsx';
import { targetOf } from './stockLines.ts';
import type { StockFilterState } from './useStockFilters.ts';

interface FoundStockProps {
  list: ReturnType<typeof useStockItems>;
  filters: StockFilterState;
}

export function FoundStock({ list, filters }: FoundStockProps) {
  'use memo';
  const isDesktop = useIsDesktop();
  const { mutate: saveSettings } = useSaveStockSettings();
  const [moved, setMoved] = useState<{ item: StockItem; type: ManualMovementKind } | null>(null);
  const [isMoving, setIsMoving] = useState(false);

  const Lines = isDesktop ? StockTable : StockList;
  // Looks up the item in the list, which has its latest stock. After a movement, the filtered list may no longer
  // contain the item. Then its old version is used.
  const item =
    list.data?.items.find((each) => moved && idOfItem(each) === idOfItem(moved.item)) ??
    moved?.item;

  return (
    <>
      <ReadList list={list} what="o estoque" bleed empty={<NothingInStock filters={filters} />}>
        {(items) => (
          <Lines
            items={items}
            onMove={(moving, type) => {
              setMoved({ item: moving, type });
              setIsMoving(true);
            }}
            onStartCounting={({ productId }) => {
              const hasStock = items.some(
                (each) => each.productId === productId && each.stock !== 0,
              );
              const onSuccess = hasStock ? showFormerStockToast : tellOfStart;
              saveSettings({ productId, manageStock: true }, { onSuccess });
            }}
          />
        )}
      </ReadList>
      <StockMovementSheet
        open={isMoving}
        onOpenChange={setIsMoving}
        target={item ? targetOf(item) : null}
        initialType={moved?.type}
      />
    </>
  );
}

function tellOfStart() {
  toast.success('Controle de estoque ativado. Registre uma entrada para informar o saldo.');
}
