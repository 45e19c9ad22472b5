import * as v from 'valibot';

/**
 * Request header with a unique key for each user action. A retry sends the same key, so the server performs the action
 * once and repeats its first response.
 */
export const idempotencyKeyHeader = 'idempotency-key';

/**
 * Request header with the values that a user saw before pressing a button, as percent-encoded JSON (`SeenValues`). Used
 * for requests without a JSON body. All others have these values in the field `seen` of the body, since a header must
 * be short.
 */
export const seenHeader = 'x-seen';

/** Highest number of records that a write may name. */
const maxSeenRecords = 200;

/** Highest number of values that a write may name of each record. */
const maxSeenValues = 500;

/**
 * Values on which a user's decision depends, by API path and field name. The fields of listed records are named by the
 * record's id. "*" is the fingerprint of the whole record. All paths must belong to the same endpoint:
 *
 * { '/orders/1': { status: 'open', 'items.7.returnedQty': 0 } } or { '/purchases/2': { '*': 'k3j9x' } }
 */
export type SeenValues = v.InferOutput<typeof seenValuesSchema>;
export const seenValuesSchema = v.pipe(
  v.record(
    v.string(),
    v.pipe(
      v.record(v.pipe(v.string(), v.maxLength(200)), v.unknown()),
      v.maxEntries(maxSeenValues),
    ),
  ),
  v.maxEntries(maxSeenRecords),
);

/**
 * Error code with which the server refuses a write if these values have changed. The error's `details.seen` holds the
 * current values.
 */
export const changedMeanwhileCode = 'CHANGED_MEANWHILE';

/**
 * Request header that tells how long ago the user made the change, in milliseconds. Each retry sends the current value.
 * A duration and not a time, because the clocks of phones may be wrong.
 */
export const madeAgoHeader = 'x-made-ago';

/** Time in milliseconds for which the app retries an unanswered request. */
export const askAgainMs = 10 * 60_000;

/**
 * Time in milliseconds for which the app retries an unanswered quantity or scan of a stock count. Longer than for other
 * requests, because pieces are also counted in storerooms without a connection.
 */
export const countRetryMs = 12 * 60 * 60_000;

/**
 * Request header with the id of the store on screen. The server then acts in that store, even if the session has since
 * opened another one.
 */
export const storeHeader = 'x-store-id';

/**
 * Response header that lists which of the request headers above the server supports. Absent: the response comes from an
 * older server or a proxy.
 */
export const serverSupportHeader = 'x-heeds';
