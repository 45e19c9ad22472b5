import {
  type DeliveryAddress,
  type DeliveryType,
  isFractionalUnit,
  type OrderCreateRequest,
  type PaymentInput,
  type SaleDiscount,
} from '@torvi/contracts';
import { parseMeasured } from '#core/quantity/quantities.ts';

/** One product, or something typed in at the counter, with everything as it was when it was added. */
export interface CartLine {
  /** A product and its variant have one line, however often they are added. */
  key: string;
  /** Null for what was typed in. */
  productId: string | null;
  variantId: string | null;
  name: string;
  variantName: string | null;
  thumbUrl: string | null;
  unit: string;
  quantity: number;
  /** Before any promotion. */
  listPriceCents: number;
  /** What the line started at, promotions included. */
  defaultPriceCents: number;
  /** What is charged; it differs from the default once somebody has changed it. */
  unitPriceCents: number;
  costCents: number | null;
  categoryId: string | null;
  manageStock: boolean;
  /** Null when nobody counts it. */
  stock: number | null;
  notes: string | null;
}

export interface CartCustomer {
  id: string;
  name: string;
  phone: string | null;
  /** Below zero the customer owes the shop. */
  balanceCents: number;
  /** Nothing in it when she never told. */
  address?: DeliveryAddress;
}

export interface PaymentEntry extends PaymentInput {
  /** The store's name of the method, for the screen. */
  label: string;
}

/** What the server is asked to book. It does so once per id, however often the request arrives. */
export type SaleRequest = OrderCreateRequest & { clientRequestId: string };

/** The sale being rung up, or a new one with nothing in it. */
export interface Sale {
  /** Each has one of its own, so that nothing sold later can be taken for this. */
  id: string;
  customer: CartCustomer | null;
  discount: SaleDiscount | null;
  discountReason: string | null;
  couponCode: string | null;
  couponDiscountCents: number;
  couponFreeShipping: boolean;
  deliveryType: DeliveryType;
  /** Kept under a coupon for free shipping too, for when the coupon is taken off again. */
  deliveryFeeCents: number;
  deliveryAddress: DeliveryAddress | null;
  notes: string | null;
  /** Null means whoever is signed in. */
  sellerId: string | null;
  /** Parts of the total that she has paid already, before the sale is concluded. */
  payments: readonly PaymentEntry[];
  lines: CartLine[];
  /** How much of the next product goes in, as it was typed: only its unit tells what "1.250" is. */
  quickQuantity: string;
  /** Scanned, and of no product: these articles lie on the counter, but not in the sale. */
  unknownCodes: string[];
  /** What the coupon's amount was worked out for. A cart that has changed since asks about it again. */
  couponJudgedFor: string | null;
}

/** A sale that begins. */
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

/** How much of the next product goes into the sale: "1.250" is 1,25 kg or 1250 g. */
export const nextQuantity = ({ quickQuantity }: Sale, unit: string): number =>
  parseMeasured(quickQuantity, unit) || 1;

/** Nobody buys a whole kilo just because nothing was said: how much of it is asked. */
export const isMeasureMissing = ({ quickQuantity }: Sale, unit: string): boolean =>
  quickQuantity === '1' && isFractionalUnit(unit);

/** A sale begins with its first article: whatever was in the cart before is another one. */
export const saleIdOrNew = ({ id, lines }: Sale): string => (lines.length > 0 ? id : newSaleId());

const newSaleId = (): string =>
  // Pages that were not opened over a secure connection have no `randomUUID`.
  crypto.randomUUID?.() ?? `${Date.now()}-${randomLetters(10)}`;

function randomLetters(count: number): string {
  const bytes = crypto.getRandomValues(new Uint8Array(count));
  return Array.from(bytes, (byte) => (byte % 36).toString(36)).join('');
}

/** Where the goods go: to the customer's own address, unless another one was written down. */
export function destinationOf({
  deliveryAddress,
  customer,
}: Pick<Sale, 'deliveryAddress' | 'customer'>): DeliveryAddress | null {
  const isWritten = Boolean(deliveryAddress?.street || deliveryAddress?.zipCode);
  return !isWritten && customer?.address
    ? { ...customer.address, zoneId: deliveryAddress?.zoneId ?? null }
    : deliveryAddress;
}

/** What was to go to the last customer's home goes to that of the next one. */
export function withCustomer(sale: Sale, customer: CartCustomer | null): Partial<Sale> {
  const home = sale.customer?.address;
  const { street, number } = sale.deliveryAddress ?? {};
  const goesHome = home?.street && home.street === street && home.number === number;
  return { customer, ...(goesHome && { deliveryAddress: null }) };
}

/** The cart keeps its fee under a coupon for free shipping; the customer does not pay it. */
export function chargedDeliveryFeeCents({
  couponFreeShipping,
  deliveryFeeCents,
}: Pick<Sale, 'couponFreeShipping' | 'deliveryFeeCents'>): number {
  return couponFreeShipping ? 0 : deliveryFeeCents;
}
