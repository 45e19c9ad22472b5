/*
 * Shows a finished simulation: where the parcel goes, how exactly the places were located, and a
 * row for each delivery option. The component takes the data as given and works out no prices; it
 * just marks the option whose id is cheapestOptionId. Its one piece of state is the id of the row
 * whose explanation is open. Rows report a click back through onExplain, and priceText chooses the
 * words or amount for the price.
 */
import {
  formatCep,
  formatMoney,
  type GeocodePrecision,
  joined,
  type ShippingQuoteOption,
  type ShippingSimulation,
} from '@torvi/contracts';
import { Badge, Button, cx } from '@torvi/ui';
import { useState } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import Info from '~icons/ph/info';
import Moped from '~icons/ph/moped';
import Package from '~icons/ph/package';
import Storefront from '~icons/ph/storefront';
import Warning from '~icons/ph/warning';

/**
 * Follows the CEP in the header and tells how closely the customer's address was found. The
 * store's own precision gets a separate warning there, unless it is "street".
 */
const precisions: Record<GeocodePrecision, string> = {
  street: 'localizado pela rua',
  city: 'localizado só pela cidade',
  state: 'localizado só pelo estado',
  none: 'sem localização',
};

/**
 * Keyed by the kind of an option, so a new kind needs an icon here before QuoteRow can draw it.
 */
const icons = { pickup: Storefront, local: Moped, shipping: Package };

interface SimulationResultProps {
  simulation: ShippingSimulation;
  /** True: the simulation used settings that aren't saved yet. */
  isUnsaved: boolean;
  /** True: a newer result is loading. The old result is dimmed meanwhile. */
  isOutdated: boolean;
}

/** Lists all delivery methods with the price that the customer would pay, and how it was calculated. */
export function SimulationResult({ simulation, isUnsaved, isOutdated }: SimulationResultProps) {
  const { origin, destination, options, cheapestOptionId, disclaimer } = simulation;
  // Holding one id for the whole list means that opening a row closes the one open before.
  // Undefined means that none is open.
  const [explained, setExplained] = useState<string>();
  const { zipCode, district, precision } = destination;
  // The header puts the district before this text, as in "Centro, Goiânia/GO". If nothing is left
  // to join, it shows the CEP as its heading instead.
  const city = joined('/', [destination.city, destination.state]);
  const cep = `CEP ${formatCep(zipCode)}`;

  return (
    <section
      data-theme="dark"
      aria-label="Resultado da simulação"
      aria-live="polite"
      aria-busy={isOutdated}
      className={cx(
        'ink-glow -mx-4 -mb-4 divide-y divide-line-strong rounded-b-2xl bg-dark-in-card text-ink text-label transition-opacity duration-base sm:-mx-5',
        isOutdated && 'opacity-60 delay-300',
      )}
    >
      <header className="grid justify-items-start gap-1.5 px-4 py-3.5 sm:px-5">
        <div>
          <h3 className="font-semibold text-body">Para {joined(', ', [district, city]) || cep}</h3>
          <p className="text-caption text-ink-2">
            {cep}, {precisions[precision]}
          </p>
        </div>
        {isUnsaved && (
          <Badge tone="info" size="sm">
            Com as alterações não salvas
          </Badge>
        )}
        {origin.precision !== 'street' && (
          <p className="flex gap-1.5 text-caption text-warning">
            <Warning aria-hidden="true" className="mt-px size-4 shrink-0" />
            {origin.precision === 'city'
              ? 'A loja foi localizada só pela cidade: as distâncias saem aproximadas e as regras por raio não valem.'
              : 'A loja ainda não foi localizada: a entrega por distância fica a combinar.'}
          </p>
        )}
      </header>
      <ul className="divide-y divide-line-strong">
        {options.map((option) => (
          <QuoteRow
            key={option.id}
            option={option}
            isCheapest={option.id === cheapestOptionId}
            isExplained={explained === option.id}
            onExplain={(isOpen) => setExplained(isOpen ? option.id : undefined)}
          />
        ))}
      </ul>
      {disclaimer && (
        <p className="flex gap-1.5 px-4 py-3 text-caption text-ink-2 sm:px-5">
          <Info aria-hidden="true" className="mt-px size-4 shrink-0" />
          <span>{disclaimer} É uma estimativa.</span>
        </p>
      )}
    </section>
  );
}

interface QuoteRowProps {
  option: ShippingQuoteOption;
  isCheapest: boolean;
  isExplained: boolean;
  /**
   * Gets the state wanted next: true opens the explanation, false closes it.
   */
  onExplain: (isExplained: boolean) => void;
}

/**
 * An available option may still lack a price; its reason then appears as a plain line, while an
 * unavailable one shows it in red with a warning sign. The accent colour belongs to the cheapest
 * price, so green for free delivery is left to the other rows. The button for the explanation
 * appears when there is at least one note.
 */
function QuoteRow({ option, isCheapest, isExplained, onExplain }: QuoteRowProps) {
  // The carrier is left out when it equals the label, so the row doesn't show the same name twice.
  // The estimate is shown just for available options.
  const { label, carrier, available, reason, estimate, priceCents, rule, breakdown } = option;
  // With an original price of 2000 cents and a discount of 500, the row strikes through 20 reais
  // and shows 5 reais with a minus sign. A discount of 0 hides both.
  const { originalPriceCents, discountCents } = option;
  const Icon = icons[option.kind];
  return (
    <li className="grid grid-cols-[auto_minmax(0,1fr)_auto] gap-x-3 px-4 py-3 sm:px-5">
      <Icon aria-hidden="true" className="mt-0.5 size-5 text-ink-2" />
      <div className="min-w-0">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-0.5 font-medium text-body">
          {label}
          {isCheapest && (
            <Badge tone="success" size="sm">
              Mais barato
            </Badge>
          )}
        </p>
        <div className="text-caption text-ink-2">
          <p>{joined(' · ', [carrier !== label && carrier, available && estimate])}</p>
          {available ? (
            priceCents === null && reason && <p>{reason}</p>
          ) : (
            <p className="flex gap-1 text-danger">
              <Warning aria-hidden="true" className="mt-px size-4 shrink-0" />
              {reason}
            </p>
          )}
          {rule && <p>Regra: {rule.name}</p>}
        </div>
      </div>
      <div className="text-right">
        <p
          className={cx(
            'font-figures font-semibold text-figure-lg tabular-nums',
            isCheapest && 'text-accent',
            !isCheapest && available && priceCents === 0 && 'text-success',
            !available && 'text-ink-3 text-label',
          )}
        >
          {priceText(option)}
        </p>
        {available && discountCents > 0 && (
          <p className="text-caption tabular-nums">
            {originalPriceCents !== null && (
              <s className="text-ink-3">{formatMoney(originalPriceCents)}</s>
            )}{' '}
            <span className="text-success">-{formatMoney(discountCents)}</span>
          </p>
        )}
      </div>
      {breakdown.notes.length > 0 && (
        <div className="col-span-2 col-start-2 text-caption text-ink-2">
          <Button
            variant="link"
            aria-expanded={isExplained}
            onClick={() => onExplain(!isExplained)}
            className="mt-1"
          >
            Como calculamos
            <CaretDown
              aria-hidden="true"
              className={cx('size-3 transition-transform', isExplained && 'rotate-180')}
            />
          </Button>
          {isExplained && (
            <ul className="list-disc pt-1 pl-4">
              {breakdown.notes.map((note) => (
                <li key={note}>{note}</li>
              ))}
            </ul>
          )}
        </div>
      )}
    </li>
  );
}

/**
 * The order of the tests matters: a price left on an unavailable option isn't shown. Null and 0
 * must stay apart, as null reads "A combinar" and 0 reads "Grátis". A price of 1250 cents is
 * formatted as money.
 */
function priceText({ available, priceCents }: ShippingQuoteOption): string {
  if (!available) return 'Indisponível';
  if (priceCents === null) return 'A combinar';
  return priceCents === 0 ? 'Grátis' : formatMoney(priceCents);
}
