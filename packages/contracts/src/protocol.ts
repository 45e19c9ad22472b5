/** One press of a button: sent again under the same key it is done once, and answered as the first time. */
export const idempotencyKeyHeader = 'idempotency-key';

/** For how long a device sends a press again. */
export const askAgainMs = 10 * 60_000;

/** The store on the caller's screen, in which the server does what it is asked. */
export const storeHeader = 'x-store-id';

/** On every answer of a server that heeds the other two. What comes without it was said by something in between. */
export const serverSupportHeader = 'x-heeds';
