import type { StockItem } from '@torvi/contracts';
import { Card, cx, ListSkeleton, toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { LoadError } from '#core/page/LoadError.tsx';
import { LoadMore } from '#core/page/LoadMore.tsx';
import { nextPageOf } from '#core/query/usePagedQuery.ts';
import { idOfItem, useStartCounting, type useStockItems } from '../api/stock.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import { StockMovementSheet } from '../shared/movements/StockMovementSheet.tsx';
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
  const { mutate: startCounting } = useStartCounting();
  const [moved, setMoved] = useState<{ item: StockItem; type: ManualMovementKind } | null>(null);
  const [isMoving, setIsMoving] = useState(false);

  if (list.isPending) {
    return (
      <Card className="max-lg:rounded-none max-lg:border-x-0">
        <ListSkeleton rows={8} />
      </Card>
    );
  }
  if (list.isLoadingError) {
    return (
      <div className="max-lg:px-3">
        <LoadError
          title="Não foi possível carregar o estoque"
          error={list.error}
          onRetry={list.refetch}
        />
      </div>
    );
  }

  const { items } = list.data;
  const Lines = isDesktop ? StockTable : StockList;
  // As it is on the list now. A movement may also take it off the list.
  const item =
    items.find((each) => moved && idOfItem(each) === idOfItem(moved.item)) ?? moved?.item;

  return (
    <div
      aria-busy={list.isPlaceholderData}
      className={cx(
        'transition-opacity duration-base',
        // Most answers come before the eye would notice a change.
        list.isPlaceholderData && 'opacity-60 delay-300',
      )}
    >
      {items.length === 0 ? (
        <NothingInStock filters={filters} />
      ) : (
        <Lines
          items={items}
          onMove={(moving, type) => {
            setMoved({ item: moving, type });
            setIsMoving(true);
          }}
          onStartCounting={({ productId }) => startCounting(productId, { onSuccess: tellOfStart })}
        />
      )}
      <LoadMore {...nextPageOf(list)} />
      <StockMovementSheet
        open={isMoving}
        onOpenChange={setIsMoving}
        target={item ? targetOf(item) : null}
        initialType={moved?.type}
      />
    </div>
  );
}

function tellOfStart() {
  toast.success('Controle de estoque ativado. Registre uma entrada para informar o saldo.');
}
