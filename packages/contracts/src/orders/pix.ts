import * as v from 'valibot';
import { maxCents, queryInteger } from '../schema/pieces.ts';

export const pixQuerySchema = v.object({ amountCents: queryInteger(1, maxCents, 0) });

/** A Pix code that the server built from the store's key. */
export interface PixCode {
  /** Text of the code, for the customer to copy and paste into her bank's app. */
  payload: string;
  amountCents: number;
}
