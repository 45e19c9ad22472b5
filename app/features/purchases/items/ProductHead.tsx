/*
 * Renders the heading of a product with its picture, title, quantity and value, and provides the
 * text for the final cost, which ProductCost uses too. On small screens the value is part of the
 * caption. On desktop it stands to the right of the title, and the final cost joins the caption
 * instead.
 */
import {
  formatMoney,
  type Measure,
  piecesLabel,
  singularUnit,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { cx, PriceTag, RowMenu, Thumbnail, useIsDesktop } from '@torvi/ui';
import Trash from '~icons/ph/trash';
import type { DraftLineGroup } from '../shared/purchaseDraft.ts';

interface ProductHeadProps {
  group: DraftLineGroup;
  /** Total quantity. Undefined: nobody has entered yet how many pieces the boxes contain. */
  bought: Measure | undefined;
  valueCents: number;
  finalUnitCents: number;
  /**
   * Without this function, the heading has no menu.
   */
  onRemove?: (() => void) | undefined;
}

/**
 * The final cost needs the unit of bought, so it is left out while the quantity is unknown. A
 * quantity of 0 is still shown, because only the object is checked.
 */
export function ProductHead({
  group: { title, thumbUrl },
  bought,
  valueCents,
  finalUnitCents,
  onRemove,
}: ProductHeadProps) {
  const isDesktop = useIsDesktop();
  const value = <PriceTag cents={valueCents} className="text-title text-ink" />;
  return (
    <header
      className={cx('flex items-center gap-2.5 px-4 lg:pl-5', onRemove ? 'lg:pr-3' : 'lg:pr-5')}
    >
      <Thumbnail name={title} src={thumbUrl} size={44} rounded="lg" />
      <div className="min-w-0 grow">
        <h3 className="line-clamp-2 font-semibold wrap-anywhere">{title}</h3>
        <p className="text-caption text-ink-3 tabular-nums">
          {!isDesktop && value}
          {!isDesktop && bought && ' · '}
          {bought && piecesLabel(bought.quantity, bought.unit)}
          {isDesktop &&
            bought &&
            finalUnitCents > 0 &&
            ` · ${finalCostText(finalUnitCents, bought.unit)}`}
        </p>
      </div>
      {isDesktop && value}
      {onRemove && (
        <RowMenu
          label={`Ações de ${title}`}
          size="sm"
          items={[
            {
              label: 'Tirar o produto da compra',
              icon: <Trash />,
              tone: 'danger',
              onSelect: onRemove,
            },
          ]}
        />
      )}
    </header>
  );
}

/**
 * The non-breaking spaces keep the amount itself from being split over two lines.
 */
export const finalCostText = (cents: number, unit: string) =>
  `custo final ${withNonBreakingSpaces(formatMoney(cents))}/${singularUnit(unit)}`;
