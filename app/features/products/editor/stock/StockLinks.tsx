/*
 * Lists the ways on from the stock tab: the movement history of a saved product and the setting
 * for the minimum stock. The history is a page of its own, reached by navigation, while the
 * minimum is opened by a callback, so the caller keeps control of the sheet.
 */
import { formatQuantity } from '@torvi/contracts';
import { ListGroup, ListItem } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import BellRinging from '~icons/ph/bell-ringing';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';

interface StockLinksProps {
  /** Undefined: the product is new and has no stock movements yet. */
  productId: string | undefined;
  /**
   * Null and 0 look the same here: the title shows 0, and the subtitle invites the user to set a
   * minimum. With 5, the subtitle names the quantity at which the warning comes.
   */
  minStock: number | null;
  unit: string;
  /** Opens the sheet for the minimum stock. Undefined: the user may not change it. */
  onOpenMin: (() => void) | undefined;
}

export function StockLinks({ productId, minStock, unit, onOpenMin }: StockLinksProps) {
  const navigate = useNavigate();
  // The history row needs the ID for its path, so a new product gets a note about its initial
  // stock instead. The row for the minimum is there in both cases.
  return (
    <>
      <ListGroup inset>
        {productId && (
          <ListItem
            leading={<ClockCounterClockwise aria-hidden="true" />}
            title="Histórico de movimentações"
            subtitle="Entradas, saídas, vendas e ajustes"
            onClick={() => navigate(paths.productMovements(productId))}
          />
        )}
        <ListItem
          leading={<BellRinging aria-hidden="true" />}
          title={`Estoque mínimo: ${formatQuantity(minStock ?? 0)}`}
          subtitle={
            minStock
              ? `Avisamos quando chegar a ${formatStockQty(minStock, unit)}`
              : 'Defina para receber alerta de estoque baixo'
          }
          onClick={onOpenMin}
        />
      </ListGroup>
      {!productId && (
        <p className="text-caption text-ink-3">
          O estoque inicial fica registrado no histórico quando você salvar o produto.
        </p>
      )}
    </>
  );
}
