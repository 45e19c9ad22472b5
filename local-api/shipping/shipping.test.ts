/*
 * Checks delivery prices through the API of one demo shop that all tests here share. Most tests
 * call `quote`, which sends the delivery settings along with the request and returns the options
 * by id: `local` for the store's own delivery, `pac` and `sedex` for the post. `own` and `byPost`
 * build those settings. The last two tests use the settings saved in the shop instead and compare
 * the simulator with the price table and with existing orders.
 */
import type {
  DeliverySettings,
  Order,
  PagedList,
  ShippingQuoteOption,
  ShippingReferenceTable,
  ShippingRule,
  ShippingSimulateRequest,
  ShippingSimulation,
} from '@torvi/contracts';
import { parseDeliverySettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

// The demo store's postal code is 01310-100, Avenida Paulista.
const shop = testShop();
/**
 * Each postal code stands for one kind of destination: the store's own street, the same city, a
 * neighbouring town, a distant city in the same state, another capital, the interior of another
 * state and the far north.
 */
const paulista = '01310-100';
const vilaMariana = '04101-300';
const santoAndre = '09015-000';
const campinas = '13010-111';
const goiania = '74015-010';
const lajinha = '36940-000';
const manaus = '69005-000';

/**
 * Input of the parser without null and undefined, so a test names only the settings it is about
 * and the parser fills in the rest.
 */
type Settings = Parameters<typeof parseDeliverySettings>[0] & object;

async function quote(
  delivery: Settings,
  request: Omit<ShippingSimulateRequest, 'delivery'>,
): Promise<Record<string, ShippingQuoteOption>> {
  const call = await shop.signedIn();
  const settings: DeliverySettings = parseDeliverySettings(delivery);
  const { body } = await call<ShippingSimulation>('POST /shipping/simulate', {
    subtotalCents: 150_00,
    ...request,
    delivery: settings,
  });
  // A missing id gives undefined, which is why the tests read the options with `?.`.
  return Object.fromEntries(body.options.map((option) => [option.id, option]));
}

const own = (settings: object) => ({ localDelivery: { enabled: true, ...settings } });
/**
 * A zone name can list several neighbourhoods, separated by a slash. Postal codes are matched to
 * zones by these names.
 */
const zones = [
  { id: 'z1', name: 'Bela Vista / Vila Mariana', feeCents: 14_00 },
  { id: 'z2', name: 'Centro', feeCents: 9_00 },
];

// Amounts are in cents, with the separator before the cents: 12_00 is 12.00. The order value is
// 150.00, so a threshold of 150_00 already makes the delivery free, 150_01 doesn't, and 0 means
// that there is no threshold.
test.each<{ what: string; settings: object; zipCode: string; more?: object; price: unknown }>([
  { what: 'one fee', settings: { feeCents: 12_00 }, zipCode: vilaMariana, price: 12_00 },
  {
    what: 'the fee of the neighbourhood of the postal code',
    settings: { feeMode: 'zones', zones },
    zipCode: vilaMariana,
    price: 14_00,
  },
  {
    what: 'the fee of the neighbourhood that was chosen',
    settings: { feeMode: 'zones', zones },
    zipCode: vilaMariana,
    more: { zoneId: 'z2' },
    price: 9_00,
  },
  // 2.94 km in a straight line are 3.8 km by road: 6.00 + 1.8 × 1.50 = 8.70, which is rounded up to 9.00.
  { what: 'the way', settings: { feeMode: 'distance' }, zipCode: vilaMariana, price: 9_00 },
  { what: 'nothing', settings: { feeMode: 'free' }, zipCode: vilaMariana, price: 0 },
  { what: 'what is agreed', settings: { feeMode: 'to_agree' }, zipCode: vilaMariana, price: null },
  {
    what: 'nothing from the threshold on',
    settings: { feeCents: 12_00, freeAboveCents: 150_00 },
    zipCode: vilaMariana,
    price: 0,
  },
  {
    what: 'the fee just below the threshold',
    settings: { feeCents: 12_00, freeAboveCents: 150_01 },
    zipCode: vilaMariana,
    price: 12_00,
  },
  {
    what: 'the fee where the threshold was emptied',
    settings: { feeCents: 12_00, freeAboveCents: 0 },
    zipCode: vilaMariana,
    price: 12_00,
  },
  {
    what: 'the fee in a neighbouring town within reach',
    settings: { feeCents: 12_00, distance: { maxKm: 30 } },
    zipCode: santoAndre,
    price: 12_00,
  },
])('the own delivery costs $what', async ({ settings, zipCode, more, price }) => {
  const { local } = await quote(own(settings), { zipCode, ...more });
  // An agreed fee has the price null but is still available, so both values are checked.
  expect([local?.available, local?.priceCents]).toEqual([true, price]);
});

test('where nobody knows the way, the fee is agreed', async () => {
  // Only the state of this postal code is known. The state's capital is near the store, but the customer may live far
  // away.
  const farAway = { zipCode: '15010-000' };
  // Even a single fee for all customers isn't promised here, because the address may lie outside
  // the radius.
  for (const settings of [{ feeCents: 12_00 }, { feeMode: 'distance' }]) {
    const { local } = await quote(own(settings), farAway);
    expect(local).toMatchObject({ priceCents: null, reason: expect.any(String) });
  }
  // A neighbouring city also has a "Centro", but the store's zone doesn't include it.
  const wide = { feeMode: 'zones', zones, distance: { maxKm: 40 } };
  // With 40 km allowed the town is within reach, so the missing price comes from the zones and not
  // from the radius.
  expect((await quote(own(wide), { zipCode: santoAndre }))['local']?.priceCents).toBeNull();
});

test('the own delivery ends at its radius, except in town', async () => {
  const { local } = await quote(own({ feeCents: 12_00 }), { zipCode: campinas });
  expect(local).toMatchObject({
    available: false,
    reason: expect.stringMatching(/^Fora do raio de entrega/),
  });
  // In the store's city but beyond the radius. A single fee still applies there, while a fee by
  // distance makes the delivery unavailable.
  const itaquera = '08210-010';
  expect((await quote(own({ feeCents: 12_00 }), { zipCode: itaquera }))['local']?.priceCents).toBe(
    12_00,
  );
  expect(
    (await quote(own({ feeMode: 'distance' }), { zipCode: itaquera }))['local']?.available,
  ).toBe(false);
});

const byPost = (calculated: object = {}) => ({
  shipping: { enabled: true, feeMode: 'calculated', calculated },
});
/**
 * Stays in the first bracket: it weighs 300 g, and its size of 20 × 15 × 5 = 1,500 cm³ counts as
 * only 250 g. The expected prices can therefore be read straight from the fares of the reference
 * table.
 */
const legging = { weightGrams: 300, lengthCm: 20, widthCm: 15, heightCm: 5 };

// The prices come from one level each: L1, E1, N3, I3 and N4. For Manaus the surcharge is added to
// N4: 41.20 × 1.2 = 49.44 for PAC and 98.60 × 1.2 = 118.32 for SEDEX.
test.each([
  { to: 'the same city', zipCode: vilaMariana, pac: 18_90, sedex: 23_50 },
  { to: 'the same state', zipCode: campinas, pac: 21_90, sedex: 31_20 },
  { to: 'another capital, 810 km away', zipCode: goiania, pac: 34_02, sedex: 77_05 },
  // Towns outside the capitals have price levels of their own, and the far north costs 20 % more.
  { to: 'the interior of another state', zipCode: lajinha, pac: 37_20, sedex: 83_40 },
  { to: 'the far north', zipCode: manaus, pac: 49_44, sedex: 118_32 },
])('a legging by post to $to', async ({ zipCode, pac, sedex }) => {
  const options = await quote(byPost(), { zipCode, package: legging });
  expect([options['pac']?.priceCents, options['sedex']?.priceCents]).toEqual([pac, sedex]);
});

test('the shop adds its own to the price of the post', async () => {
  // The percentage changes only the price of the post. The handling fee and the insurance are
  // added afterwards in full.
  const adjusted = {
    adjustPercent: -30,
    handlingFeeCents: 2_00,
    declaredValue: true,
    extraDays: 2,
  };
  const { pac } = await quote(byPost(adjusted), { zipCode: goiania, package: legging });
  // 34.02 minus 30 % is 23.81. The insurance is 2 % of 150.00 − 25.63, which is 2.49.
  expect([pac?.priceCents, pac?.estimate]).toEqual([23_81 + 2_00 + 2_49, '9 dias úteis']);
});

test('goods are insured up to what each service covers', async () => {
  const dear = { zipCode: goiania, package: legging, subtotalCents: 10_000_00 };
  const { pac, sedex } = await quote(byPost({ declaredValue: true }), dear);
  // PAC insures up to 4,668.29, SEDEX the full value.
  expect([pac?.priceCents, sedex?.priceCents]).toEqual([34_02 + 92_85, 77_05 + 199_49]);
});

test('boxes are piled up, and large ones count by their size', async () => {
  // Returns the PAC option for the legging's package with some of its values replaced.
  const charged = async (box: object) =>
    (await quote(byPost(), { zipCode: goiania, package: { ...legging, ...box } }))['pac'];
  // Three boxes of 300 g make one stack 15 cm high, and their 0.9 kg exceed the 0.75 kg that its
  // size counts for.
  expect((await charged({ quantity: 3 }))?.breakdown.notes[0]).toMatch(/^1 volume, .* 0,9 kg/);
  // A stack of 21 boxes, each 5 cm high, is higher than a parcel may be.
  expect((await charged({ quantity: 21 }))?.breakdown.notes[0]).toMatch(/^2 volumes/);
  // 60 × 50 × 11 cm are 33,000 cm³, and 6,000 cm³ count as one kilo: 5.5 kg are charged although
  // the box weighs 300 g.
  const pillow = { lengthCm: 60, widthCm: 50, heightCm: 11 };
  expect((await charged(pillow))?.breakdown.notes[0]).toMatch(/peso cobrado de 5,5 kg/);
  // A stack can be divided among several parcels, but a single box that is too large can't, so the
  // service is unavailable.
  expect(await charged({ lengthCm: 100, widthCm: 100 })).toMatchObject({ available: false });
});

/**
 * Without further values, a rule is active, applies everywhere and makes the delivery free. Each
 * case below changes only what it needs.
 */
const rule = (values: Partial<ShippingRule>) => ({ id: 'r', name: 'Regra', ...values });

// All cases start from a fee of 12.00. The radius of 3.8 km equals the rounded distance by road,
// so the bound is included. In the last case each of the first six rules fails for one reason; the
// CEP range, for example, ends one number before 04101-300. The rule for the city then fits
// despite the missing accent and wins with 5.00 over the free delivery after it.
test.each<{ what: string; rules: object[]; price: number }>([
  { what: 'free', rules: [rule({ scope: 'states', states: ['SP'] })], price: 0 },
  { what: 'half', rules: [rule({ effect: 'percent', value: 50 })], price: 6_00 },
  { what: 'never below nothing', rules: [rule({ effect: 'fixed', value: 50_00 })], price: 0 },
  {
    what: 'free within a radius, which counts the way as the fee does',
    rules: [rule({ scope: 'radius', radiusKm: 3.8 })],
    price: 0,
  },
  { what: 'never dearer', rules: [rule({ effect: 'fixed_price', value: 30_00 })], price: 12_00 },
  {
    what: 'by the first that fits',
    rules: [
      rule({ minOrderCents: 150_01 }),
      rule({ active: false }),
      rule({ endsOn: '2020-01-01' }),
      rule({ appliesTo: 'shipping' }),
      rule({ scope: 'radius', radiusKm: 1 }),
      rule({ scope: 'cep_ranges', cepRanges: [{ from: '04000000', to: '04101299' }] }),
      rule({
        scope: 'cities',
        cities: [{ city: 'sao paulo', state: 'SP' }],
        effect: 'fixed_price',
        value: 5_00,
      }),
      rule({}),
    ],
    price: 5_00,
  },
])('a rule makes the delivery $what', async ({ rules, price }) => {
  const settings = { ...own({ feeCents: 12_00 }), rules };
  const { local } = await quote(settings, { zipCode: vilaMariana });
  // Where the fixed price is higher than the fee, no rule takes effect, and the option has to
  // carry a discount of 0 all the same.
  expect(local).toMatchObject({ priceCents: price, discountCents: 12_00 - price });
});

test('the store is found by its address, and its customers may be anywhere', async () => {
  const call = await shop.signedIn();
  // Sends no delivery settings, so those saved in the shop apply.
  const simulate = (zipCode: string) =>
    call<ShippingSimulation>('POST /shipping/simulate', { zipCode });
  const { origin, destination } = (await simulate(paulista)).body;
  expect([origin.precision, destination.district]).toEqual(['street', 'Bela Vista']);
  // The hyphen may not be replaced by a space.
  expect((await simulate('01310 100')).body.error.details?.fields).toEqual({
    zipCode: 'CEP inválido. Informe os 8 números.',
  });
  expect((await call('POST /shipping/geocode-store', { force: true })).body).toMatchObject({
    precision: 'street',
    geocodedAt: expect.any(String),
  });
  const { services } = (await call<ShippingReferenceTable>('GET /shipping/table')).body;
  // The same amounts as in the quote for the capital 810 km away: the published table and the
  // simulator must agree.
  expect(services.map(({ prices }) => prices.N3?.[0])).toEqual([34_02, 77_05]);
});

test('an order keeps the fee that the simulator names for its address', async () => {
  const call = await shop.signedIn();
  const { items } = (await call<PagedList<Order>>('GET /orders?pageSize=200')).body;
  const brought = items.filter(({ deliveryType }) => deliveryType === 'delivery');
  // Without enough deliveries in the demo data, the loop below would pass without checking
  // anything.
  expect(brought.length).toBeGreaterThan(2);
  for (const { id } of brought) {
    const order = (await call<Order>(`GET /orders/${id}`)).body;
    // There is nothing to simulate for an order without a postal code.
    if (!order.deliveryAddress?.zipCode) continue;
    const { options } = (
      await call<ShippingSimulation>('POST /shipping/simulate', {
        zipCode: order.deliveryAddress.zipCode,
        subtotalCents: order.subtotalCents,
      })
    ).body;
    // The order value is sent along because the fee can depend on it. The fee charged and the
    // quote stored with the order must both equal the simulated price.
    const named = options.find(({ kind }) => kind === 'local')?.priceCents;
    expect([order.deliveryFeeCents, order.shippingQuote?.chargedCents]).toEqual([named, named]);
  }
});
