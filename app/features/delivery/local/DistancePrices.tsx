/*
 * Previews what customers would pay under the distance settings being edited. A row of sample
 * distances and a slider both get their prices from `quoteDistanceDelivery`, so the two agree for
 * the same distance. The slider's quote also feeds the sentence that spells out the calculation.
 * The tried distance is the sole state; the rest is worked out again on each render, so edited
 * settings show up at once.
 */
import {
  type DistancePricing,
  formatKm,
  formatMoney,
  quoteDistanceDelivery,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useId, useState } from 'react';
import { distanceLadder } from './distanceLadder.ts';

interface DistancePricesProps {
  distance: DistancePricing;
  /**
   * Null or zero hides the line about orders that pay no delivery.
   */
  freeAboveCents: number | null;
}

/** Shows delivery prices for a few distances, and a slider to try any other distance. */
export function DistancePrices({ distance, freeAboveCents }: DistancePricesProps) {
  const { includedKm, maxKm } = distance;
  // The slider takes this id as it is, which links the label and the output to it. The heading
  // adds a suffix, because ids must be unique in the page.
  const id = useId();
  // Starts beyond the included kilometres, so that the price per kilometre shows, but within the
  // radius. With 2 km included and a maximum of 10, it starts at 6.5; with a maximum of 5, at 5.
  // The function runs on the first render alone, so later edits don't move the user's choice.
  const [tried, setTried] = useState(() => Math.min(Math.max(includedKm + 4.5, 1), maxKm));
  // Reaches a quarter past the radius, so the user can also see what happens outside it: a maximum
  // of 10 km gives ceil(12.5) = 13. The lower bound of 1 keeps a usable range when the radius is
  // 0.
  const farthest = Math.max(Math.ceil(maxKm * 1.25), 1);
  // The radius can shrink after a distance was chosen. With 6.5 tried and the maximum lowered to
  // 4, the slider ends at 5 and shows 5. The choice itself is kept, so it returns when the radius
  // grows again.
  const km = Math.min(tried, farthest);
  const quote = quoteDistanceDelivery(km, distance);
  // Null doubles as the sign that the distance is out of range, which decides the colours and the
  // replacement text below.
  const price = quote.available ? formatMoney(quote.priceCents) : null;

  return (
    <section
      data-theme="dark"
      aria-labelledby={`${id}-title`}
      className="ink-glow -mx-4 bg-dark-in-card text-ink sm:-mx-5"
    >
      <h3 id={`${id}-title`} className="px-4 pt-4 pb-1 font-semibold sm:px-5">
        Quanto o cliente paga
      </h3>
      <dl className="grid grid-cols-2 @min-[34rem]:grid-cols-4">
        {distanceLadder(distance).map((step) => {
          // A step without delivery shows a dash instead of a price. The steps also serve as React
          // keys, so the ladder must not repeat a distance.
          const { available, priceCents } = quoteDistanceDelivery(step, distance);
          return (
            <div
              key={step}
              className="border-line-strong border-b px-4 py-2.5 not-first:border-l @max-[34rem]:odd:border-l-0 sm:px-5"
            >
              <dt className="text-caption text-ink-2">
                {step <= includedKm && 'até '}
                {formatKm(step)}
                {step === maxKm && ' (máximo)'}
              </dt>
              <dd className="font-figures font-semibold text-figure-kpi tabular-nums">
                {available ? formatMoney(priceCents) : '-'}
              </dd>
            </div>
          );
        })}
      </dl>
      <div className="grid gap-2.5 px-4 pt-3.5 pb-4 text-caption sm:px-5">
        <div className="flex items-baseline justify-between gap-3">
          <label htmlFor={id}>Teste uma distância</label>
          <output
            htmlFor={id}
            className={cx(
              'font-figures font-semibold text-title',
              price ? 'text-accent' : 'text-danger',
            )}
          >
            {formatKm(km)}: {price ?? 'fora do raio'}
          </output>
        </div>
        <input
          id={id}
          type="range"
          min={0.5}
          max={farthest}
          step={0.5}
          value={km}
          aria-valuetext={`${formatKm(km)}, ${price ?? 'fora do raio de entrega'}`}
          onChange={({ target }) => setTried(target.valueAsNumber)}
          className={cx('h-11 w-full', price ? 'accent-accent' : 'accent-ink-3')}
        />
        <p className={price ? 'font-medium text-ink' : 'font-medium text-danger'}>
          {explanation(quote, distance)}
        </p>
        {!!freeAboveCents && (
          <p className="text-ink-2">
            Pedidos a partir de {formatMoney(freeAboveCents)} não pagam entrega.
          </p>
        )}
        <p className="text-ink-2">
          Medimos a linha reta da loja até o CEP do cliente e multiplicamos pelo fator de rota. É
          uma estimativa: o caminho real pode ser um pouco maior.
        </p>
      </div>
    </section>
  );
}

/** Returns how a price is calculated: "R$ 6,00 até 2 km + 4,5 km × R$ 1,50 = R$ 12,75, arredondado para R$ 13,00." */
function explanation(
  quote: ReturnType<typeof quoteDistanceDelivery>,
  { baseFeeCents, includedKm, perKmCents, maxKm }: DistancePricing,
): string {
  // Must come first: the amounts are read only from a quote that is available.
  if (!quote.available) {
    return `Acima de ${formatKm(maxKm)} a entrega própria não aparece para o cliente.`;
  }
  const { extraKm, rawCents, priceCents } = quote;
  const base = formatMoney(baseFeeCents);
  // Within the included distance there is nothing to multiply, so the sum is left out.
  if (extraKm === 0) return `Até ${formatKm(includedKm)}, só a taxa base de ${base}.`;
  // Rounding is mentioned only if it changed the amount. A raw 1275 priced at 1300 gets the
  // addition; a raw 1200 priced at 1200 doesn't.
  const rounded = priceCents === rawCents ? '' : `, arredondado para ${formatMoney(priceCents)}`;
  return `${base} até ${formatKm(includedKm)} + ${formatKm(extraKm)} × ${formatMoney(perKmCents)} = ${formatMoney(rawCents)}${rounded}.`;
}
