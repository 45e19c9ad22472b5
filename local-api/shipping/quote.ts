/*
 * Prices the ways in which an order can reach the customer: pickup, the store's own delivery, and
 * shipping. `quoteDelivery` calculates the distance once, has one function for each way build
 * options on top of `plainOption`, and then applies the store's rules to all but pickup. An
 * available option with a null price has a fee that is agreed later, whereas `available: false`
 * means that it can't be chosen.
 */
import {
  type DeliverySettings,
  formatKg,
  formatKm,
  formatMoney,
  normalizeSearch,
  type PackageDimensions,
  type PostalServicePrices,
  percentOf,
  postalShippingRules,
  quoteDistanceDelivery,
  roundHalfUp,
  roundToDecimals,
  type ShippingQuoteOption,
  sumOf,
} from '@torvi/contracts';
import { kmBetween, type Place } from '../services/places.ts';
import {
  chargedGrams,
  involvesRemoteState,
  levelBetween,
  parcelsOf,
  tablePriceCents,
} from './postage.ts';
import { referenceTable, remoteSurcharge } from './referenceTable.ts';
import { type RuleCase, withRule } from './rules.ts';

/**
 * `exactKm` is left out because callers don't supply it: `quoteDelivery` derives it from the two
 * places.
 */
interface Journey extends Omit<RuleCase, 'exactKm'> {
  settings: DeliverySettings;
  store: Place;
  /** Delivery zone that the customer has chosen. Null: none. */
  zoneId: string | null;
  boxes: readonly PackageDimensions[];
}

/**
 * Options spread this first and then override fields. Those that keep the default `breakdown`
 * share one object, so replace it instead of adding notes to it.
 */
const plainOption = {
  carrier: null,
  available: true,
  reason: null,
  estimate: null,
  originalPriceCents: null,
  discountCents: 0,
  rule: null,
  breakdown: { notes: [] },
} satisfies Partial<ShippingQuoteOption>;

/** Returns the delivery options for an order, including those that can't be chosen, with the reason. */
export function quoteDelivery(journey: Journey): ShippingQuoteOption[] {
  const { settings, store, customer } = journey;
  // Undefined if either place has no coordinates. Equal coordinates give 0, which `km &&` below
  // passes on as 0, so it still counts as a known distance.
  const km = store.at && customer.at && kmBetween(store.at, customer.at);
  const isExact = store.precision === 'street' && customer.precision === 'street';
  // The distance is rounded before fees and rules use it, because the store sees only the rounded distance.
  const roadKm = km && roundToDecimals(km * settings.localDelivery.distance.roadFactor, 1);
  // Rules get a distance only if both streets are known. Otherwise, it would be measured from a
  // point that stands for a whole city or state.
  const asked = { ...journey, exactKm: isExact ? roadKm : undefined };
  // Own delivery uses the rounded distance by road, the post the unrounded one in a straight line.
  // Pickup skips the rules.
  return [...pickup(settings), ...ownDelivery(journey, roadKm), ...carried(journey, km)].map(
    (option) => (option.kind === 'pickup' ? option : withRule(option, settings.rules, asked)),
  );
}

function pickup({ pickup: { enabled } }: DeliverySettings): ShippingQuoteOption[] {
  if (!enabled) return [];
  return [
    { ...plainOption, id: 'pickup', kind: 'pickup', label: 'Retirada na loja', priceCents: 0 },
  ];
}

// The store's own delivery --------------------------------------------------------------------------

type Price = Pick<ShippingQuoteOption, 'priceCents'> & Partial<ShippingQuoteOption>;

/**
 * Leaves `available` as it is in `plainOption`, so the customer can still choose the option.
 */
const agreed = (reason: string): Price => ({ priceCents: null, reason });
const noted = (priceCents: number, ...notes: string[]): Price => ({
  priceCents,
  breakdown: { notes },
});

function ownDelivery(journey: Journey, wayKm: number | undefined): ShippingQuoteOption[] {
  const { settings, store, customer, goodsCents } = journey;
  const { enabled, estimate, freeAboveCents, distance } = settings.localDelivery;
  if (!enabled) return [];

  const option = {
    ...plainOption,
    id: 'local',
    kind: 'local',
    label: 'Entrega própria',
    estimate: estimate || null,
  } as const;
  // If only the state is known, the distance to the customer can't be estimated.
  const isLocated = [store, customer].every(({ precision }) => /street|city/.test(precision));
  const roadKm = isLocated ? wayKm : undefined;
  // The distance limit is checked here only for customers out of town, whatever the fee mode. In
  // town, a fixed or zone fee applies without regard to distance.
  if (!isInTown(journey)) {
    if (roadKm === undefined) {
      return [
        { ...option, ...agreed('Sem saber a distância, a taxa de entrega é combinada depois.') },
      ];
    }
    // Only the limit matters here. If the fee depends on the distance, `ownPrice` asks again for
    // the price.
    const { available, reason } = quoteDistanceDelivery(roadKm, distance);
    if (!available) return [{ ...option, available, priceCents: null, reason }];
  }

  // The price is needed before the check for free delivery, so that an address beyond the distance
  // limit doesn't become free. A fee that would be agreed later does become 0. The limit is
  // inclusive: with 15000 cents, an order of exactly 15000 is free.
  const price = ownPrice(journey, roadKm);
  // A minimum of R$ 0,00 means that the field was left empty, not that every delivery is free.
  if (price.available !== false && freeAboveCents && goodsCents >= freeAboveCents) {
    const note = `Grátis para pedidos a partir de ${formatMoney(freeAboveCents)}.`;
    return [{ ...option, ...noted(0, note) }];
  }
  return [{ ...option, ...price }];
}

/**
 * The state is compared too, because cities in different states can share a name. An unknown city
 * never matches, not even another unknown one.
 */
const isInTown = ({ store, customer }: Journey) =>
  store.city !== null && store.city === customer.city && store.state === customer.state;

function ownPrice(journey: Journey, roadKm: number | undefined): Price {
  const { feeMode, feeCents, distance } = journey.settings.localDelivery;
  switch (feeMode) {
    case 'free':
      return noted(0, 'A entrega é grátis para qualquer pedido.');
    case 'to_agree':
      return agreed('A taxa é combinada depois do pedido.');
    case 'fixed':
      return noted(feeCents, `Taxa única de ${formatMoney(feeCents)}.`);
    case 'zones': {
      const zone = zoneOf(journey);
      if (!zone) return agreed('Escolha o bairro ou a região para saber a taxa.');
      return noted(zone.feeCents, `Região ${zone.name}: ${formatMoney(zone.feeCents)}.`);
    }
    default: {
      if (roadKm === undefined) {
        return agreed(
          'Sem a localização da loja e do cliente, a taxa de entrega é combinada depois.',
        );
      }
      const { available, reason, priceCents, notes } = quoteDistanceDelivery(roadKm, distance);
      // For customers in town, this is the first check of the limit. `ownDelivery` needs
      // `available: false` from here to withhold free delivery.
      if (!available) return { available, reason, priceCents };
      return noted(priceCents, `Distância de ${formatKm(roadKm)} pelas ruas.`, ...notes);
    }
  }
}

/**
 * Returns the delivery zone that the customer has chosen. If there is none, returns the zone whose name contains the
 * customer's neighbourhood. A zone named "Setor Bueno / Marista" covers two neighbourhoods.
 *
 * Zones are found by name only in the store's own city, because other cities may have neighbourhoods with the same
 * name.
 */
function zoneOf(journey: Journey) {
  const { settings, zoneId, customer } = journey;
  const { zones } = settings.localDelivery;
  const chosen = zones.find(({ id }) => id === zoneId);
  const district = normalizeSearch(customer.district ?? '');
  // An id that matches no zone is treated like no choice, so the name is tried next. An explicit
  // choice is kept even out of town.
  if (chosen || !district || !isInTown(journey)) return chosen;
  // Each part must equal the whole neighbourhood. "Centro / Bela Vista" matches "Bela Vista" once
  // the space is trimmed, but not "Vista". If several zones match, the first one wins.
  return zones.find(({ name }) =>
    name.split(/[/,;]| e /).some((part) => normalizeSearch(part).trim() === district),
  );
}

// By post or carrier ---------------------------------------------------------------------------------

function carried(journey: Journey, km: number | undefined): ShippingQuoteOption[] {
  const { enabled, feeMode, feeCents, label, estimate, calculated } = journey.settings.shipping;
  if (!enabled) return [];
  if (feeMode === 'calculated') {
    // Gives one option for each service that the store has chosen, in the order of the price
    // table, not of the settings.
    return referenceTable.services
      .filter(({ key }) => calculated.services.includes(key))
      .map((service) => posted(journey, service, km));
  }
  // These options have no carrier, so the simulation doesn't show the disclaimer about postal
  // prices for them.
  const price =
    feeMode === 'fixed'
      ? noted(feeCents, `Valor único de ${formatMoney(feeCents)} para todo o Brasil.`)
      : agreed('O frete é combinado depois do pedido.');
  const option = { id: 'shipping', kind: 'shipping', label, estimate: estimate || null } as const;
  return [{ ...plainOption, ...option, ...price }];
}

function posted(
  { settings, store, customer, boxes, goodsCents }: Journey,
  service: PostalServicePrices,
  km: number | undefined,
): ShippingQuoteOption {
  const { adjustPercent, handlingFeeCents, extraDays, declaredValue } =
    settings.shipping.calculated;
  const option = {
    ...plainOption,
    id: service.key,
    kind: 'shipping',
    label: service.label,
    carrier: 'Correios',
  } as const;
  const refused = (reason: string) => ({ ...option, available: false, reason, priceCents: null });
  if (km === undefined)
    return refused('Sem a localização da loja e do cliente, não dá para calcular o frete.');
  // One box over the limits refuses the whole shipment, because `parcelsOf` then returns null
  // instead of leaving that box out.
  const parcels = parcelsOf(boxes);
  if (!parcels) return refused('Passa do limite dos Correios: 30 kg, 100 cm por lado.');

  const level = levelBetween(store, customer, km);
  const isFar = involvesRemoteState(store, customer);
  const weights = parcels.map(chargedGrams);
  // Each parcel is priced by its own weight and the prices are added up. Pricing the total weight
  // once would give a different sum, because the table has weight brackets.
  const tableCents = sumOf(weights, (grams) => tablePriceCents(service, level, grams));
  // The surcharge is added once, even if both store and customer are in remote states.
  const farCents = isFar ? percentOf(tableCents, remoteSurcharge.percent) : 0;
  // The store's adjustment covers the table price and the surcharge, but not handling or
  // insurance. For example, 4000 + 400 cents with an adjustment of -10 gives 3960. Rounding once
  // at the end avoids adding up rounding errors.
  const adjustedCents = roundHalfUp((tableCents + farCents) * (1 + adjustPercent / 100));
  const { percent, automaticCoverageCents, maxCents } = postalShippingRules.declaredValue;
  const declaredCents = declaredValue ? Math.min(goodsCents, maxCents[service.key]) : 0;
  // Only the declared value above the automatic coverage is charged. `Math.max` keeps cheaper
  // goods from producing a negative fee that would lower the price.
  const insuranceCents = percentOf(Math.max(declaredCents - automaticCoverageCents, 0), percent);
  const days = (service.etaDays[level] ?? 0) + (isFar ? remoteSurcharge.days : 0) + extraDays;

  const parcelText = parcels.length === 1 ? '1 volume' : `${parcels.length} volumes`;
  // Conditions that don't hold leave `false` in the list, which the filter removes, so amounts of
  // zero aren't mentioned.
  const notes = [
    `${parcelText}, peso cobrado de ${formatKg(sumOf(weights, (grams) => grams))}, trecho ${level}: ${formatMoney(tableCents)} na tabela.`,
    farCents > 0 && `Região distante: mais ${formatMoney(farCents)}.`,
    adjustPercent !== 0 && `Com o ajuste da loja: ${formatMoney(adjustedCents)}.`,
    handlingFeeCents > 0 && `Embalagem e manuseio: ${formatMoney(handlingFeeCents)}.`,
    insuranceCents > 0 && `Valor declarado: ${formatMoney(insuranceCents)}.`,
  ].filter((note) => note !== false);
  // `noted` must come after `option`, because its price and notes replace the empty `breakdown`
  // from `plainOption`.
  return {
    ...option,
    ...noted(adjustedCents + handlingFeeCents + insuranceCents, ...notes),
    estimate: days === 1 ? '1 dia útil' : `${days} dias úteis`,
  };
}
