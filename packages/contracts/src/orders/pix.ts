import * as v from 'valibot';
import { maxCents, queryInteger } from '../schema/pieces.ts';

export const pixQuerySchema = v.object({ amountCents: queryInteger(1, maxCents, 0) });

/** A PIX code that the server built from the store's key. */
export interface PixCode {
  /** The copy-and-paste text. */
  payload: string;
  amountCents: number;
}
