/** What may stay silent for good, as Safari's device database can: then it is nothing, after a while. */
export const withTimeout = <Value>(answer: Promise<Value>): Promise<Value | undefined> =>
  Promise.race([answer, new Promise<undefined>((resolve) => setTimeout(resolve, 3_000))]);
