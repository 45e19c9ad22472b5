/*
 * Compares gross revenue with the break-even target of a report and shows the progress. Without a
 * target, the card is reduced to its heading and the note.
 */
import type { DreReport } from '@torvi/contracts';
import { Card, Eyebrow, ProgressBar } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { Amount } from '../shared/Amount.tsx';

/** Shows the revenue needed to cover all costs, and how much of it was reached. */
export function BreakEvenCard({ report }: { report: DreReport }) {
  const money = useMoney();
  const { breakEvenRevenueCents: target, breakEvenNote, totals } = report;
  const sold = totals.grossRevenueCents;
  // Exactly on target counts as reached. With a target of 1000000 and 750000 sold, the bar is at
  // three quarters and 250000 are missing.
  const isReached = target !== null && sold >= target;
  // Once reached, the bar is drawn as 1 of 1, which also avoids 0 of 0 for a target of zero.
  // Negative revenue is raised to 0 for the bar, while the texts use the real amount.
  return (
    <Card className="p-4 sm:p-5">
      <Eyebrow>Ponto de equilíbrio</Eyebrow>
      {target !== null && (
        <p className="font-figures text-figure-stat font-semibold">
          <Amount cents={target} />
        </p>
      )}
      <p className="text-label text-ink-2">{breakEvenNote}</p>
      {target !== null && (
        <>
          <ProgressBar
            value={isReached ? 1 : Math.max(0, sold)}
            max={isReached ? 1 : target}
            tone={isReached ? 'success' : 'primary'}
            className="mt-3.5 mb-2"
          />
          <p className="text-label">
            {isReached ? (
              <span className="font-semibold text-success">Equilíbrio atingido.</span>
            ) : (
              <span className="font-semibold">Faltam {money(target - sold)} em vendas.</span>
            )}
            <span className="text-ink-2"> Vendido: {money(sold)}.</span>
          </p>
        </>
      )}
    </Card>
  );
}
