/*
 * Turns the delivery data of an order into the Portuguese texts that the delivery card shows and
 * the tracking message sends. The functions are pure: they read the order or the quote and return
 * strings or rows, and missing parts are dropped instead of shown as blanks. `deliveryMethodLabel`
 * also serves `additionalDeliveryNotes`, which hides notes that would repeat it. The second half
 * builds the freight explanation as label and value pairs.
 */
import {
  countLabel,
  type DeliveryAddress,
  entryOf,
  formatMoney,
  formatOrderNumber,
  greeting,
  joined,
  type Order,
  type ShippingQuote,
  storeNameWithNoun,
} from '@torvi/contracts';

/**
 * Partial, so that an address with only a few known fields can be formatted too.
 */
type Address = Partial<DeliveryAddress> | null;

/**
 * Eight digits get a hyphen: 13000000 becomes 13000-000. Text in another form is returned
 * unchanged.
 */
const hyphenated = (zipCode: string | null | undefined) =>
  zipCode?.replace(/^(\d{5})(\d{3})$/, '$1-$2');

/** Formats an address in up to three lines, as on an envelope. */
export function addressLines(address: Address): string[] {
  if (!address) return [];
  const { street, number, complement, district, city, state, zipCode, reference } = address;
  // Each line is joined from the parts that exist, and a line with none of them is empty and
  // filtered out. The blank checks on the zip code and reference keep their prefixes from standing
  // alone.
  return [
    joined(', ', [street, number, complement]),
    joined(', ', [district, joined('/', [city, state])]),
    joined(' · ', [
      zipCode?.trim() && `CEP ${hyphenated(zipCode)}`,
      reference?.trim() && `Ref.: ${reference}`,
    ]),
  ].filter(Boolean);
}

/**
 * Returns a link that searches for the address on Google Maps. Complement and reference are left out, since they make
 * the search less accurate.
 */
export function mapSearchLink(address: Address): string | undefined {
  if (!address) return undefined;
  const { street, number, district, city, state, zipCode } = address;
  const query = joined(', ', [
    joined(', ', [street, number]),
    district,
    joined(' - ', [city, state]),
    hyphenated(zipCode),
  ]);
  // Without this check, an address with no searchable part would open an empty search.
  if (!query) return undefined;
  return `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(query)}`;
}

const optionLabels: Readonly<Record<string, string>> = {
  pac: 'Correios PAC',
  sedex: 'Correios SEDEX',
  local: 'Entrega própria (motoboy)',
  pickup: 'Retirada na loja',
};

type Delivered = Pick<Order, 'deliveryType' | 'shippingMethod' | 'shippingQuote'>;

export function deliveryMethodLabel(order: Delivered): string {
  const { deliveryType, shippingMethod, shippingQuote } = order;
  // The option in the quote takes precedence over the order's own shipping method.
  const option = shippingQuote?.optionId ?? shippingMethod ?? '';
  const known = entryOf(optionLabels, option);
  if (known) return known;
  // The bare label "Entrega" says too little, so it is skipped in favor of the text for the
  // delivery type below.
  if (shippingQuote?.label && shippingQuote.label !== 'Entrega') return shippingQuote.label;
  if (deliveryType === 'pickup') return 'Retirada na loja';
  if (deliveryType === 'delivery') return 'Entrega própria (motoboy)';
  return deliveryType === 'shipping' ? 'Envio' : 'Retirado na hora';
}

/** Formats the delivery time: "de 2 a 4 dias úteis". Empty: unknown. */
export function etaText(eta: ShippingQuote['etaDays']): string {
  if (!eta) return '';
  // 1 to 1 gives "1 dia útil"; 2 to 4 gives "de 2 a 4 dias úteis".
  return eta.min === eta.max
    ? countLabel(eta.min, 'dia útil', 'dias úteis')
    : `de ${eta.min} a ${eta.max} dias úteis`;
}

/** Returns the delivery notes. Null: there are none, or they only repeat the delivery method that the card shows. */
export function additionalDeliveryNotes(
  order: Delivered & Pick<Order, 'deliveryNotes'>,
): string | null {
  const { deliveryNotes: notes, shippingQuote } = order;
  if (!notes) return null;
  // The method label is compared without regard to capitals, so "ENTREGA própria (motoboy)" is
  // hidden under that method.
  const isRepeated =
    (shippingQuote?.label && notes.startsWith(shippingQuote.label)) ||
    notes.toLowerCase() === deliveryMethodLabel(order).toLowerCase() ||
    notes === 'Retirada na loja';
  return isRepeated ? null : notes;
}

/**
 * Adds the right preposition to a carrier: "por Jadlog", "pelos Correios", "pelo motoboy". An article that the user
 * typed is kept: "a Bia" becomes "pela Bia".
 */
function byCarrier(carrier: string): string {
  // The article must be followed by a space, so a name that merely begins with "a" or "o" isn't
  // split. When nothing matches, the empty array leaves `article` undefined.
  const [, article, name] = /^([ao]s?)\s+(.+)/i.exec(carrier) ?? [];
  if (article) return `pel${article.toLowerCase()} ${name}`;
  // Captures the plural "s" of "Correios". The lookahead rejects longer words that only begin this
  // way.
  const [, plural] = /^(?:correio|motoboy)(s?)(?!\p{L})/iu.exec(carrier) ?? [];
  // A singular match captures an empty string, so the test must be for undefined: "correio" gives
  // "pelo correio", while a falsy check would give "por correio".
  return plural === undefined ? `por ${carrier}` : `pelo${plural.toLowerCase()} ${carrier}`;
}

export function trackingMessage(
  order: Pick<
    Order,
    'number' | 'customerName' | 'carrier' | 'trackingCode' | 'shippingQuote' | 'publicUrl'
  >,
  { storeName, correiosUrl }: { storeName: string; correiosUrl: string },
): string {
  const { carrier, trackingCode, shippingQuote, publicUrl } = order;
  // The service name is added in parentheses only for the two postal options.
  const isByPost = shippingQuote?.optionId === 'pac' || shippingQuote?.optionId === 'sedex';
  const service = isByPost ? ` (${shippingQuote.label})` : '';
  const number = formatOrderNumber(order.number);
  const by = carrier ? ` ${byCarrier(carrier)}` : '';
  // The site of the Correios is offered only when the carrier is exactly "Correios"; other
  // spellings get the code without that line. The empty entry leaves a blank line before the link
  // to the order.
  return [
    `${greeting(order.customerName)} Seu pedido ${number} da ${storeNameWithNoun(storeName)} foi enviado${by}${service}.`,
    `Código de rastreio: ${trackingCode ?? ''}`,
    ...(carrier === 'Correios' ? [`Rastreie no site dos Correios: ${correiosUrl}`] : []),
    '',
    `Acompanhe o pedido: ${publicUrl}`,
  ].join('\n');
}

// The rest of this file explains how a delivery fee was calculated.

const methodTexts: Readonly<Record<string, string>> = {
  pickup: 'Retirada na loja, sem custo',
  fixed: 'Taxa fixa da loja',
  zones: 'Taxa por bairro ou região',
  distance: 'Entrega própria cobrada por distância',
  free: 'Entrega grátis',
  to_agree: 'Valor a combinar com a cliente',
  calculated: 'Correios, no método oficial de cálculo',
};

const precisionTexts: Readonly<Record<string, string>> = {
  street: 'Pela rua',
  city: 'Pelo centro da cidade (aproximada)',
  state: 'Só pelo estado (aproximada)',
  none: 'Sem localização',
};

/**
 * The digits are a maximum, so trailing zeros are dropped: 3.4 gives "3,4" and 3 gives "3".
 */
const decimal = (value: number, digits: number) =>
  value.toLocaleString('pt-BR', { maximumFractionDigits: digits });

const kmText = (km: number) => `${decimal(km, 1)} km`;

/**
 * 800 stays "800 g", while 1,250 is divided by 1,000 and becomes "1,25 kg".
 */
export const weightText = (grams: number) =>
  grams < 1_000 ? `${decimal(grams, 0)} g` : `${decimal(grams / 1_000, 2)} kg`;

export interface BreakdownRow {
  label: string;
  value: string;
}

export function freightBreakdownRows(quote: ShippingQuote): BreakdownRow[] {
  const { breakdown, rule, chargedCents, destination } = quote;
  const { method, distanceKm, roadKm, billedWeightG, tableCents } = breakdown;
  // The coupon amount counts only when the coupon gave free shipping; a null amount counts as
  // zero, which hides the row.
  const couponCents = quote.couponFreeShipping ? (quote.couponShippingDiscountCents ?? 0) : 0;
  // False when the distance is unknown, and the row is then dropped. With a road distance too, the
  // straight line moves into parentheses.
  const straight = distanceKm !== null && `${kmText(distanceKm)} em linha reta`;
  // The state is shown only after a city, never by itself.
  const place = joined(', ', [
    joined('/', [destination.city, destination.city && destination.state]),
    destination.zipCode && `CEP ${destination.zipCode}`,
  ]);
  // The order here is the order on screen. A value that doesn't apply is false or empty. The rule
  // label may read "undefined" when there is no rule, but its value is then false, so that row
  // never appears.
  const rows: [string, string | false][] = [
    ['Forma de cálculo', entryOf(methodTexts, method) ?? quote.label],
    [
      'Distância',
      straight && roadKm !== null ? `${kmText(roadKm)} de rua (${straight})` : straight,
    ],
    ['Peso cobrado', billedWeightG !== null && weightText(billedWeightG)],
    [
      method === 'calculated' ? 'Valor da tabela' : 'Valor calculado',
      tableCents !== null && formatMoney(tableCents),
    ],
    [
      `Regra: ${rule?.name}`,
      rule !== null && rule.discountCents > 0 && `−${formatMoney(rule.discountCents)}`,
    ],
    ['Cupom de frete grátis', couponCents > 0 && `−${formatMoney(couponCents)}`],
    ['Valor cobrado', chargedText(quote.toAgree, chargedCents)],
    ['Prazo', etaText(quote.etaDays)],
    ['Destino', place],
    ['Localização do destino', entryOf(precisionTexts, destination.precision) ?? 'Sem localização'],
  ];
  // Drops the rows without a value, so callers get only strings to show.
  return rows.flatMap(([label, value]) => (value ? [{ label, value }] : []));
}

function chargedText(toAgree: boolean, chargedCents: number): string {
  // Checked before the amount, so a fee still to be agreed isn't shown as "Grátis" when it is
  // zero.
  if (toAgree) return 'A combinar';
  return chargedCents === 0 ? 'Grátis' : formatMoney(chargedCents);
}
