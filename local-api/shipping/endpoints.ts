/*
 * Returns the postal price table, simulates the delivery options for a shipment and records when
 * the store was located. A simulation turns the two postal codes into places, and the items or
 * package into boxes and a goods value, then passes them to `quoteDelivery` and picks the cheapest
 * option from the result. Only the locating endpoint writes to `storeLocations`; `originOf` reads
 * from it for both.
 */
import {
  chargedPriceCents,
  type GeocodeStoreResult,
  geocodeStoreSchema,
  lineTotalCents,
  normalizeCep,
  type OutputOf,
  type PackageDimensions,
  type ShippingOrigin,
  type ShippingSimulation,
  shippingSimulateSchema,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { products } from '../products/products.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { type Place, placeOf } from '../services/places.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';
import { quoteDelivery } from './quote.ts';
import { referenceTable } from './referenceTable.ts';

/** Time at which each store was last located, and its postal code at that time. */
const storeLocations = new Collection<{ id: string; zipCode: string; geocodedAt: string }>(
  'store_locations',
);

const simulating = { anyOf: ['settings.manage', 'orders.manage'] } as const;

export const shippingEndpoints = [
  endpoint('GET /shipping/table', {}, () => referenceTable),

  endpoint(
    'POST /shipping/simulate',
    { access: simulating, body: shippingSimulateSchema },
    (call): ShippingSimulation => {
      const { body } = call;
      const company = companyOf(currentStore(call));
      const zipCode = normalizeCep(body.zipCode);
      if (!zipCode) throw refuse.fields({ zipCode: 'CEP inválido. Informe os 8 números.' });
      // Delivery settings in the request replace the saved ones for this quote only, so changes
      // can be tried before they are saved.
      const settings = body.delivery ?? company.settings.delivery;
      // Unlike the customer's postal code, a missing one of the store isn't refused. `placeOf`
      // then returns a place without coordinates, and the options themselves explain what can't be
      // priced.
      const [store, customer] = [placeOf(normalizeCep(company.zipCode)), placeOf(zipCode)];
      const { defaultPackage } = settings.shipping.calculated;
      const options = quoteDelivery({
        settings,
        store,
        customer,
        zipCode,
        zoneId: body.zoneId,
        today: todayInZone(company.timezone),
        boxes: boxesOf(call, body, defaultPackage),
        goodsCents: body.subtotalCents ?? worthOf(call, body),
      });

      // An option can be available without a price, if its fee is agreed later. It can't be
      // compared, so it is left out here.
      const priced = options.flatMap(({ id, available, priceCents }) =>
        available && priceCents !== null ? [{ id, priceCents }] : [],
      );
      // The sort is stable, so the earlier option wins at equal prices: pickup for 0 comes before
      // a free delivery. Without any priced option, `cheapest` is undefined and the returned id is
      // null.
      const [cheapest] = priced.toSorted((a, b) => a.priceCents - b.priceCents);
      const { district, city, state, precision } = customer;
      // Refused postal options also have a carrier, but no price, so they alone don't cause the
      // disclaimer.
      const isCalculated = options.some(
        ({ carrier, priceCents }) => carrier && priceCents !== null,
      );
      return {
        origin: originOf(call, store),
        destination: { zipCode, district, city, state, precision },
        options,
        cheapestOptionId: cheapest?.id ?? null,
        disclaimer: isCalculated
          ? 'O frete é calculado pela tabela de preços do balcão dos Correios.'
          : null,
      };
    },
  ),

  endpoint(
    'POST /shipping/geocode-store',
    { access: 'settings.manage', body: geocodeStoreSchema },
    (call): GeocodeStoreResult => {
      const { id, zipCode } = currentStore(call);
      const cep = normalizeCep(zipCode);
      if (!cep) throw refuse.unprocessable('Cadastre o CEP da loja para localizá-la.');
      const isKnown = storeLocations.get(call.db, id)?.zipCode === cep;
      // If the postal code is unchanged, the earlier time is kept unless the request forces a new
      // one.
      if (call.body.force || !isKnown) {
        storeLocations.put(call.db, { id, zipCode: cep, geocodedAt: new Date().toISOString() });
      }
      const place = placeOf(cep);
      // `originOf` reads the stored record, so it must run after the write above. Otherwise, the
      // first answer for a new postal code would lack `geocodedAt`.
      return { ...originOf(call, place), message: messages[place.precision] };
    },
  ),
];

const messages = {
  street: 'Loja localizada pela rua.',
  city: 'Encontramos só a cidade da loja. Confira o CEP e o número.',
  state: 'Encontramos só o estado da loja. Confira o CEP.',
  none: 'Não encontramos a loja. Confira o CEP.',
};

/**
 * Returns how precisely the store's location is known. `geocodedAt` is absent if the store's postal code has changed
 * since.
 */
function originOf(call: Call, { precision }: Place): ShippingOrigin {
  const { id, zipCode } = currentStore(call);
  const location = storeLocations.get(call.db, id);
  // The record holds the normalized postal code, so the store's code is normalized too. Otherwise,
  // a mere difference in format would look like a move.
  const isCurrent = location !== undefined && location.zipCode === normalizeCep(zipCode);
  return { precision, ...(isCurrent && { geocodedAt: location.geocodedAt }) };
}

type Sent = OutputOf<typeof shippingSimulateSchema>;

/** Maximum number of pieces in one simulated shipment. */
const mostBoxes = 2_000;

/**
 * Returns the boxes to ship, one for each piece, with weight and size of the product. If the product has no weight or
 * size, that of the store's default package is used.
 */
function boxesOf(
  call: Call,
  { items, package: parcel }: Sent,
  usual: PackageDimensions,
): PackageDimensions[] {
  // A package in the request takes precedence over the items. Its `quantity` becomes that many
  // equal boxes.
  if (parcel) {
    const { quantity, ...box } = parcel;
    return Array.from({ length: quantity }, () => box);
  }
  if (!items) return [usual];
  // Quantities may be fractions, but boxes can't: 2.5 counts as 3 boxes. `worthOf` still charges
  // for 2.5.
  const pieces = items.map(({ productId, quantity }) => ({
    product: call.find(products, productId),
    count: Math.ceil(quantity),
  }));
  // This check comes before the boxes are created, so a huge quantity can't fill the memory.
  if (sumOf(pieces, ({ count }) => count) > mostBoxes) {
    throw refuse.unprocessable('São peças demais para um envio só. Simule com menos.');
  }
  return pieces.flatMap(({ product, count }) => {
    const { weightGrams, lengthCm, widthCm, heightCm } = product ?? {};
    // The three sides are replaced together or not at all. Mixing a product's length with the
    // default width would describe a box that doesn't exist. A side of 0 counts as missing.
    const hasSides = lengthCm && widthCm && heightCm;
    const box = {
      ...usual,
      ...(weightGrams && { weightGrams }),
      ...(hasSides && { lengthCm, widthCm, heightCm }),
    };
    return Array.from({ length: count }, () => box);
  });
}

/**
 * Returns the value of the goods at the prices charged. Products that aren't found add 0, and so
 * does a request without items. The result decides about free delivery and the declared value.
 */
function worthOf(call: Call, { items = [] }: Sent): number {
  return sumOf(items, ({ productId, variantId, quantity }) => {
    const product = call.find(products, productId);
    const variant = product?.variants.find(({ id }) => id === variantId);
    return product ? lineTotalCents(quantity, chargedPriceCents(product, variant)) : 0;
  });
}
