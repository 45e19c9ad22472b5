/*
 * Builds the price table of the counter once, when the module loads. For each price level only the
 * fare up to 300 g is written down; `pricesOf` derives the heavier brackets, the price of an
 * additional kilo and the delivery times from it. `levelsOf` reads the distance bands from
 * `postalShippingRules`, so the level codes it numbers have to match the keys of the fares. The
 * surcharge for the far north only appears in the notes; the prices in the table don't contain it.
 */
import {
  type PostalLevelCode,
  type PostalServicePrices,
  postalShippingRules,
  type ShippingReferenceTable,
} from '@torvi/contracts';

/**
 * Paired with `growth` by position: both lists need the same length and order, the lightest
 * bracket first.
 */
const brackets = [
  { label: 'Até 300 g', upToGrams: 300 },
  { label: 'Até 500 g', upToGrams: 500 },
  { label: 'Até 1 kg', upToGrams: 1_000 },
  { label: 'Até 2 kg', upToGrams: 2_000 },
  { label: 'Até 3 kg', upToGrams: 3_000 },
  { label: 'Até 5 kg', upToGrams: 5_000 },
  { label: 'Até 10 kg', upToGrams: 10_000 },
];
/** Price of each weight bracket in relation to the first. */
const growth = [1, 1.06, 1.18, 1.42, 1.68, 2.15, 3.4];

/** Price in cents and delivery time in working days for parcels of up to 300 g, by price level. */
type Fares = Partial<Record<PostalLevelCode, readonly [cents: number, days: number]>>;

const pac: Fares = {
  L1: [1_890, 3],
  E1: [2_190, 4],
  E2: [2_360, 5],
  E3: [2_540, 6],
  E4: [2_730, 7],
  N1: [2_680, 5],
  N2: [3_050, 6],
  N3: [3_402, 7],
  N4: [4_120, 9],
  I1: [2_790, 6],
  I2: [3_240, 7],
  I3: [3_720, 8],
  I4: [4_480, 10],
};

const sedex: Fares = {
  L1: [2_350, 1],
  E1: [3_120, 1],
  E2: [3_640, 2],
  E3: [4_180, 2],
  E4: [4_760, 3],
  N1: [5_230, 1],
  N2: [6_410, 2],
  N3: [7_705, 2],
  N4: [9_860, 3],
  I1: [5_480, 2],
  I2: [6_890, 3],
  I3: [8_340, 3],
  I4: [10_450, 4],
};

/**
 * For PAC at level N3, 3,402 cents become 3,402 × 1.06 = 3,606 in the bracket up to 500 g, and an
 * additional kilo costs 3,402 × 0.24 = 816, each rounded to whole cents.
 */
function pricesOf(key: 'pac' | 'sedex', label: string, fares: Fares): PostalServicePrices {
  // The columns follow the order in which the fares are written above.
  const levels = Object.entries(fares) as [PostalLevelCode, readonly [number, number]][];
  const table = <Value>(partOf: (cents: number, days: number) => Value) =>
    Object.fromEntries(levels.map(([code, fare]) => [code, partOf(...fare)]));
  return {
    key,
    label,
    columns: levels.map(([code]) => code),
    brackets,
    prices: table((cents) => growth.map((factor) => Math.round(cents * factor))),
    extraKgCents: table((cents) => Math.round(cents * 0.24)),
    etaDays: table((_cents, days) => days),
  };
}

/**
 * Numbers the levels of a family from 1. The null added at the end is the last level, which has no
 * upper bound: three bounds give four levels, and an empty list still gives one.
 */
const levelsOf = (family: 'L' | 'E' | 'N' | 'I') =>
  postalShippingRules.levelBandsKm[family]
    .map((bound): number | null => (Number.isFinite(bound) ? bound : null))
    .concat(null)
    .map((upToKm, index) => ({ code: `${family}${index + 1}` as PostalLevelCode, upToKm }));

/** Surcharge for the far north, in percent of the price, and its additional delivery time in working days. */
export const remoteSurcharge = { percent: 20, days: 4 };

export const referenceTable: ShippingReferenceTable = {
  table: {
    label: 'Tabela de referência do balcão',
    validFrom: '2026-10-01',
    notes: [
      'Preços de balcão, para pagamento na hora da postagem.',
      'Acima de 10 kg, soma-se o preço de cada quilo adicional.',
      `De e para Amazonas, Roraima, Amapá e Acre, o preço sobe ${remoteSurcharge.percent}% e o prazo, ${remoteSurcharge.days} dias úteis.`,
    ],
  },
  services: [pricesOf('pac', 'PAC', pac), pricesOf('sedex', 'SEDEX', sedex)],
  zones: [
    { family: 'L', label: 'Local', description: 'Dentro da mesma cidade.', levels: levelsOf('L') },
    {
      family: 'E',
      label: 'Estadual',
      description: 'Entre cidades do mesmo estado.',
      levels: levelsOf('E'),
    },
    {
      family: 'N',
      label: 'Entre capitais',
      description: 'De uma capital de estado para outra.',
      levels: levelsOf('N'),
    },
    {
      family: 'I',
      label: 'Interestadual',
      description: 'Entre estados, com pelo menos uma cidade do interior.',
      levels: levelsOf('I'),
    },
  ],
  sources: [{ label: 'Tabela de preços do balcão', url: 'https://correios.example/tabela' }],
};
