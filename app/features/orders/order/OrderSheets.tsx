import { useIsMutating } from '@tanstack/react-query';
import { isLent, isReturnable, type Order } from '@torvi/contracts';
import { lateSheet, toast } from '@torvi/ui';
import { useUpdateOrder } from '../api/orderActions.ts';
import { orderKindLabel } from '../shared/orderFacts.ts';

/**
 * Sheets of the order page. `pay` and `complete` open the same sheet. With `complete`, the sheet's switch "Concluir o
 * pedido agora" is on at first.
 */
export type OrderSheet =
  'pay' | 'complete' | 'cancel' | 'return' | 'conditional' | 'share' | 'customer' | 'freight';

const RegisterPaymentSheet = lateSheet(
  async () => (await import('./receive/RegisterPaymentSheet.tsx')).RegisterPaymentSheet,
);
const CancelOrderSheet = lateSheet(
  async () => (await import('./cancel/CancelOrderSheet.tsx')).CancelOrderSheet,
);
const ReturnItemsSheet = lateSheet(
  async () => (await import('./returns/ReturnItemsSheet.tsx')).ReturnItemsSheet,
);
const CloseConditionalSheet = lateSheet(
  async () => (await import('./conditional/CloseConditionalSheet.tsx')).CloseConditionalSheet,
);
const ShareSheet = lateSheet(async () => (await import('./ShareSheet.tsx')).ShareSheet);
const LinkCustomerSheet = lateSheet(
  async () => (await import('./customer/LinkCustomerSheet.tsx')).LinkCustomerSheet,
);

const FreightSheet = lateSheet(async () => (await import('./items/FreightSheet.tsx')).FreightSheet);

interface OrderSheetsProps {
  order: Order;
  sheet: OrderSheet | null;
  onChange: (sheet: OrderSheet | null) => void;
}

export function OrderSheets({ order, sheet, onChange }: OrderSheetsProps) {
  const update = useUpdateOrder();
  // A live update may change the order's status before the sheet's own request is answered. The sheet stays until then,
  // because it has to handle the response.
  const isSending = useIsMutating() > 0;
  const control = (...names: OrderSheet[]) => ({
    order,
    open: sheet !== null && names.includes(sheet),
    onOpenChange: (open: boolean) => onChange(open ? (names[0] ?? null) : null),
  });

  return (
    <>
      <RegisterPaymentSheet
        {...control('pay', 'complete')}
        completeByDefault={sheet === 'complete'}
      />
      <CancelOrderSheet {...control('cancel')} />
      {(isReturnable(order) || (isSending && sheet === 'return')) && (
        <ReturnItemsSheet {...control('return')} />
      )}
      {(isLent(order) || (isSending && sheet === 'conditional')) && (
        <CloseConditionalSheet {...control('conditional')} />
      )}
      <FreightSheet {...control('freight')} />
      <ShareSheet {...control('share')} />
      <LinkCustomerSheet
        {...control('customer')}
        loading={update.isPending}
        onPick={(customer) =>
          update.mutate(
            { order, customerId: customer.id },
            {
              onSuccess(linked) {
                const kind = orderKindLabel(linked);
                const linkedText = kind === 'Pedido' ? 'vinculado' : 'vinculada';
                toast.success(`${kind} ${linkedText} a ${customer.name}.`);
                onChange(null);
              },
            },
          )
        }
      />
    </>
  );
}
