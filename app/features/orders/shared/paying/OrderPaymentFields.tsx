import type { Order } from '@torvi/contracts';
import { Notice, SwitchRow } from '@torvi/ui';
import type { ReactNode } from 'react';
import { OrderPixCode } from '../pix/OrderPixCode.tsx';
import { PaymentMethodFields } from './PaymentMethodFields.tsx';
import { PaymentMethodPicker } from './PaymentMethodPicker.tsx';
import type { PaymentChoice } from './usePaymentChoice.ts';

interface OrderPaymentFieldsProps {
  title: string;
  order: Order;
  choice: PaymentChoice;
  /** Further fields, shown between the payment methods and the fields of the chosen method. */
  children?: ReactNode;
}

/** Asks how the customer pays for an order. If she has credit, it can be used first. */
export function OrderPaymentFields({ title, order, choice, children }: OrderPaymentFieldsProps) {
  const { method, amountCents, restCents, creditPaysAll, credit, picker, fields } = choice;
  return (
    <>
      <section className="grid grid-cols-1 gap-2">
        <h3 className="font-semibold">{title}</h3>
        {credit && <SwitchRow {...credit} />}
        {!creditPaysAll && <PaymentMethodPicker {...picker} />}
      </section>
      {children}
      <PaymentMethodFields {...fields} />
      {/* A colleague may have taken the payment meanwhile. The customer must not pay again. */}
      {method?.type === 'pix' && amountCents <= restCents && (
        <OrderPixCode orderId={order.id} amountCents={amountCents} />
      )}
      {method?.type === 'store_credit' && (
        <Notice>
          O valor vai para a conta de <b className="font-semibold">{order.customerName}</b> no
          fiado. Ela paga depois e você dá baixa em Clientes.
        </Notice>
      )}
    </>
  );
}
