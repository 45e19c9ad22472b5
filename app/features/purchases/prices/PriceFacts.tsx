/*
 * Provides the cells of a price row: cost, current price, suggestion, input for the new price and
 * the button that takes over the suggestion. The table and the list both build their rows from
 * these cells, so the rules for colors and texts are the same in both. The cells keep no state;
 * the input and the button report a price in cents with the row's key through onChange. Whether a
 * margin is sufficient is decided by the helpers in priceFacts.ts, with the target percentage
 * passed down from the pricing settings.
 */
import { formatMoney } from '@torvi/contracts';
import { Button, cx, MoneyInput } from '@torvi/ui';
import type { ReactNode } from 'react';
import ArrowDown from '~icons/ph/arrow-down-bold';
import ArrowUp from '~icons/ph/arrow-up-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import {
  costChange,
  coversTargetMargin,
  formatCostRange,
  formatMarginPercent,
  priceAdviceCents,
  reachesTarget,
} from './priceFacts.ts';
import type { PriceRow } from './priceRows.ts';

/** Props of a row with a sale price, and of the cells in this row. */
export interface PricedRowProps {
  row: PriceRow;
  targetPercent: number;
  /**
   * The price in the input: what the user has entered, or else the current price.
   */
  newPriceCents: number;
  onChange: (key: string, cents: number) => void;
}

type Facts = Pick<PricedRowProps, 'row' | 'targetPercent'>;

const noteClasses = 'block text-caption text-ink-3';

/** Keeps a short text on one line, so that an amount isn't separated from its label. */
const Phrase = ({ children }: { children: ReactNode }) => (
  <span className="inline-block">{children}</span>
);

/** Shows the average cost, and how the purchase has changed it. */
export function CostFacts({ row }: { row: PriceRow }) {
  // Null stands for both "unchanged" and "unknown", so the note below also looks at row.previous:
  // with a previous cost it says "sem mudança", without one "primeiro custo".
  const change = costChange(row);
  return (
    <span className="block tabular-nums">
      <span
        className={cx(
          'flex items-center gap-1 font-medium whitespace-nowrap max-lg:justify-end',
          change === 'up' && 'text-danger',
          change === 'down' && 'text-success',
        )}
      >
        {change === 'up' && <ArrowUp role="img" aria-label="subiu" className="size-3.5 shrink-0" />}
        {change === 'down' && (
          <ArrowDown role="img" aria-label="caiu" className="size-3.5 shrink-0" />
        )}
        {formatCostRange(row.average)}
      </span>
      {row.average && (
        <span className={noteClasses}>
          <Phrase>
            {change ? (
              <>
                antes <span className="whitespace-nowrap">{formatCostRange(row.previous)}</span>
              </>
            ) : row.previous ? (
              'sem mudança'
            ) : (
              'primeiro custo'
            )}
            {row.last && ' ·'}
          </Phrase>{' '}
          {row.last && (
            <Phrase>
              última <span className="whitespace-nowrap">{formatCostRange(row.last)}</span>
            </Phrase>
          )}
        </span>
      )}
      {row.forecast && <span className={noteClasses}>previsto ao receber o resto</span>}
    </span>
  );
}

export function CurrentPriceFacts({ row, targetPercent }: Facts) {
  // Compares with the highest average cost, so a promotion at 11,00 is marked if the costs range
  // from 10,00 to 12,50. An unknown cost counts as 0 and marks nothing. The result means nothing
  // when promoPrice is null, and is read only where a promotion exists.
  const isPromoBelowCost = (row.promoPrice ?? 0) < (row.average?.highest ?? 0);
  return (
    <span className="block tabular-nums">
      <span className="block font-medium">{formatMoney(row.currentPrice)}</span>
      <span className={noteClasses}>
        margem <MarginText percent={row.currentMargin} targetPercent={targetPercent} />
      </span>
      {row.promoPrice !== null && (
        <span className={noteClasses}>
          <span className={cx(isPromoBelowCost && 'font-medium text-danger')}>
            promoção <Phrase>{formatMoney(row.promoPrice)}</Phrase>
          </span>
        </span>
      )}
    </span>
  );
}

/**
 * Colors the margin by its distance from the target. With a target of 40, 39.96 is still green
 * because of the tolerance of 0.05, while 39.9 is a warning.
 */
function MarginText({ percent, targetPercent }: { percent: number | null; targetPercent: number }) {
  if (percent === null) return '–';
  const isEnough = reachesTarget(percent, targetPercent);
  // The negative case comes first: with a target of 0, a margin of -0.03 is within the tolerance
  // but must still be red.
  const tone = percent < 0 ? 'text-danger' : isEnough ? 'text-success' : 'text-warning';
  return <span className={`font-medium ${tone}`}>{formatMarginPercent(percent)}</span>;
}

/**
 * Chooses between three displays. A missing suggestion, or a covered margin with a message, shows
 * just the message or a dash. A covered margin without a message shows the suggestion as the
 * minimum price. Otherwise the suggestion stands out with its margin, and a message is added
 * below.
 */
export function SuggestionFacts({ row, targetPercent }: Facts) {
  const { suggested, suggestedMargin, message } = row;
  const isCovered = coversTargetMargin(row, targetPercent);
  if (suggested === null || (isCovered && message)) {
    return <span className={noteClasses}>{message ?? '–'}</span>;
  }
  if (isCovered) {
    return (
      <span className="block tabular-nums">
        <span className="flex items-start gap-1 text-label font-medium text-success max-lg:justify-end">
          <CheckCircle aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
          Já cobre a margem
        </span>
        <span className={noteClasses}>
          mínimo <Phrase>{formatMoney(suggested)}</Phrase>
        </span>
      </span>
    );
  }
  return (
    <span className="block tabular-nums">
      <span className="block font-semibold text-primary-strong">{formatMoney(suggested)}</span>
      <span className={noteClasses}>margem {formatMarginPercent(suggestedMargin)}</span>
      {message && <span className={noteClasses}>{message}</span>}
    </span>
  );
}

/**
 * The label contains the product title, because the inputs of different rows would otherwise sound
 * the same in a screen reader.
 */
export function NewPriceField({ row, newPriceCents, onChange }: PricedRowProps) {
  return (
    <MoneyInput
      aria-label={`Novo preço de ${row.title}`}
      value={newPriceCents}
      onChange={(cents) => onChange(row.key, cents)}
      className="[&_input]:pr-2.5 [&_input]:pl-9 [&>span]:left-2.5"
    />
  );
}

interface UseSuggestionProps extends PricedRowProps {
  label: string;
  /** Shown instead of the button if there is no suggestion, or if the user has already entered the suggested price. */
  otherwise?: ReactNode;
}

export function UseSuggestion({
  row,
  targetPercent,
  newPriceCents,
  onChange,
  label,
  otherwise,
}: UseSuggestionProps) {
  // Advice depends on the current price, not on the entered one. Example: with advice of 25_00 and
  // 20_00 in the input, the button appears; a click puts 25_00 in the input, the two are equal and
  // `otherwise` takes its place.
  const advice = priceAdviceCents(row, targetPercent);
  if (advice === null || advice === newPriceCents) return otherwise;
  return (
    <Button
      variant="soft"
      size="sm"
      aria-label={`${label}, ${formatMoney(advice)} para ${row.title}`}
      onClick={() => onChange(row.key, advice)}
    >
      {label}
    </Button>
  );
}
