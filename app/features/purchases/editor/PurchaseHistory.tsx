/*
 * Renders two read-only cards from a purchase: the movements that brought its goods into the
 * stock, and its payables. Both cards render nothing for an empty list, so a caller can place them
 * without checking first. The movement list is capped and ends with a count of the rest, while
 * payables are shown in full. Rows of both cards share the same layout classes.
 */
import {
  countLabel,
  formatDateTime,
  formatMoney,
  formatQuantity,
  joined,
  type Purchase,
  type PurchaseMovement,
  type PurchasePayable,
} from '@torvi/contracts';
import { Badge, type BadgeTone, Card, CardHeader, cx } from '@torvi/ui';
import { Link } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { ProductName } from '#core/stock/ProductName.tsx';
import { formatDayKey } from '#core/stock/texts.ts';

/**
 * Upper limit of rows, taken from the start of the list in the order given. With 15 movements, 12
 * are shown and the closing row counts the other 3.
 */
const shownMovements = 12;

const rowClasses = 'flex items-center justify-between gap-3 px-4 py-2.5 sm:px-5';

interface StockEntriesProps extends Pick<Purchase, 'movements'> {
  /**
   * The time zone in which the creation times of the movements are formatted.
   */
  timezone: string;
}

/** Lists the goods of a purchase that were added to the stock. */
export function StockEntries({ movements, timezone }: StockEntriesProps) {
  if (movements.length === 0) return null;
  // Zero or negative if everything fits: 5 movements give -7. The closing row therefore tests for
  // more than zero, not just for a truthy value.
  const hidden = movements.length - shownMovements;
  return (
    <Card>
      <CardHeader title="Entradas no estoque" />
      <ul className="mt-2 divide-y divide-line pb-1.5">
        {movements.slice(0, shownMovements).map((movement) => (
          <li key={movement.id} className={rowClasses}>
            <div className="min-w-0">
              <Goods {...movement} />
              <p className="text-caption text-ink-3">
                {joined(' · ', [formatDateTime(movement.createdAt, timezone), movement.userName])}
              </p>
            </div>
            <p className="shrink-0 text-right tabular-nums">
              <span className="font-semibold text-success">
                +{formatQuantity(movement.quantity)}
              </span>
              <span className="block text-caption text-ink-3">
                saldo {formatQuantity(movement.balanceAfter)}
              </span>
            </p>
          </li>
        ))}
        {hidden > 0 && (
          <li className={cx(rowClasses, 'text-caption text-ink-3')}>
            E mais {formatQuantity(hidden)}.
          </li>
        )}
      </ul>
    </Card>
  );
}

/**
 * Links the name to the stock page of the product. The path needs a product id, so a movement
 * without one shows its name as plain text.
 */
function Goods({ productId, productName, variantName }: PurchaseMovement) {
  const name = <ProductName name={productName} variant={variantName} />;
  if (!productId) return <p className="font-medium">{name}</p>;
  return (
    <Link
      to={paths.productStock(productId)}
      className="touch-area font-medium hover:text-primary-strong hover:underline"
    >
      {name}
    </Link>
  );
}

export function Payables({ payables }: Pick<Purchase, 'payables'>) {
  if (payables.length === 0) return null;
  return (
    <Card>
      <CardHeader
        title="Contas a pagar"
        action={
          <TextLink to={withQuery(paths.entries, { tipo: 'despesa' })} className="text-label">
            Finanças
          </TextLink>
        }
      />
      <ul
        aria-label={countLabel(payables.length, 'conta a pagar', 'contas a pagar')}
        className="mt-2 divide-y divide-line pb-1.5"
      >
        {payables.map((payable) => {
          // The position is shown only if the payment is split: the second of three reads "Parcela
          // 2/3", while a single one is just called "Pagamento".
          const { installment, installments, dueDate, amountCents } = payable;
          const badge = badgeOf(payable);
          return (
            <li key={payable.id} className={rowClasses}>
              <div className="min-w-0">
                <p className="font-medium">
                  {installments > 1 ? `Parcela ${installment}/${installments}` : 'Pagamento'}
                </p>
                <p
                  className={cx(
                    'text-caption',
                    payable.overdue ? 'font-semibold text-danger' : 'text-ink-3',
                  )}
                >
                  Vence {formatDayKey(dueDate)}
                </p>
              </div>
              <div className="flex shrink-0 items-center gap-3">
                <span className="font-figures text-figure-md font-semibold tabular-nums">
                  {formatMoney(amountCents)}
                </span>
                <Badge tone={badge.tone}>{badge.label}</Badge>
              </div>
            </li>
          );
        })}
      </ul>
    </Card>
  );
}

/**
 * Checks the status before the overdue flag, so that a paid or canceled payable never gets the
 * overdue badge. Every other status is treated as open, and the flag alone then decides between
 * overdue and still to pay.
 */
function badgeOf({ status, overdue }: PurchasePayable): { label: string; tone: BadgeTone } {
  if (status === 'paid') return { label: 'Paga', tone: 'success' };
  if (status === 'canceled') return { label: 'Cancelada', tone: 'neutral' };
  return overdue ? { label: 'Vencida', tone: 'danger' } : { label: 'A pagar', tone: 'warning' };
}
