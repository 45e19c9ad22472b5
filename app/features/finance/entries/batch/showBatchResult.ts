import type { BatchResult } from '@torvi/contracts';
import { toast } from '@torvi/ui';

/** Shows how many entries were changed, and why the other entries were not. */
export function showBatchResult(
  { affected, skipped }: BatchResult,
  doneText: (count: number) => string,
) {
  const options = { description: skippedText(skipped) || undefined };
  if (affected === 0) toast.error('Nenhum lançamento foi alterado', options);
  else toast.success(doneText(affected), options);
}

export function skippedText(skipped: BatchResult['skipped']): string {
  const counts = new Map<string, number>();
  for (const { reason } of skipped) counts.set(reason, (counts.get(reason) ?? 0) + 1);
  return (
    [...counts]
      .map(([reason, count]) => `${count} ${count === 1 ? 'ficou' : 'ficaram'} de fora: ${reason}`)
      // Each reason ends with a full stop. It is removed here, because `join` puts a full stop between the reasons.
      .map((phrase) => phrase.replace(/\.$/, ''))
      .join('. ')
  );
}
