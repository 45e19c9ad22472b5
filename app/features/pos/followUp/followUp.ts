import {
  computeSaleTotals,
  formatMoney,
  formatOrderNumber,
  isLent,
  type Order,
  type OrderItem,
  type PaymentMethodType,
  paymentMethodLabels,
  returnRefundCents,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { paths } from '#core/navigation/paths.ts';
import { amountDue, remainingQty, soldCentsOf } from '#features/orders/shared/orderFacts.ts';
import { withoutSold } from '../cart/lines.ts';
import { type CartLine, chargedDeliveryFee, emptySale, type Sale } from '../cart/sale.ts';
import { removedLineLabel } from '../feedback/removeLineWithUndo.ts';

/** What is left to do in an order that was booked before, and differs from what was sold. */
export interface FollowUp {
  companyId: string;
  orderId: string;
  number: number;
  /** Money that has come since: it is in the drawer, and in no book. */
  unnotedCents: number;
  /** What the order has as paid once that is noted. */
  paidCents: number;
  /** Pieces that the customer doesn't take, with what the order has as returned once they are back. */
  surplus: { itemId: string; returnedQty: number; label: string }[];
  /** It was saved to prepare, or lent, and the customer has bought its goods since. */
  toComplete?: boolean;
}

/** A cart beside the order that was booked of it when it had other contents. */
export interface Difference {
  followUp: FollowUp;
  /** What is still to be sold: a sale without lines when that is nothing. */
  rest: Sale;
  /** How the order was paid, where that is none of the ways that were chosen now. */
  ways?: string | undefined;
  /** What its goods were sold for beyond what they cost in the cart. Below zero it was less. */
  moreCents?: number;
}

interface Payment {
  amountCents: number;
}

interface BookedPayment extends Payment {
  method: PaymentMethodType;
  label?: string | null;
}

/** What was sent of a sale that was booked before. */
interface Sent {
  payments?: readonly (Payment & { method: PaymentMethodType })[] | undefined;
  /** False for an order to prepare, and for a conditional. */
  complete?: boolean | undefined;
}

type Booked = Parameters<typeof amountDue>[0] & { payments: readonly Payment[] };

/** An order that comes again keeps the payments that it was booked with: this much has come since, and is due. */
export function unnotedCents(payments: readonly Payment[] = [], booked: Booked): number {
  const amountOf = ({ amountCents }: Payment) => amountCents;
  const sinceCents = sumOf(payments, amountOf) - sumOf(booked.payments, amountOf);
  return Math.max(0, Math.min(sinceCents, amountDue(booked)));
}

export function followUpOf(companyId: string, order: Order, sent: Sent): FollowUp {
  const cents = unnotedCents(sent.payments, order);
  const { id: orderId, number } = order;
  const paidCents = order.paidCents + cents;
  const toComplete = sent.complete === true && isToComplete(order);
  return { companyId, orderId, number, unnotedCents: cents, paidCents, surplus: [], toComplete };
}

const isToComplete = ({ status }: Order) => status !== 'completed' && status !== 'canceled';

export function differenceOf(companyId: string, sale: Sale, order: Order, sent: Sent): Difference {
  // A canceled order has sold nothing of it.
  if (order.status === 'canceled') {
    return {
      followUp: followUpOf(companyId, order, sent),
      rest: { ...sale, id: null, payments: [] },
    };
  }
  const left = [...sale.lines];
  const sold: CartLine[] = [];
  const take = (isIt: (line: CartLine) => boolean) => {
    const at = left.findIndex(isIt);
    return at < 0 ? undefined : left.splice(at, 1)[0];
  };
  // Two products may have one name: the price tells them apart, unless it was changed.
  const alike = order.items.map((item) =>
    take((line) => isOf(line, item) && line.unitPriceCents === item.unitPriceCents),
  );
  const unsold: OrderItem[] = [];
  const surplus = order.items.flatMap((item, index) => {
    const line = alike[index] ?? take((each) => isOf(each, item));
    if (line) sold.push({ ...line, quantity: item.quantity });
    const quantity = roundQty(remainingQty(item) - (line?.quantity ?? 0));
    if (quantity <= 0) return [];
    unsold.push({ ...item, quantity });
    const returnedQty = roundQty(item.returnedQty + quantity);
    return [{ itemId: item.id, returnedQty, label: removedLineLabel({ ...item, quantity }) }];
  });
  const rest = restOf(sale, sold, order);
  const bookedCents = soldCentsOf(order) - order.surchargeCents - returnRefundCents(order, unsold);
  const moreCents = bookedCents - (goodsCentsOf(sale) - goodsCentsOf(rest));
  return {
    followUp: { ...followUpOf(companyId, order, sent), surplus },
    rest,
    ways: sent.payments && waysBeside(order.payments, sent.payments),
    moreCents: Math.abs(moreCents) > roundingCents ? moreCents : 0,
  };
}

/** Discounts in percent are rounded for each part of a sale. */
const roundingCents = 5;

/** With discounts and freight, without the service charge. */
const goodsCentsOf = (sale: Sale) =>
  sale.lines.length > 0
    ? computeSaleTotals({ ...sale, deliveryFeeCents: chargedDeliveryFee(sale) }).totalCents
    : 0;

function waysBeside(booked: readonly BookedPayment[], now: readonly BookedPayment[]) {
  const isOther = booked.some(({ method }) => now.every((payment) => payment.method !== method));
  return isOther ? waysOf(booked) : undefined;
}

/** "Dinheiro e Pix". */
export const waysOf = (payments: readonly BookedPayment[]) =>
  payments.map(({ method, label }) => label ?? paymentMethodLabels[method]).join(' e ');

/** An order tells its goods by their names. */
const isOf = (line: CartLine, item: OrderItem) =>
  line.name === item.name && line.variantName === item.variantName;

/**
 * The same people are still at the counter, and what was agreed holds on: a percentage for these goods too, but an
 * amount or the freight only as far as the order doesn't have it. A coupon that took more off the whole cart than off
 * the order is judged anew for the rest.
 */
function restOf(sale: Sale, sold: readonly CartLine[], order: Order): Sale {
  const { customer, sellerId, discount, discountReason, deliveryType, deliveryAddress } = sale;
  const amountLeft = discount?.type === 'fixed' ? discount.value - order.discountCents : 0;
  const hasDiscount = discount?.type === 'percent' || amountLeft > 0;
  const couponCents = sale.couponDiscountCents - order.couponDiscountCents;
  return {
    ...emptySale,
    lines: withoutSold(sale, sold).lines,
    ...{ customer, sellerId, deliveryType, deliveryAddress },
    deliveryFeeCents: Math.max(chargedDeliveryFee(sale) - order.deliveryFeeCents, 0),
    ...(discount &&
      hasDiscount && {
        discount: discount.type === 'fixed' ? { ...discount, value: amountLeft } : discount,
        discountReason,
      }),
    ...(couponCents > 0 && { couponCode: sale.couponCode, couponDiscountCents: couponCents }),
  };
}

export const isNeeded = ({ unnotedCents, surplus, toComplete = false }: FollowUp) =>
  unnotedCents > 0 || surplus.length > 0 || toComplete;

/** Without what somebody has done since, here or elsewhere. */
export function leftOf(followUp: FollowUp, order: Order): FollowUp {
  if (order.status === 'canceled')
    return { ...followUp, unnotedCents: 0, surplus: [], toComplete: false };
  const { unnotedCents, paidCents, surplus, toComplete = false } = followUp;
  return {
    ...followUp,
    unnotedCents: Math.max(0, Math.min(unnotedCents, paidCents - order.paidCents)),
    surplus: surplus.filter(({ itemId, returnedQty }) =>
      order.items.some((item) => item.id === itemId && item.returnedQty < returnedQty),
    ),
    toComplete: toComplete && isToComplete(order),
  };
}

const listOf = (surplus: FollowUp['surplus']) => surplus.map(({ label }) => label).join(', ');

/** "Falta anotar R$ 20,00 e devolver 1x Boné (não cobrado)". */
export function followUpTitle({ unnotedCents, surplus, toComplete }: FollowUp): string {
  const tasks = [
    unnotedCents > 0 && `anotar ${formatMoney(unnotedCents)}`,
    toComplete && 'concluir',
    surplus.length > 0 && `devolver ${listOf(surplus)} (não cobrado)`,
  ];
  return `Falta ${tasks.filter(Boolean).join(' e ')}`;
}

/** Opens the order with the sheet in which it is done. */
export const followUpPath = (followUp: FollowUp, order: Order | undefined) =>
  `${paths.order(followUp.orderId)}?acao=${actionOf(followUp, order)}`;

function actionOf({ unnotedCents, toComplete }: FollowUp, order: Order | undefined) {
  if (order && isLent(order)) return 'fechar';
  if (toComplete) return 'receber';
  return unnotedCents > 0 ? 'pagar' : 'devolver';
}

/** What comes of it when the cart is that of the order, or of a sale that still waits here and takes its contents. */
export function effectOfSame(difference: Difference | undefined): string {
  if (!difference) return 'Se é a mesma, ela fica como está agora no carrinho.';
  const { rest, followUp, ways, moreCents = 0 } = difference;
  const { number, surplus, toComplete } = followUp;
  const effects = [
    rest.lines.length > 0 &&
      `fica no carrinho o que falta registrar: ${rest.lines.map(removedLineLabel).join(', ')}`,
    toComplete && `falta concluir a ${formatOrderNumber(number)}`,
    surplus.length > 0 &&
      `falta devolver na venda ${formatOrderNumber(number)}: ${listOf(surplus)}`,
  ].filter(Boolean);
  const same = `Se é a mesma, ${effects.join('. E ') || 'ela fica como foi registrada'}.`;
  const doubts = [
    ways && `em ${ways}`,
    moreCents !== 0 &&
      `com ${formatMoney(Math.abs(moreCents))} a ${moreCents > 0 ? 'mais' : 'menos'} do que agora`,
  ].filter(Boolean);
  if (doubts.length === 0) return same;
  return `${same} Ela foi registrada ${doubts.join(' e ')}: se não está certo, cancele antes a ${formatOrderNumber(number)} e registre tudo como outra venda.`;
}
