/**
 * Request header with a unique key for each user action. A retry sends the same key, so the server performs the action
 * once and repeats its first response.
 */
export const idempotencyKeyHeader = 'idempotency-key';

/** Time in milliseconds for which the app retries an unanswered request. */
export const askAgainMs = 10 * 60_000;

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
