/*
 * Turns the optional details of the sale into a row of chips. The cart store says which details
 * are set and supplies most of the labels, and a click asks the parent to open the sheet for that
 * detail. Nothing is changed here.
 */
import {
  deliveryTypeLabels,
  firstName,
  formatMoney,
  percentText,
  type SaleDiscount,
} from '@torvi/contracts';
import { Chip, Kbd } from '@torvi/ui';
import type { ReactNode } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { useTeamSellers } from '#features/team/api/sellers.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import type { SaleSheetName } from '../useSellSheet.ts';

interface SaleChipsProps {
  onOpenSheet: (sheet: SaleSheetName) => void;
  /**
   * Displays the F6 hint on the discount chip. It doesn't make the key work.
   */
  shortcuts?: boolean | undefined;
}

/** Shows a button for each detail of the sale, such as discount or delivery. Details that are set are highlighted. */
export function SaleChips({ onOpenSheet, shortcuts }: SaleChipsProps) {
  const discount = useCartStore((cart) => cart.discount);
  const couponCode = useCartStore((cart) => cart.couponCode);
  const couponFreeShipping = useCartStore((cart) => cart.couponFreeShipping);
  const deliveryType = useCartStore((cart) => cart.deliveryType);
  const notes = useCartStore((cart) => cart.notes);
  const sellerId = useCartStore((cart) => cart.sellerId);
  // Either permission is enough. Without both, the discount chip is missing even if the sale has a
  // discount.
  const canDiscount = usePermission(['sales.discount', 'sales.change_price'], 'any');
  // The store holds just the seller's id, so the name has to be looked up in the team. Until the
  // list has arrived, or if the id isn't in it, the chip is highlighted but still reads
  // 'Vendedor(a)'.
  const { data: sellers = [] } = useTeamSellers(sellerId !== null);
  const seller = sellers.find(({ userId }) => userId === sellerId);

  // `isSet` controls the highlight separately from the label, so a chip such as the one for notes
  // can be highlighted without its text changing.
  const chip = (sheet: SaleSheetName, isSet: boolean, label: ReactNode) => (
    <Chip selected={isSet} onClick={() => onOpenSheet(sheet)} className="max-w-full">
      {label}
    </Chip>
  );
  return (
    <div className="flex flex-wrap gap-x-1.5 gap-y-2 px-5 pt-3 pointer-coarse:gap-y-3 lg:px-5">
      {canDiscount &&
        chip(
          'discount',
          discount !== null,
          <>
            {discount ? `Desconto ${discountLabel(discount)}` : 'Desconto'}
            {shortcuts && <Kbd>F6</Kbd>}
          </>,
        )}
      {chip(
        'coupon',
        couponCode !== null,
        <span className="cut">
          {couponCode ? couponCode + (couponFreeShipping ? ' · frete grátis' : '') : 'Cupom'}
        </span>,
      )}
      {chip(
        'delivery',
        deliveryType !== 'none',
        deliveryType === 'none' ? 'Entrega' : deliveryTypeLabels[deliveryType],
      )}
      {chip('notes', notes !== null, 'Observação')}
      {chip('seller', sellerId !== null, seller ? firstName(seller.name) : 'Vendedor(a)')}
    </div>
  );
}

/**
 * The meaning of `value` depends on `type`: a percentage, or else an amount of money in the unit
 * that `formatMoney` takes.
 */
const discountLabel = ({ type, value }: SaleDiscount) =>
  type === 'percent' ? percentText(value, 2) : formatMoney(value);
