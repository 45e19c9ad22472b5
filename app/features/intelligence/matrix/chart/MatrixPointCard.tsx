/*
 * Shows a floating card with the class, trend and figures of one product in the chart. It has two
 * modes. While the user only points, it ignores the pointer and hints at how to pin it. Once
 * pinned, it accepts clicks and offers a close button and a link to the product. The parent owns
 * the mode, the position and the closing.
 */
import { formatQuantity, percentText } from '@torvi/contracts';
import { cx, IconButton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import X from '~icons/ph/x-bold';
import { MatrixClassBadge } from '../../shared/matrixClasses.tsx';
import { TrendBadge } from '../TrendBadge.tsx';
import type { MatrixPoint } from './matrixPoints.ts';
import { cardWidth } from './plot.ts';

interface MatrixPointCardProps {
  point: MatrixPoint;
  /** Whether the card stays open until the user closes it. Otherwise, it disappears when the pointer moves on. */
  isPinned: boolean;
  /**
   * Decides which line carries the share: the orders if sales are compared, otherwise the pieces.
   * The percentage thus stands beside the number it belongs to.
   */
  comparesSales: boolean;
  /**
   * Pixels within the nearest positioned ancestor, here the chart's figure.
   */
  place: { left: number; top: number };
  /**
   * Called by the close button, which exists only while the card is pinned.
   */
  onClose: () => void;
}

/** Shows the figures of the product that the user points at in the chart. */
export function MatrixPointCard({
  point,
  isPinned,
  comparesSales,
  place,
  onClose,
}: MatrixPointCardProps) {
  const money = useMoney();
  const { item, value } = point;
  // Starts with a space because it is added directly after a number. A missing share counts as 0.
  const share = ` (${percentText(item.sharePercent ?? 0)})`;
  // The width comes from the same module that calculates the card's place, so both must use one
  // value. An unpinned card lets pointer events through. Otherwise it could cover the bubble, end
  // the hover, disappear and come back in a loop.
  return (
    <div
      style={{ ...place, width: cardWidth }}
      className={cx(
        'absolute z-3 rounded-xl border border-line bg-elevated px-4 pt-3 pb-2.5 text-caption shadow-float',
        !isPinned && 'pointer-events-none',
      )}
    >
      <div className="flex items-start gap-2">
        <p className="line-clamp-2 min-w-0 grow font-semibold text-body">{item.name}</p>
        {isPinned && (
          <IconButton size="sm" aria-label="Fechar" onClick={onClose} className="-mt-1 -mr-2">
            <X />
          </IconButton>
        )}
      </div>
      <p className="mt-1.5 mb-1 flex gap-1.5">
        <MatrixClassBadge value={value} />
        <TrendBadge trend={item.trend} percent={item.trendPercent} />
      </p>
      <dl>
        <Line label="Peças vendidas">
          {formatQuantity(item.quantity, item.unit)}
          {!comparesSales && share}
        </Line>
        {item.marginPercent !== null && (
          <Line label="Margem">
            {percentText(item.marginPercent)}
            {item.profitCents !== null && ` · ${money(item.profitCents)}`}
          </Line>
        )}
        <Line label="Receita">{money(item.revenueCents)}</Line>
        <Line label="Pedidos">
          {formatQuantity(item.orders)}
          {comparesSales && share}
        </Line>
      </dl>
      <p className="mt-1 text-ink-3">
        {isPinned ? (
          <TextLink to={paths.product(item.productId)} arrow>
            Abrir produto
          </TextLink>
        ) : (
          'Toque ou clique para fixar.'
        )}
      </p>
    </div>
  );
}

/**
 * Must stay inside a `dl`, since it renders a term and its description.
 */
const Line = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex justify-between gap-2 py-px">
    <dt className="text-ink-2">{label}</dt>
    <dd className="font-semibold tabular-nums">{children}</dd>
  </div>
);
