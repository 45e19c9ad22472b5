import { formatMoney } from '@torvi/contracts';
import { AnimatedNumber, ProgressBar, Spoken } from '@torvi/ui';

interface PaymentSummaryCardProps {
  label: string;
  /** All amounts are in cents. */
  total: number;
  paid: number;
  remaining: number;
  change: number;
}

/**
 * Shows the total, the amounts paid and remaining, and the change. On phones, the card looks like part of the header.
 */
export function PaymentSummaryCard({
  label,
  total,
  paid,
  remaining,
  change,
}: PaymentSummaryCardProps) {
  const left = remaining > 0 ? `Falta ${formatMoney(remaining)}` : 'Tudo pago';
  return (
    <section
      data-theme="dark"
      className="rounded-b-3xl bg-dark px-4 pt-1 pb-4.5 lg:rounded-3xl lg:px-6 lg:pt-5 lg:pb-5.5"
    >
      <h2 className="text-ink-3">{label}</h2>
      <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
        <AnimatedNumber
          value={total}
          from={total}
          format="money"
          duration={0.4}
          className="font-figures text-figure-hero font-bold tabular-nums max-lg:text-[2.5rem]"
        />
        {change > 0 && (
          <span className="inline-flex h-8 animate-appear items-center rounded-full bg-accent px-3 text-label font-bold text-on-accent tabular-nums">
            Troco {formatMoney(change)}
          </span>
        )}
      </div>
      {paid > 0 && (
        <>
          <ProgressBar value={paid} max={total} tone="accent" size="sm" className="mt-3.5" />
          <p className="mt-2 flex justify-between gap-3 text-label text-ink-3 tabular-nums">
            <span>
              Pago <b className="font-semibold text-ink">{formatMoney(paid)}</b>
            </span>
            {remaining > 0 ? (
              <span>
                Falta <b className="font-semibold text-ink">{formatMoney(remaining)}</b>
              </span>
            ) : (
              <b className="font-semibold text-accent">Tudo pago</b>
            )}
          </p>
        </>
      )}
      <Spoken>{change > 0 ? `Troco ${formatMoney(change)}` : paid > 0 && left}</Spoken>
    </section>
  );
}
