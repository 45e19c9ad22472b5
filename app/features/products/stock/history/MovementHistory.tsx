import { type Product, todayInZone } from '@torvi/contracts';
import { Card, EmptyState, ListSkeleton } from '@torvi/ui';
import { LoadError } from '#core/page/LoadError.tsx';
import { LoadMore } from '#core/page/LoadMore.tsx';
import { nextPageOf } from '#core/query/usePagedQuery.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import { useProductMovements } from '../../api/stock.ts';
import { MovementRow } from './MovementRow.tsx';
import { groupByDay, movementDayLabel } from './movementDays.ts';

interface MovementHistoryProps {
  productId: string;
  /** Null for the whole product. */
  variantId: string | null;
  /** Absent until it has been read; the history does not wait for it. */
  product: Product | undefined;
}

export function MovementHistory({ productId, variantId, product }: MovementHistoryProps) {
  const { timezone } = useMe().company;
  const list = useProductMovements(productId, variantId);

  if (list.isPending) {
    return (
      <Card>
        <ListSkeleton rows={8} label="Carregando histórico" />
      </Card>
    );
  }
  if (list.isLoadingError) {
    return (
      <LoadError
        title="Não foi possível carregar o histórico"
        error={list.error}
        onRetry={list.refetch}
      />
    );
  }

  const { items } = list.data;
  if (items.length === 0) {
    return (
      <Card>
        <EmptyState
          compact
          icon={<ClockCounterClockwise />}
          title="Nenhuma movimentação ainda"
          description={
            product?.manageStock === false
              ? 'Este produto está sem controle de estoque. Ative na aba Estoque do produto.'
              : 'Entradas, saídas, vendas e ajustes deste produto aparecem aqui.'
          }
        />
      </Card>
    );
  }

  const today = todayInZone(timezone);
  return (
    <>
      <Card className="divide-y divide-line">
        {groupByDay(items, timezone).map(({ day, movements }) => (
          <section key={day} aria-labelledby={day} className="pt-3 pb-1.5">
            <h2
              id={day}
              className="px-3 text-micro font-semibold tracking-wider text-ink-3 uppercase sm:px-4"
            >
              {movementDayLabel(day, today)}
            </h2>
            <ul>
              {movements.map((movement) => (
                <MovementRow
                  key={movement.id}
                  movement={movement}
                  zone={timezone}
                  unit={product?.unit}
                  showsVariant={variantId === null}
                />
              ))}
            </ul>
          </section>
        ))}
      </Card>
      <LoadMore {...nextPageOf(list)} />
    </>
  );
}
