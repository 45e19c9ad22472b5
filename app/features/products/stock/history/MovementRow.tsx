/*
 * Renders one stock movement: what happened, when and by whom on the left, the change and the
 * balance after it on the right. The movement's type picks an entry in stockMovementKinds, which
 * supplies the icon, the tone, the label and perhaps a link.
 */
import { formatQuantity, formatTime, type StockMovement } from '@torvi/contracts';
import { cx, IconTile } from '@torvi/ui';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { stockMovementKinds } from '../../shared/movements/stockMovementKinds.ts';
import { VariantBadge } from '../../shared/VariantBadge.tsx';
import { movementReasonText } from './movementReasonText.ts';

interface MovementRowProps {
  movement: StockMovement;
  zone: string;
  unit: string;
  /**
   * Even when true, the badge appears only if the movement has a variant name.
   */
  showsVariant: boolean;
}

export function MovementRow({ movement, zone, unit, showsVariant }: MovementRowProps) {
  const canViewCost = usePermission('products.view_cost');
  const money = useMoney();
  const kind = stockMovementKinds[movement.type];
  const label = kind.label(movement);
  // Some kinds have no link function and others return null when there is no record to open. In
  // both cases the label is shown as plain text.
  const link = kind.link?.(movement);
  // The label goes along so that a reason saying the same is dropped. For a loss labelled "Perda
  // ou avaria", the reason "perda OU avaria" adds nothing and gives null.
  const reason = movementReasonText(movement, label);
  const { variantName, unitCostCents, createdAt, userName } = movement;

  // A movement without a user is credited to "Sistema". The unit cost is compared with null, so a
  // cost of 0 is still shown to those who may see costs.
  return (
    <li className="flex gap-3 px-3 py-2 sm:px-4">
      <IconTile tone={kind.tone} className="size-10 rounded-lg [&_svg]:size-5">
        <kind.icon />
      </IconTile>
      <div className="min-w-0 grow">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium">
          {link ? (
            <Link to={link} className="touch-area hover:underline">
              {label}
            </Link>
          ) : (
            label
          )}
          {showsVariant && variantName && <VariantBadge name={variantName} />}
        </p>
        <p className="text-caption text-ink-3">
          {formatTime(createdAt, zone)} · {userName ?? 'Sistema'}
        </p>
        {reason && <p className="mt-0.5 text-label break-words text-ink-2">{reason}</p>}
        {canViewCost && unitCostCents !== null && (
          <p className="text-caption text-ink-3">
            Custo {money(unitCostCents)}/{unit}
          </p>
        )}
      </div>
      <p className="shrink-0 text-right">
        <Moved quantity={movement.quantity} />{' '}
        <span className="block text-caption text-ink-3 tabular-nums">
          Saldo {formatQuantity(movement.balanceAfter)}
        </span>
      </p>
    </li>
  );
}

function Moved({ quantity }: { quantity: number }) {
  // The sign is written separately and the number formatted without it, so that a gain gets a plus
  // and a loss does not get two minus signs. A quantity of −3 shows as "−3" in the danger colour,
  // 3 as "+3" in the success colour, and 0 has neither sign nor colour.
  const sign = quantity > 0 ? '+' : quantity < 0 ? '−' : '';
  return (
    <span
      className={cx(
        'font-figures text-figure-md font-semibold tabular-nums',
        quantity > 0 && 'text-success',
        quantity < 0 && 'text-danger',
      )}
    >
      {sign}
      {formatQuantity(Math.abs(quantity))}
    </span>
  );
}
