import * as v from 'valibot';
import { roundQty } from '../format/quantities.ts';
import { paymentMethodTypes } from '../orders/payments.ts';
import { pageQuery } from '../schema/lists.ts';
import {
  centsField,
  choice,
  dayKeyField,
  flag,
  idField,
  maxCodeLength,
  maxCommentLength,
  maxNotesLength,
  maxQuantity,
  maxRemarkLength,
  optionalIdField,
  optionalText,
  quantityField,
  requiredText,
  searchText,
  trimmedText,
  withDefault,
} from '../schema/pieces.ts';
import { hasInvoiceKeyLength, invoiceKeyFault, normalizeInvoiceKey } from './invoiceKey.ts';
import { purchaseStatuses } from './records.ts';

export const maxPurchaseItems = 500;
export const maxItemTextLength = 200;
export const maxInvoiceNumberLength = 20;

const invoiceKeyField = v.pipe(
  v.string(),
  v.transform((text) => normalizeInvoiceKey(text) || null),
  v.check((key) => key === null || hasInvoiceKeyLength(key), invoiceKeyFault),
);

const amountDue = 'Informe o valor da parcela';
const installmentSchema = v.object({
  dueDate: dayKeyField,
  amountCents: v.pipe(centsField, v.minValue(1, amountDue)),
  /** True: already paid, such as a down payment. */
  paid: flag(false),
});

const measureSchema = v.object({
  quantity: v.pipe(v.number(), v.minValue(0), v.maxValue(maxQuantity), v.transform(roundQty)),
  unit: v.pipe(trimmedText(10), v.minLength(1)),
});

const itemSchema = v.pipe(
  v.object({
    /** Id of an existing line, which keeps its received quantity. Absent: a new line. */
    id: v.optional(idField),
    productId: optionalIdField,
    variantId: optionalIdField,
    description: requiredText(maxItemTextLength, 'Descreva o item'),
    note: v.optional(optionalText(maxCommentLength)),
    supplierCode: optionalText(maxCodeLength),
    barcode: optionalText(maxCodeLength),
    unit: withDefault(v.pipe(trimmedText(10), v.minLength(1)), 'un'),
    quantity: v.pipe(
      v.number('Informe a quantidade'),
      v.transform(roundQty),
      v.gtValue(0, 'Informe a quantidade'),
      quantityField,
    ),
    /** Quantities on the invoice. 0 is allowed, because the shares may be rounded to 0 when a line is split by size. */
    measures: v.optional(v.pipe(v.array(measureSchema), v.maxLength(3), v.readonly())),
    unitCostCents: centsField,
    discountCents: v.optional(centsField, 0),
    grossCents: v.nullish(centsField, null),
  }),
  v.forward(
    v.check((item) => !item.variantId || !!item.productId, 'Escolha o produto da variação.'),
    ['productId'],
  ),
);

export const purchaseSchema = v.object({
  supplierId: optionalIdField,
  invoiceNumber: optionalText(maxInvoiceNumberLength),
  invoiceKey: v.nullish(invoiceKeyField, null),
  issueDate: v.nullish(dayKeyField, null),
  expectedDate: v.nullish(dayKeyField, null),
  freightCents: v.optional(centsField, 0),
  discountCents: v.optional(centsField, 0),
  otherCostsCents: v.optional(centsField, 0),
  paymentMethod: v.nullish(choice(paymentMethodTypes), null),
  installments: v.optional(v.pipe(v.array(installmentSchema), v.maxLength(60)), []),
  notes: optionalText(maxNotesLength),
  /** All lines, in display order. Saved lines that aren't in the list are deleted. */
  items: v.optional(
    v.pipe(v.array(itemSchema), v.maxLength(maxPurchaseItems, 'Até 500 itens por compra')),
    [],
  ),
});

/** Changes to a purchase. Absent fields stay as they are. */
export const purchaseChangeSchema = v.partial(purchaseSchema);
export type PurchaseSaveRequest = v.InferInput<typeof purchaseChangeSchema>;

export const purchaseListQuerySchema = v.object({
  ...pageQuery,
  status: v.optional(choice(purchaseStatuses)),
  supplierId: v.optional(idField),
  /** First day of the period, by invoice date or else creation date. Both `from` and `to` are included. */
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
  /** Search text for number, invoice, supplier or item. */
  q: searchText,
});
export type PurchaseListQuery = v.InferInput<typeof purchaseListQuerySchema>;

export const purchaseReceiveSchema = v.object({
  items: v.optional(
    v.pipe(
      v.array(
        v.object({
          itemId: idField,
          /** Total quantity that has arrived so far, not only with this delivery. */
          receivedQty: v.pipe(v.number(), v.minValue(0), v.maxValue(maxQuantity)),
        }),
      ),
      v.maxLength(maxPurchaseItems),
    ),
    [],
  ),
  /** True: no more goods will arrive, so the purchase is finished. */
  finish: flag(false),
});
export type PurchaseReceiveRequest = v.InferInput<typeof purchaseReceiveSchema>;

export const purchaseCancelSchema = v.object({ reason: optionalText(maxRemarkLength) });

/** Error details when another purchase already has the same invoice. */
export interface DuplicateInvoice {
  reason: 'DUPLICATE_INVOICE';
  purchaseId: string;
  purchaseNumber: number;
}
