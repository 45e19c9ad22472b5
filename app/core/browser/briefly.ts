/** Waits for what may be there in a moment, and goes on without it when it isn't. */
export const briefly = (arrival: Promise<unknown>) =>
  Promise.race([arrival, new Promise((resolve) => setTimeout(resolve, 250))]);
