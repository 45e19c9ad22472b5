import {
  type Customer,
  type DeliveryAddress,
  type DeliveryType,
  isFractionalUnit,
  type OrderCreateRequest,
  type PaymentInput,
  type SaleDiscount,
} from '@torvi/contracts';
import { parseMeasured } from '#core/quantity/quantities.ts';

/** A product or a manually entered item in the cart. Name, prices and stock are copies, refreshed before payment. */
export interface CartLine {
  /** Identifies the product and its variant. Adding them again increases the quantity of this line. */
  key: string;
  /** Null: the item was entered by hand. */
  productId: string | null;
  variantId: string | null;
  name: string;
  variantName: string | null;
  thumbUrl: string | null;
  unit: string;
  quantity: number;
  /** Regular price per unit, before any promotion. */
  listPriceCents: number;
  /** Price per unit, reduced if there is a promotion. Changes by hand aren't included. */
  defaultPriceCents: number;
  /** Price per unit that is charged. Differs from `defaultPriceCents` if it was changed by hand. */
  unitPriceCents: number;
  categoryId: string | null;
  manageStock: boolean;
  /** Null: the product has no stock control. */
  stock: number | null;
  notes: string | null;
}

/**
 * Customer of a sale, with her data from the moment when she was chosen. Absent credit settings: an earlier version of
 * the app saved the cart, so only the server knows whether she may buy on fiado.
 */
export interface CartCustomer extends Partial<Pick<Customer, 'allowCredit' | 'creditLimitCents'>> {
  id: string;
  name: string;
  phone: string | null;
  /** Balance of the customer account. Negative: the customer owes the store. */
  balanceCents: number;
  /** Customer's own address. Its fields are null if the customer hasn't given one. */
  address?: DeliveryAddress;
}

export interface PaymentEntry extends PaymentInput {
  /** Name that the store gave the payment method, for display. */
  label: string;
}

/** Request to book a sale. The server books each `clientRequestId` only once, so sending it again is safe. */
export type SaleRequest = OrderCreateRequest & { clientRequestId: string };

/** Lines and details of the sale in progress. Without lines, the cart is empty. */
export interface Sale {
  /** Unique id, sent to the server as `clientRequestId` so that the sale is booked only once. */
  id: string;
  customer: CartCustomer | null;
  discount: SaleDiscount | null;
  discountReason: string | null;
  couponCode: string | null;
  couponDiscountCents: number;
  couponFreeShipping: boolean;
  deliveryType: DeliveryType;
  /** Delivery fee before any free-shipping coupon. It applies again if that coupon is removed. */
  deliveryFeeCents: number;
  deliveryAddress: DeliveryAddress | null;
  notes: string | null;
  /** Null: the signed-in user. */
  sellerId: string | null;
  /** Partial payments already received for this unfinished sale. */
  payments: readonly PaymentEntry[];
  lines: CartLine[];
  /** Quantity for the next product, as typed. The product's unit decides whether "1.250" means 1.25 or 1250. */
  quickQuantity: string;
  /** Scanned codes without a matching product. The items still have to be added to the sale in another way. */
  unknownCodes: string[];
  /**
   * Coupon request, as JSON, for which the discount was calculated. If the cart no longer matches, the coupon is
   * checked again.
   */
  couponJudgedFor: string | null;
}

export const newSale = (): Sale => ({
  id: newSaleId(),
  customer: null,
  discount: null,
  discountReason: null,
  couponCode: null,
  couponDiscountCents: 0,
  couponFreeShipping: false,
  deliveryType: 'none',
  deliveryFeeCents: 0,
  deliveryAddress: null,
  notes: null,
  sellerId: null,
  payments: [],
  lines: [],
  quickQuantity: '1',
  unknownCodes: [],
  couponJudgedFor: null,
});

/** Returns the quantity for the next product. "1.250" is 1.25 for products sold by kg, but 1250 for those sold by g. */
export const nextQuantity = ({ quickQuantity }: Sale, unit: string): number =>
  parseMeasured(quickQuantity, unit) || 1;

/** Tells whether the user still has to enter a quantity: products sold by weight or measure have no default of 1. */
export const isMeasureMissing = ({ quickQuantity }: Sale, unit: string): boolean =>
  quickQuantity === '1' && isFractionalUnit(unit);

/** Returns the id of the sale in progress. An empty cart gets a new id, since adding an item starts a new sale. */
export const saleIdOrNew = ({ id, lines }: Sale): string => (lines.length > 0 ? id : newSaleId());

const newSaleId = (): string =>
  // Browsers offer `randomUUID` only on pages opened over HTTPS.
  crypto.randomUUID?.() ?? `${Date.now()}-${randomLetters(10)}`;

function randomLetters(count: number): string {
  const bytes = crypto.getRandomValues(new Uint8Array(count));
  return Array.from(bytes, (byte) => (byte % 36).toString(36)).join('');
}

/** Returns the delivery address entered for this sale, otherwise the customer's own. Null: neither is known. */
export function destinationOf({
  deliveryAddress,
  customer,
}: Pick<Sale, 'deliveryAddress' | 'customer'>): DeliveryAddress | null {
  const isWritten = Boolean(deliveryAddress?.street || deliveryAddress?.zipCode);
  return !isWritten && customer?.address
    ? { ...customer.address, zoneId: deliveryAddress?.zoneId ?? null }
    : deliveryAddress;
}

/**
 * Changes the customer. If the delivery address was the previous customer's home, it is cleared, so that the new
 * customer's address is used.
 */
export function withCustomer(sale: Sale, customer: CartCustomer | null): Partial<Sale> {
  const home = sale.customer?.address;
  const { street, number } = sale.deliveryAddress ?? {};
  const goesHome = home?.street && home.street === street && home.number === number;
  return { customer, ...(goesHome && { deliveryAddress: null }) };
}

/** Returns the delivery fee that the customer pays: 0 with a free-shipping coupon. */
export function chargedDeliveryFeeCents({
  couponFreeShipping,
  deliveryFeeCents,
}: Pick<Sale, 'couponFreeShipping' | 'deliveryFeeCents'>): number {
  return couponFreeShipping ? 0 : deliveryFeeCents;
}
