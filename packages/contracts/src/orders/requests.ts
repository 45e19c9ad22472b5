import * as v from 'valibot';
import { roundQty } from '../format/quantities.ts';
import {
  centsField,
  choice,
  flag,
  idField,
  integerFrom,
  maxCents,
  maxCodeLength,
  maxLabelLength,
  maxNotesLength,
  maxQuantity,
  maxReasonLength,
  maxRemarkLength,
  numberFrom,
  optionalIdField,
  optionalText,
  withDefault,
} from '../schema/pieces.ts';
import { deliveryAddressSchema, deliveryTypes } from './delivery.ts';
import { paymentMethodTypes } from './payments.ts';
import { orderStatuses } from './status.ts';

const optionalCents = v.nullish(centsField, null);

/** Brought to one form, since moments are compared as texts. */
const momentField = v.pipe(
  v.string(),
  v.isoTimestamp('Data inválida'),
  v.check((value) => !Number.isNaN(Date.parse(value)), 'Data inválida'),
  v.transform((value) => new Date(value).toISOString()),
);
const optionalMoment = v.nullish(momentField, null);

/** Rounded first: what rounds to nothing is no quantity. */
const soldQuantity = v.pipe(
  v.number(),
  v.transform(roundQty),
  v.gtValue(0, 'Informe a quantidade'),
  v.maxValue(maxQuantity),
);

// A new order ----------------------------------------------------------------------------------------

const saleDiscountSchema = v.object({
  type: choice(['percent', 'fixed']),
  /** A percentage, or an amount in cents. */
  value: numberFrom(0, maxCents),
});

/** Of goods that were typed in. */
export const maxTypedItemLength = 160;

export const orderItemSchema = v.object({
  /** None for goods that were typed in. */
  productId: optionalIdField,
  variantId: optionalIdField,
  /** Of goods that were typed in. */
  name: optionalText(maxTypedItemLength),
  quantity: soldQuantity,
  /** Without one, the product costs what the catalogue says. */
  unitPriceCents: optionalCents,
  notes: optionalText(maxRemarkLength),
});
export type OrderItemInput = v.InferInput<typeof orderItemSchema>;

export const paymentSchema = v.pipe(
  v.object({
    method: choice(paymentMethodTypes),
    /** The store's own method. */
    methodId: optionalText(40),
    amountCents: centsField,
    /** The cash handed over. */
    receivedCents: optionalCents,
    installments: withDefault(integerFrom(1, 24), 1),
    reference: optionalText(120),
  }),
  v.forward(
    v.partialCheck(
      [['amountCents'], ['receivedCents']],
      ({ amountCents, receivedCents }) => receivedCents === null || receivedCents >= amountCents,
      'Valor recebido menor que o pagamento.',
    ),
    ['receivedCents'],
  ),
);
export type PaymentInput = v.InferInput<typeof paymentSchema>;

const payments = v.optional(v.pipe(v.array(paymentSchema), v.maxLength(10)), []);

/** Made on the device, so that a sale sent twice is booked once. */
const clientRequestId = v.pipe(v.string(), v.minLength(8), v.maxLength(64));

const orderFields = {
  clientRequestId: v.optional(clientRequestId),
  source: withDefault(choice(['pos', 'manual']), 'pos'),
  /** A sale that is over, not an order to prepare. */
  complete: flag(true),
  customerId: optionalIdField,
  /** Null credits whoever is signed in. */
  sellerId: optionalIdField,
  items: v.pipe(
    v.optional(v.array(orderItemSchema), []),
    v.minLength(1, 'Adicione pelo menos um item'),
    v.maxLength(500),
  ),
  discount: v.nullish(saleDiscountSchema, null),
  discountReason: optionalText(maxReasonLength),
  couponCode: optionalText(40),
  deliveryType: withDefault(choice(deliveryTypes), 'none'),
  deliveryFeeCents: withDefault(centsField, 0),
  deliveryAddress: v.nullish(deliveryAddressSchema, null),
  deliveryNotes: optionalText(maxRemarkLength),
  scheduledFor: optionalMoment,
  notes: optionalText(maxNotesLength),
  payments,
  /** Lends the pieces to the customer instead of selling them. */
  conditional: v.nullish(v.object({ dueAt: optionalMoment }), null),
  /** Only of a sale that waited on the device. */
  createdOfflineAt: v.optional(momentField),
};

export const orderCreateSchema = v.object(orderFields);
/** What the counter sends, and what it keeps while there is no connection. */
export type OrderCreateRequest = v.InferInput<typeof orderCreateSchema>;

/** The most sales that one request may bring. */
export const maxSyncedOrders = 100;

export const orderSyncSchema = v.object({
  /** By the clock of the device, which may be wrong: the sales' own times are by the same one. */
  sentAt: v.optional(momentField),
  orders: v.pipe(
    v.array(v.object({ ...orderFields, clientRequestId })),
    v.minLength(1),
    v.maxLength(maxSyncedOrders),
  ),
});

/** What became of one of the sales that were sent. */
export interface OrderSyncResult {
  clientRequestId: string;
  ok: boolean;
  /** Why it was refused. */
  error?: string;
  /** What it spent of the customer's credit after that had gone elsewhere: she owes it as fiado. */
  owedCents?: number;
}

// What happens to an order later ---------------------------------------------------------------------

export const orderStatusSchema = v.object({
  status: choice(orderStatuses),
  /** The one that was on the screen: what has left it meanwhile goes no further. */
  from: v.optional(choice(orderStatuses)),
  message: optionalText(maxRemarkLength),
});

export const orderPaymentsSchema = v.object({
  payments: v.pipe(v.array(paymentSchema), v.minLength(1), v.maxLength(10)),
  complete: flag(false),
});

export const orderCancelSchema = v.object({
  reason: optionalText(maxRemarkLength),
  /** The pieces go back to the shelf. */
  restock: flag(true),
  refundPayments: flag(true),
  /** What isn't refunded is there for the customer's next purchase. */
  keepAsCredit: flag(false),
});

const returnedItem = v.object({ orderItemId: idField, quantity: soldQuantity });

const takenItem = v.pick(orderItemSchema, ['productId', 'variantId', 'name', 'quantity']);

const refundModes = ['credit', 'cash', 'none'] as const;
export type RefundMode = (typeof refundModes)[number];

export const orderReturnSchema = v.object({
  items: v.pipe(v.array(returnedItem), v.minLength(1), v.maxLength(200)),
  refund: withDefault(choice(refundModes), 'credit'),
  /** What the customer takes instead, where pieces are only swapped. */
  taken: v.optional(v.pipe(v.array(takenItem), v.maxLength(200)), []),
  restock: flag(true),
  reason: optionalText(maxRemarkLength),
});

export const conditionalCloseSchema = v.object({
  returned: v.optional(v.pipe(v.array(returnedItem), v.maxLength(200)), []),
  payments,
  discount: v.nullish(saleDiscountSchema, null),
});

/** Fields that are not sent keep what is stored. */
export const orderChangeSchema = v.partial(
  v.object({
    customerId: v.nullable(idField),
    notes: optionalText(maxNotesLength),
    deliveryType: choice(deliveryTypes),
    deliveryFeeCents: centsField,
    /** How the customer gets back what she has paid too much once the fee is lower. */
    refund: choice(['credit', 'cash']),
    deliveryAddress: v.nullable(deliveryAddressSchema),
    deliveryNotes: optionalText(maxRemarkLength),
    scheduledFor: v.nullable(momentField),
  }),
);

const trackingCode = v.nullish(
  v.pipe(
    v.string(),
    v.maxLength(maxCodeLength),
    v.transform((typed) => typed.replace(/\s/g, '').toUpperCase()),
    v.regex(
      /^([A-Z0-9][A-Z0-9./-]{3,39})?$/,
      'Use de 4 a 40 letras e números no código de rastreio.',
    ),
    v.transform((code) => code || null),
  ),
  null,
);

/** Carrier and code, both empty when the parcel has no tracking after all. */
export const orderShippingSchema = v.object({
  carrier: optionalText(maxLabelLength),
  trackingCode,
});

export type OrderShippingInput = v.InferInput<typeof orderShippingSchema>;
export type OrderStatusInput = v.InferInput<typeof orderStatusSchema>;
export type OrderPaymentsInput = v.InferInput<typeof orderPaymentsSchema>;
export type OrderCancelInput = v.InferInput<typeof orderCancelSchema>;
export type OrderReturnInput = v.InferInput<typeof orderReturnSchema>;
export type ConditionalCloseInput = v.InferInput<typeof conditionalCloseSchema>;
export type OrderChangeInput = v.InferInput<typeof orderChangeSchema>;
