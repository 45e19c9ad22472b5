export interface Report {
  title: string;
  rows: Record<string, string | number>[];
}

export function median(numbers: number[]): number {
  const sorted = [...numbers].sort((a, b) => a - b);
  const middle = sorted.length / 2;
  const [low = Number.NaN, high = low] = [
    sorted[Math.ceil(middle) - 1],
    sorted[Math.floor(middle)],
  ];
  return (low + high) / 2;
}

/** Formats the median and the longest of the measured times, for a row of a report. */
export const medianAndWorst = (times: number[]) => ({
  median: `${Math.round(median(times))} ms`,
  worst: `${Math.round(Math.max(...times))} ms`,
});

export function print({ title, rows }: Report) {
  console.log(`\n${title}`);
  console.table(rows);
}
