/**
 * Returns a function that takes an amount from a list of payments or debts, beginning with the first. Each call
 * continues where the last one stopped. If less than the amount is left, the call returns only what is left.
 */
export function moneyAllocator<Money extends { amountCents: number }>(money: readonly Money[]) {
  const left = money.filter(({ amountCents }) => amountCents > 0);
  return (wantedCents: number): Money[] => {
    const used: Money[] = [];
    let missingCents = wantedCents;
    for (let [next] = left; next && missingCents > 0; [next] = left) {
      const amountCents = Math.min(next.amountCents, missingCents);
      const restCents = next.amountCents - amountCents;
      used.push({ ...next, amountCents });
      missingCents -= amountCents;
      left.splice(0, 1, ...(restCents > 0 ? [{ ...next, amountCents: restCents }] : []));
    }
    return used;
  };
}
