/*
 * Shows the customer of the sale as one wide button, or an invitation to add one. The customer
 * comes from the cart store, while opening the picker is left to the parent. A second line under
 * the name shows what the customer owes, or else a way to recognise them.
 */
import { formatMoney, formatPhone } from '@torvi/contracts';
import { Avatar, Kbd } from '@torvi/ui';
import CaretRight from '~icons/ph/caret-right-bold';
import UserPlus from '~icons/ph/user-plus';
import type { CartCustomer } from '../../cart/sale.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import { useBalance } from '../../shared/useBalance.ts';

interface CartCustomerRowProps {
  onOpen: () => void;
  /** Keyboard shortcut to display, such as "F4". */
  shortcut?: string | undefined;
}

/**
 * Without a shortcut to display, the row ends in an arrow instead.
 */
export function CartCustomerRow({ onOpen, shortcut }: CartCustomerRowProps) {
  const customer = useCartStore((cart) => cart.customer);
  return (
    <button
      type="button"
      onClick={onOpen}
      className="flex w-full items-center gap-2 px-5 py-2.5 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2"
    >
      {customer ? (
        <>
          <Avatar name={customer.name} size={36} />
          <span className="min-w-0 grow">
            <span className="cut block font-medium">{customer.name}</span>
            <CustomerDetail customer={customer} />
          </span>
        </>
      ) : (
        <>
          <span className="grid size-9 shrink-0 place-items-center rounded-full bg-surface-2 text-ink-2">
            <UserPlus aria-hidden="true" className="size-5" />
          </span>
          <span className="min-w-0 grow">
            <span className="block font-medium">Adicionar cliente</span>
            <span className="block text-caption text-ink-3">
              Opcional. Usado no recibo e no fiado.
            </span>
          </span>
        </>
      )}
      {shortcut ? (
        <Kbd>{shortcut}</Kbd>
      ) : (
        <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3" />
      )}
    </button>
  );
}

/**
 * Mounted only when there is a customer, so `useBalance` gets one without a conditional hook in
 * the row.
 */
function CustomerDetail({ customer }: { customer: CartCustomer }) {
  const { phone } = customer;
  const balanceCents = useBalance(customer);
  // A negative balance is a debt and takes precedence over the phone number. A balance of -1250 is
  // shown as a debt of 1250 cents, without the minus sign.
  if (balanceCents < 0) {
    return (
      <span className="block text-caption text-danger">Deve {formatMoney(-balanceCents)}</span>
    );
  }
  // Reached with a balance of zero or more. A missing or empty phone number gives the general
  // label.
  return (
    <span className="block text-caption text-ink-3">
      {phone ? formatPhone(phone) : 'Cliente da venda'}
    </span>
  );
}
