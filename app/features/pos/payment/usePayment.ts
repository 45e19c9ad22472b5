import { accountRefusal, creditMethod, formatMoney, type PaymentMethod } from '@torvi/contracts';
import { toast, useIsDesktop, vibrate } from '@torvi/ui';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCustomer } from '#features/customers/api/customers.ts';
import { enabledPaymentMethods } from '#features/orders/shared/orderFacts.ts';
import type { PaymentEntry } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { useCartTotals } from '../cart/useCartTotals.ts';
import { useCheckout } from '../checkout/useCheckout.ts';
import { stockShortfallText } from '../feedback/stockShortfall.ts';
import { saleDiscountRefusal } from '../saleSheets/saleDiscount.ts';
import { useRevalidateCoupon } from '../saleSheets/useRevalidateCoupon.ts';
import { useBalance } from '../shared/useBalance.ts';
import { useMaxDiscountPercent } from '../shared/useMaxDiscountPercent.ts';
import { dayFromToday, dueInstant } from './conditionalDue.ts';
import { mainActionOf } from './mainAction.ts';
import {
  addPayment,
  amountsOf,
  customerAfterPayments,
  emptyDraft,
  entryOf,
  isByCredit,
  type PaymentDraft,
  withoutPayment,
} from './paymentDraft.ts';
import type { PaymentMode } from './paymentMode.ts';
import { useRefreshCartLines } from './useRefreshCartLines.ts';

export type Payment = ReturnType<typeof usePayment>;

export function usePayment(mode: PaymentMode) {
  const { sales, payment: settings } = useMe().company.settings;
  const mayOwe = usePermission('customers.fiado');
  const isCartEmpty = useCartStore((cart) => cart.lines.length === 0);
  const customer = useCartStore((cart) => cart.customer);
  const totals = useCartTotals(sales.surchargeEnabled ? sales.surchargePercent : 0);
  const { totalCents } = totals;
  const discountRefusal = useSaleDiscountRefusal();
  const lines = useCartStore((cart) => cart.lines);
  const takesStock = mode !== 'pedido';
  const shortfall = takesStock && !sales.allowNegativeStock ? stockShortfallText(lines) : undefined;
  const isTotalOpen = useRevalidateCoupon();
  const { submit, submitting } = useCheckout();
  useRefreshCartLines(submitting);
  // The customer's balance in the cart was saved when the customer was chosen, so the current balance is loaded.
  const { data: customerNow = customer } = useCustomer(customer?.id);
  const balanceCents = useBalance(customerNow);

  const [form, setForm] = useState(emptyDraft);
  // Payments stay with the sale if the cashier goes back to add items. A payment from store credit is dropped if the
  // current customer doesn't have that much credit.
  const payments = useCartStore((cart) => cart.payments).filter(
    (payment) => !isByCredit(payment) || payment.amountCents <= balanceCents,
  );
  const draft = { ...form, payments };
  function setDraft(next: PaymentDraft) {
    setForm(next);
    useCartStore.setState({ payments: next.payments });
  }
  const isDesktop = useIsDesktop();
  const receivedField = useRef<HTMLInputElement>(null);
  const [dueDay, setDueDay] = useState(() => dayFromToday(2));
  const [isPickerOpen, setPickerOpen] = useState(false);
  const pickerClosedAt = useRef(0);
  const wasCustomerAsked = useRef(false);
  const [isDepositAsked, setDepositAsked] = useState(false);

  const creditCents = customer ? customerAfterPayments({ balanceCents }, draft).balanceCents : 0;
  // *Fiado* is offered only when the customer has no credit left: nobody should owe the store while the store owes
  // them.
  const methods = enabledPaymentMethods(settings.methods).filter(
    ({ type }) => type !== 'store_credit' || (mayOwe && creditCents <= 0),
  );
  if (creditCents > 0) methods.push(creditMethod);
  const method = methods.find(({ id }) => id === draft.methodId);
  // Cash received for an order counts as a deposit. The rest is paid later.
  const isDeposit = mode === 'pedido' && method?.type === 'cash' && draft.receivedCents > 0;
  const mostCents = method === creditMethod ? creditCents : undefined;
  const amounts = amountsOf(draft, method, totalCents, isDeposit ? draft.receivedCents : mostCents);
  const { paidCents, remainingCents, amountCents, shortCents } = amounts;

  const overpaid =
    paidCents > totalCents
      ? `Os pagamentos passam do total em ${formatMoney(paidCents - totalCents)}.`
      : undefined;

  const hasCustomer = customer !== null;
  const hasCreditPayment = draft.payments.some((payment) => payment.method === 'store_credit');
  const isDebtorMissing = method?.type === 'store_credit' && !hasCustomer;

  /** Returns why the customer may not owe these payments, by the same rule as the server. Undefined: she may. */
  function refusalOf(payments: readonly PaymentEntry[]) {
    // While the sale is being recorded, the balance may already include it.
    if (!customerNow || submitting) return undefined;
    const { methods } = settings;
    const buyer = { ...customerNow, balanceCents };
    return accountRefusal({ customer: buyer, payments, maySellOnFiado: mayOwe, methods });
  }
  // The customer or her balance may have changed since these payments were added.
  const addedRefusal = refusalOf(payments);
  const filledIn = entryOf(draft, method, amountCents);
  const methodRefusal =
    filledIn?.method === 'store_credit' ? refusalOf([...payments, filledIn]) : undefined;
  /** Payment that is filled in on the screen, but not added yet. Undefined if the customer may not owe it. */
  const entry = methodRefusal ? undefined : filledIn;

  const action = mainActionOf({
    mode,
    amounts,
    method,
    isMethodRefused: methodRefusal !== undefined,
    hasCustomer,
    hasCreditPayment,
  });

  /** Whether the amount can be added as a separate payment: a part of the sale, or a deposit for an order. */
  const canAdd = method !== undefined && (amountCents < remainingCents || mode === 'pedido');
  const isAddable = canAdd && entry !== undefined && !isDebtorMissing && shortCents === 0;

  const change = (changes: Partial<PaymentDraft>) => setDraft({ ...draft, ...changes });

  function pick({ id }: PaymentMethod) {
    vibrate(6);
    change({ methodId: id, installments: 1 });
  }

  function add() {
    if (!entry || !isAddable) return;
    vibrate(10);
    setDraft(addPayment(draft, entry));
  }

  /**
   * Closes the customer list and moves the focus to the cash field, if there is one. Otherwise, the next digits would
   * choose another payment method.
   */
  function closePicker() {
    flushSync(() => setPickerOpen(false));
    pickerClosedAt.current = performance.now();
    if (isDesktop) receivedField.current?.focus();
  }

  function conclude() {
    if (discountRefusal) return toast.error(discountRefusal);
    if (mode === 'condicional') return lend();
    // Asked only once, because new customers can't be registered offline. The server refuses the sale if it has to.
    if (mode === 'venda' && sales.requireCustomer && !hasCustomer && !wasCustomerAsked.current) {
      wasCustomerAsked.current = true;
      // Shown only briefly, because the toast covers the customer list.
      toast('Escolha a cliente para concluir a venda.', { duration: 2_000 });
      return setPickerOpen(true);
    }
    if (hasCreditPayment && !hasCustomer) return setPickerOpen(true);
    if (overpaid) return toast.error(overpaid);
    if (addedRefusal) return toast.error(addedRefusal);
    if (mode === 'pedido') return entry ? setDepositAsked(true) : saveOrder(draft);
    if (remainingCents === 0) return submit(draft.payments, { complete: true, totalCents });

    if (!entry) return toast.error(methodRefusal ?? 'Escolha a forma de pagamento');
    if (isDebtorMissing) return setPickerOpen(true);
    if (amountCents < remainingCents) {
      if (method === creditMethod) return add();
      return toast.error(`Falta receber ${formatMoney(remainingCents - amountCents)}.`);
    }
    submit([...draft.payments, entry], { complete: true, totalCents });
  }

  function saveOrder({ payments }: PaymentDraft) {
    submit(payments, { complete: false, totalCents });
  }

  /**
   * Saves the order after the user has said whether the payment was received. Clears the payment form in both cases, so
   * that the question doesn't return if the order has to be saved again.
   */
  function answerDeposit(isPaid: boolean) {
    setDepositAsked(false);
    const answered =
      isPaid && entry ? addPayment(draft, entry) : { ...emptyDraft, payments: draft.payments };
    setDraft(answered);
    if (isPaid && isDebtorMissing) setPickerOpen(true);
    else saveOrder(answered);
  }

  function lend() {
    if (!hasCustomer) return setPickerOpen(true);
    if (paidCents > 0) {
      const paid = formatMoney(paidCents);
      return toast.error(`Esta venda já tem ${paid} pagos. Conclua como venda ou pedido.`);
    }
    const conditionalDueAt = dueInstant(dueDay);
    // If the screen has stayed open overnight, the chosen date may be in the past.
    const isOver = dueDay < dayFromToday(0);
    if (!conditionalDueAt || isOver)
      return toast.error('Escolha até quando as peças podem voltar.');
    submit([], { complete: false, totalCents, conditionalDueAt });
  }

  return {
    mode,
    /**
     * Whether to leave this screen because the cart is empty, for example after another tab has sold it. False during
     * this tab's own checkout, which opens the confirmation page.
     */
    isOver: isCartEmpty && !submitting,
    customer: customer && customerAfterPayments({ ...customer, balanceCents }, draft),
    methods,
    method,
    draft,
    totals,
    amounts,
    discountRefusal,
    shortfall,
    overpaid,
    addedRefusal,
    /** Why the chosen method can't be used: the customer may not buy on fiado, or not for this amount. */
    methodRefusal,
    action,
    isSubmitting: submitting,
    /** Whether the sale is being recorded, or a coupon check may still change the total. */
    isBusy: submitting || isTotalOpen,
    canAdd,
    isAddable,
    isDebtorMissing,
    /** Field for the cash received. `current` is null unless cash is chosen. */
    receivedField,
    dueDay,
    setDueDay,
    isPickerOpen,
    setPickerOpen,
    closePicker,
    pickerClosedAt,
    /** Props of `DepositQuestion`. */
    deposit: {
      open: isDepositAsked,
      onOpenChange: setDepositAsked,
      entry,
      onAnswer: answerDeposit,
    },
    change,
    restore: setDraft,
    pick,
    add,
    remove: (payment: PaymentEntry) => setDraft(withoutPayment(draft, payment)),
    conclude,
  };
}

/**
 * Returns why the sale can't be charged with its discount. Undefined: the discount is allowed, or there is none. A
 * discount can become too high when lines are removed.
 */
function useSaleDiscountRefusal(): string | undefined {
  const discount = useCartStore((cart) => cart.discount);
  const { subtotalCents } = useCartTotals();
  const limit = useMaxDiscountPercent();
  const mayDiscount = usePermission(['sales.discount', 'sales.change_price'], 'any');
  if (!discount) return undefined;
  // Another user may have given the discount on this device earlier.
  if (!mayDiscount) return 'Você não pode dar desconto. Remova o desconto ou chame quem pode.';
  return saleDiscountRefusal(discount, subtotalCents, limit);
}
