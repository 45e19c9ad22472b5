/*
 * Valibot schemas for what a client sends about charges: the filters of the charge list, which
 * combine shared paging and period fields with optional filters of their own, and the reason given
 * for a refund.
 */
import * as v from 'valibot';
import { pageQuery, periodQuery } from '../schema/lists.ts';
import { choice, idField, maxReasonLength, optionalText, queryInteger } from '../schema/pieces.ts';
import { chargeStatuses, onlineMethods, paymentProviders } from './payments.ts';

export const maxChargeSearchLength = 80;

/**
 * `pageSize` stands after the spreads, so this definition replaces one of the same name in them.
 */
export const chargeListQuerySchema = v.object({
  ...pageQuery,
  ...periodQuery,
  pageSize: queryInteger(1, 100, 30),
  status: v.optional(choice(chargeStatuses)),
  method: v.optional(choice(onlineMethods)),
  provider: v.optional(choice(paymentProviders)),
  orderId: v.optional(idField),
  q: v.optional(v.pipe(v.string(), v.maxLength(maxChargeSearchLength))),
});

export const refundSchema = v.object({ reason: optionalText(maxReasonLength) });
