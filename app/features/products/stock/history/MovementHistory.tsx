/*
 * Renders the stock movements of a product, grouped into one section per calendar day. ReadList
 * takes the request and the views for loading and for an empty list, and calls the child function
 * with the items. These are then grouped by groupByDay and drawn by MovementRow.
 */
import { type Product, todayInZone } from '@torvi/contracts';
import { Card, EmptyState, ListSkeleton } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import type { useProductMovements } from '../../api/stock.ts';
import { MovementRow } from './MovementRow.tsx';
import { groupByDay, movementDayLabel } from './movementDays.ts';

interface MovementHistoryProps {
  /**
   * The request is made by the parent and passed in, so it need not wait until this component is
   * on the page.
   */
  list: ReturnType<typeof useProductMovements>;
  product: Product;
  /**
   * True when the list mixes variants, so that the rows must name theirs.
   */
  showsVariant: boolean;
}

export function MovementHistory({ list, product, showsVariant }: MovementHistoryProps) {
  const { timezone } = useMe().company;
  // Today is taken in the company's time zone, the one used for grouping and for the times in the
  // rows. With the browser's zone, a movement could stand under the wrong day name near midnight.
  const today = todayInZone(timezone);
  // The day serves as the React key and as the id that ties a section to its heading, so
  // groupByDay must return a day no more than once. The text for an empty list depends on
  // manageStock, as a product without stock control needs that switched on first.
  return (
    <ReadList
      list={list}
      what="o histórico"
      skeleton={<ListSkeleton rows={8} label="Carregando histórico" />}
      empty={
        <Card>
          <EmptyState
            compact
            icon={<ClockCounterClockwise />}
            title="Nenhuma movimentação ainda"
            description={
              product.manageStock
                ? 'Entradas, saídas, vendas e ajustes deste produto aparecem aqui.'
                : 'Este produto está sem controle de estoque. Ative na aba Estoque do produto.'
            }
          />
        </Card>
      }
    >
      {(items) => (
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
                    unit={product.unit}
                    showsVariant={showsVariant}
                  />
                ))}
              </ul>
            </section>
          ))}
        </Card>
      )}
    </ReadList>
  );
}
