/*
 * Locates a Brazilian postal code without a network call: first in a table of example addresses,
 * then by the range that contains its first five digits. Both ways give a `Place`, whose
 * `precision` tells how much of it is known. Its coordinates go to `kmBetween`, whose distance the
 * shipping quotes use. The simulated postal code service reads the same address table, so both
 * agree on an address.
 */
import { type GeocodePrecision, type StateCode, stateCapitals } from '@torvi/contracts';

interface KnownAddress {
  street: string;
  district: string;
  city: string;
  state: StateCode;
  /** Latitude and longitude in degrees. */
  at: readonly [number, number];
}

/**
 * The last two arguments are latitude and longitude, in this order. The rest parameter collects
 * them into the pair `at`.
 */
const address = (
  street: string,
  district: string,
  city: string,
  state: StateCode,
  ...at: [number, number]
): KnownAddress => ({ street, district, city, state, at });

/** Example addresses by postal code (CEP). */
export const knownAddresses: Readonly<Partial<Record<string, KnownAddress>>> = {
  '01310100': address('Avenida Paulista', 'Bela Vista', 'São Paulo', 'SP', -23.5646, -46.6527),
  '01414001': address('Rua Haddock Lobo', 'Cerqueira César', 'São Paulo', 'SP', -23.5609, -46.6661),
  '04101300': address('Rua Vergueiro', 'Vila Mariana', 'São Paulo', 'SP', -23.5869, -46.6373),
  '04538133': address(
    'Avenida Brigadeiro Faria Lima',
    'Itaim Bibi',
    'São Paulo',
    'SP',
    -23.5859,
    -46.6826,
  ),
  '08210010': address(
    'Rua Augusto Carlos Bauman',
    'Itaquera',
    'São Paulo',
    'SP',
    -23.5366,
    -46.4556,
  ),
  '09015000': address(
    'Rua Coronel Oliveira Lima',
    'Centro',
    'Santo André',
    'SP',
    -23.6583,
    -46.5286,
  ),
  '13010111': address('Avenida Francisco Glicério', 'Centro', 'Campinas', 'SP', -22.9056, -47.0608),
  '20040020': address('Avenida Rio Branco', 'Centro', 'Rio de Janeiro', 'RJ', -22.9068, -43.1775),
  '22070900': address(
    'Avenida Atlântica',
    'Copacabana',
    'Rio de Janeiro',
    'RJ',
    -22.9767,
    -43.1896,
  ),
  '30130010': address('Avenida Afonso Pena', 'Centro', 'Belo Horizonte', 'MG', -19.9208, -43.9378),
  // A small town, where all streets have the same postal code.
  '36940000': address('', '', 'Lajinha', 'MG', -20.1508, -41.6228),
  '40020000': address('Praça da Sé', 'Centro', 'Salvador', 'BA', -12.9737, -38.5116),
  '69900062': address('Rua Benjamin Constant', 'Centro', 'Rio Branco', 'AC', -9.9747, -67.8103),
  '74015010': address('Avenida Goiás', 'Setor Central', 'Goiânia', 'GO', -16.6799, -49.255),
  '80010010': address('Rua XV de Novembro', 'Centro', 'Curitiba', 'PR', -25.4309, -49.2713),
  '90010150': address(
    'Rua dos Andradas',
    'Centro Histórico',
    'Porto Alegre',
    'RS',
    -30.0303,
    -51.2317,
  ),
};

/**
 * Ranges of postal codes in ascending order, by their first five digits: where the range begins, its state, and where
 * the codes of the state's capital end.
 */
const ranges: readonly (readonly [from: string, state: StateCode, capitalUntil?: string])[] = [
  ['01000', 'SP', '05999'],
  ['20000', 'RJ', '23799'],
  ['29000', 'ES', '29099'],
  ['30000', 'MG', '31999'],
  ['40000', 'BA', '42599'],
  ['49000', 'SE', '49098'],
  ['50000', 'PE', '52999'],
  ['57000', 'AL', '57099'],
  ['58000', 'PB', '58099'],
  ['59000', 'RN', '59161'],
  ['60000', 'CE', '61599'],
  ['64000', 'PI', '64099'],
  ['65000', 'MA', '65109'],
  ['66000', 'PA', '66999'],
  ['68900', 'AP', '68911'],
  ['69000', 'AM', '69099'],
  ['69300', 'RR', '69339'],
  ['69400', 'AM'],
  ['69900', 'AC', '69924'],
  ['70000', 'DF', '72799'],
  ['72800', 'GO'],
  ['73000', 'DF', '73699'],
  ['73700', 'GO'],
  ['74000', 'GO', '74899'],
  ['74900', 'GO'],
  ['76800', 'RO', '76834'],
  ['77000', 'TO', '77249'],
  ['78000', 'MT', '78109'],
  ['79000', 'MS', '79124'],
  ['80000', 'PR', '82999'],
  ['88000', 'SC', '88099'],
  ['90000', 'RS', '91999'],
];

export interface Place {
  precision: GeocodePrecision;
  district: string | null;
  city: string | null;
  state: StateCode | null;
  /** Latitude and longitude. If only the state is known, those of its capital. Absent: nothing is known. */
  at?: readonly [number, number];
}

/** Returns what is known about a postal code of eight digits: its street, its city or only its state. */
export function placeOf(zipCode: string | null): Place {
  // Has no `at`, so callers can't calculate a distance from it. Shipping by post is then refused
  // instead of priced from a wrong place.
  const nowhere: Place = { precision: 'none', district: null, city: null, state: null };
  if (!zipCode) return nowhere;
  // The keys are digits only. With a hyphen, `01310-100` would miss its street here and be found
  // only as a city, by its range.
  const known = knownAddresses[zipCode];
  if (known) {
    const { street, district, city, state, at } = known;
    // An empty street lowers the precision. For example, `36940000` gives `city` and a null
    // district, because its street and district are empty.
    return { precision: street ? 'street' : 'city', district: district || null, city, state, at };
  }
  const prefix = zipCode.slice(0, 5);
  // Takes the last range that begins at or before the prefix, so the table must stay in ascending
  // order. Comparing as text works because both sides have five digits. For example, `69350` falls
  // into the range from `69300` (RR), but after the end of its capital, `69339`, so only the state
  // is known. A prefix below `01000` finds no range.
  const [, uf, capitalUntil = ''] = ranges.findLast(([from]) => from <= prefix) ?? [];
  const capital = stateCapitals.find((each) => each.uf === uf);
  if (!capital) return nowhere;
  // A range without an end for the capital has `''` here, which sorts before every prefix, so its
  // codes never count as the capital.
  const isCapital = prefix <= capitalUntil;
  // Outside the capital, its coordinates stand for the whole state. The city stays null, so that
  // the address isn't mistaken for one in the capital, which would give it local prices.
  return {
    precision: isCapital ? 'city' : 'state',
    district: null,
    city: isCapital ? capital.city : null,
    state: capital.uf,
    at: [capital.latitude, capital.longitude],
  };
}

const earthRadiusKm = 6_371;

/** Returns the distance between two places in a straight line. */
export function kmBetween(
  [latitude, longitude]: readonly [number, number],
  [otherLatitude, otherLongitude]: readonly [number, number],
): number {
  // `Math.sin` and `Math.cos` expect radians, but places are stored in degrees.
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const height = Math.sin(radians(otherLatitude - latitude) / 2) ** 2;
  const width = Math.sin(radians(otherLongitude - longitude) / 2) ** 2;
  // This is the haversine formula. The cosines shrink the east-west part, because meridians come
  // closer together towards the poles. Two points on the same meridian, one degree of latitude
  // apart, give about 111.2 km.
  const part = height + Math.cos(radians(latitude)) * Math.cos(radians(otherLatitude)) * width;
  return 2 * earthRadiusKm * Math.asin(Math.sqrt(part));
}
