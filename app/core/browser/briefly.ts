/** Waits for what may be there in a moment, and goes on without what isn't or fails. */
export const briefly = (...arrivals: Promise<unknown>[]) =>
  Promise.race([Promise.allSettled(arrivals), new Promise((resolve) => setTimeout(resolve, 250))]);
