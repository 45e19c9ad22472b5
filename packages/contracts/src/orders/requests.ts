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

/** A date with time, converted to UTC, so that stored times can be compared as strings. */
const momentField = v.pipe(
  v.string(),
  v.isoTimestamp('Data inválida'),
  v.check((value) => !Number.isNaN(Date.parse(value)), 'Data inválida'),
  v.transform((value) => new Date(value).toISOString()),
);
const optionalMoment = v.nullish(momentField, null);

/** A quantity with up to three decimals. Rounded before the check, so that 0.0004 is refused as 0. */
const soldQuantity = v.pipe(
  v.number(),
  v.transform(roundQty),
  v.gtValue(0, 'Informe a quantidade'),
  v.maxValue(maxQuantity),
);

// New orders -----------------------------------------------------------------------------------------

const saleDiscountSchema = v.object({
  type: choice(['percent', 'fixed']),
  /** Percentage, or amount in cents for `fixed`. */
  value: numberFrom(0, maxCents),
});

/** Longest name, in characters, of an item that isn't a registered product. */
export const maxTypedItemLength = 160;

export const orderItemSchema = v.object({
  /** Null: the item isn't a registered product. */
  productId: optionalIdField,
  variantId: optionalIdField,
  /** Name of an item that isn't a registered product. */
  name: optionalText(maxTypedItemLength),
  quantity: soldQuantity,
  /** Null: the current price of the product. */
  unitPriceCents: optionalCents,
  notes: optionalText(maxRemarkLength),
});
export type OrderItemInput = v.InferInput<typeof orderItemSchema>;

export const paymentSchema = v.pipe(
  v.object({
    method: choice(paymentMethodTypes),
    /** Id of the payment method in the store's settings. */
    methodId: optionalText(40),
    amountCents: centsField,
    /** Cash that the customer handed over, before change. */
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

/** Id that the device gives to a sale, so that a repeated request doesn't book the sale twice. */
const clientRequestId = v.pipe(v.string(), v.minLength(8), v.maxLength(64));

const orderFields = {
  clientRequestId: v.optional(clientRequestId),
  source: withDefault(choice(['pos', 'manual']), 'pos'),
  /** True: a finished sale. False: an order to prepare. */
  complete: flag(true),
  customerId: optionalIdField,
  /** Null: the signed-in user. */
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
  /** Set for a *condicional*: the pieces are lent to the customer, not sold. Null: any other order. */
  conditional: v.nullish(v.object({ dueAt: optionalMoment }), null),
  /** Time of a sale that was made offline. Absent: made online. */
  createdOfflineAt: v.optional(momentField),
};

export const orderCreateSchema = v.object(orderFields);
/** A sale as the counter sends it, or stores it on the device while offline. */
export type OrderCreateRequest = v.InferInput<typeof orderCreateSchema>;

/** Largest number of offline sales in one request. */
export const maxSyncedOrders = 100;

const offlineOrderSchema = v.object({
  ...orderFields,
  clientRequestId,
  /** User who made the sale. Null: unknown, because an older version of the app saved the sale. */
  madeById: optionalIdField,
});
/** A sale as the device stores it, to send it later. Another user may be signed in by then. */
export type OfflineOrder = v.InferInput<typeof offlineOrderSchema>;

export const orderSyncSchema = v.object({
  /** Time of the request by the device's clock. If this clock is wrong, the server corrects the times of the sales. */
  sentAt: v.optional(momentField),
  orders: v.pipe(v.array(offlineOrderSchema), v.minLength(1), v.maxLength(maxSyncedOrders)),
});

/** Result for one of the offline sales that were sent. */
export interface OrderSyncResult {
  clientRequestId: string;
  ok: boolean;
  /** Reason why the sale was refused. */
  error?: string;
  /** Amount paid with credit that the customer no longer had. It was booked as fiado. */
  owedCents?: number;
}

// Changes to an order --------------------------------------------------------------------------------

export const orderStatusSchema = v.object({
  status: choice(orderStatuses),
  message: optionalText(maxRemarkLength),
});

export const orderPaymentsSchema = v.object({
  payments: v.pipe(v.array(paymentSchema), v.minLength(1), v.maxLength(10)),
  complete: flag(false),
});

export const orderCancelSchema = v.object({
  reason: optionalText(maxRemarkLength),
  /** True: the pieces are added to the stock again. */
  restock: flag(true),
  refundPayments: flag(true),
  /** True: payments that aren't refunded become credit for the customer's next purchase. */
  keepAsCredit: flag(false),
});

const returnedItem = v.object({ orderItemId: idField, quantity: soldQuantity });

const takenItem = v.pick(orderItemSchema, ['productId', 'variantId', 'name', 'quantity']);

const refundModes = ['credit', 'cash', 'none'] as const;
export type RefundMode = (typeof refundModes)[number];

export const orderReturnSchema = v.object({
  items: v.pipe(v.array(returnedItem), v.minLength(1), v.maxLength(200)),
  refund: withDefault(choice(refundModes), 'credit'),
  /** Pieces that the customer takes in exchange for the returned ones. */
  taken: v.optional(v.pipe(v.array(takenItem), v.maxLength(200)), []),
  restock: flag(true),
  reason: optionalText(maxRemarkLength),
});

export const conditionalCloseSchema = v.object({
  returned: v.optional(v.pipe(v.array(returnedItem), v.maxLength(200)), []),
  payments,
  discount: v.nullish(saleDiscountSchema, null),
});

/** Changes to an order. Absent fields stay as they are. */
export const orderChangeSchema = v.partial(
  v.object({
    customerId: v.nullable(idField),
    notes: optionalText(maxNotesLength),
    deliveryType: choice(deliveryTypes),
    deliveryFeeCents: centsField,
    /** Kind of refund for a customer who has paid too much, because the delivery fee was lowered after the payment. */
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

/** Carrier and tracking code. Both empty: the tracking is removed. */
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
