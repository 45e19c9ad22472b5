/*
 * Opens at most one sheet of the sale at a time, since the parent holds a single sheet name. The
 * menu of further options either goes to payment in a special mode, empties the cart after a
 * confirmation, or hands over to another sheet.
 */
import { formatMoney, joined, sumOf } from '@torvi/contracts';
import { useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { CustomerPicker } from '../customerPicker/CustomerPicker.tsx';
import { CouponSheet } from '../saleSheets/CouponSheet.tsx';
import { DeliverySheet } from '../saleSheets/DeliverySheet.tsx';
import { type MoreOptionsAction, MoreOptionsSheet } from '../saleSheets/MoreOptionsSheet.tsx';
import { SaleDiscountSheet } from '../saleSheets/SaleDiscountSheet.tsx';
import { SaleNoteSheet } from '../saleSheets/SaleNoteSheet.tsx';
import { SellerSheet } from '../saleSheets/SellerSheet.tsx';
import type { SaleSheetName } from './useSellSheet.ts';

interface SellSheetsProps {
  sheet: SaleSheetName | null;
  setSheet: (sheet: SaleSheetName | null) => void;
  subtotalCents: number;
  /**
   * Called after the cart has been emptied, and not when the user declines. The parent uses it to
   * leave the open cart.
   */
  onCleared: () => void;
}

/** Holds the sheets for the details of the whole sale, such as customer, discount and delivery. */
export function SellSheets({ sheet, setSheet, subtotalCents, onCleared }: SellSheetsProps) {
  const customer = useCartStore((cart) => cart.customer);
  const setCustomer = useCartStore((cart) => cart.setCustomer);
  const clear = useCartStore((cart) => cart.clear);
  const confirm = useConfirm();
  const navigate = useNavigate();

  // Derives the props of a sheet from its name. With `sheet` set to 'coupon', only the coupon
  // sheet is open; closing it sets null.
  const control = (name: SaleSheetName) => ({
    open: sheet === name,
    onOpenChange: (open: boolean) => setSheet(open ? name : null),
  });

  async function act(action: MoreOptionsAction) {
    switch (action) {
      case 'save-order':
        return navigate(withQuery(paths.payment, { modo: 'pedido' }));
      case 'conditional':
        return navigate(withQuery(paths.payment, { modo: 'condicional' }));
      case 'clear': {
        // Read when the action is chosen, so the amount in the question is current. Payments of
        // 1000 and 2550 cents are named as one amount of 3550 cents.
        const { payments } = useCartStore.getState();
        const paid = formatMoney(sumOf(payments, ({ amountCents }) => amountCents));
        const isConfirmed = await confirm({
          title: 'Esvaziar carrinho?',
          description: joined(' ', [
            'Todos os itens desta venda serão removidos.',
            payments.length > 0 && `Os ${paid} já pagos também: devolva-os ou anote-os.`,
          ]),
          confirmLabel: 'Esvaziar',
          tone: 'danger',
        });
        if (!isConfirmed) return;
        // The payments go with the cart, which is why the question names them beforehand.
        clear();
        return onCleared();
      }
      default:
        // The remaining actions are sheet names themselves. Setting one replaces 'more', so the
        // menu closes as the chosen sheet opens.
        return setSheet(action);
    }
  }

  return (
    <>
      <CustomerPicker {...control('customer')} selected={customer} onSelect={setCustomer} />
      <MoreOptionsSheet {...control('more')} onAction={(action) => void act(action)} />
      <SaleDiscountSheet {...control('discount')} subtotalCents={subtotalCents} />
      <CouponSheet {...control('coupon')} />
      <DeliverySheet {...control('delivery')} />
      <SaleNoteSheet {...control('notes')} />
      <SellerSheet {...control('seller')} />
    </>
  );
}
