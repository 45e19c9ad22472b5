/*
 * Sets the shape, limits and defaults of a store's payment settings: the accepted methods, the
 * store's own PIX key and online payments. The schemas nest into `paymentSettingsSchema`, where
 * each part has a default, so an empty object parses to complete settings. The built-in methods
 * come from `method`, which supplies neutral terms and lets each entry name only what differs.
 */
import * as v from 'valibot';
import {
  maxPixCityLength,
  maxPixKeyLength,
  maxPixNameLength,
  paymentMethodTypes,
  paymentProviders,
  pixKeyTypes,
} from '../orders/payments.ts';
import {
  choice,
  flag,
  idField,
  integerFrom,
  maxAmountLabelLength,
  numberFrom,
  text,
  wholeNumber,
  withDefault,
} from '../schema/pieces.ts';

const shortText = v.pipe(
  v.string(),
  v.minLength(1, 'Campo obrigatório'),
  v.maxLength(maxAmountLabelLength),
);
/**
 * Null while no finance account is assigned.
 */
const accountId = withDefault(v.nullable(idField), null);
/**
 * Shared by the PIX, card and boleto fields, so each of them can name a different provider or
 * none.
 */
const provider = withDefault(v.nullable(choice(paymentProviders)), null);

/**
 * `id`, `type` and `label` have no default. If a stored method lacks one, `parseSettingsSection`
 * drops that method and keeps the others.
 */
const paymentMethodSchema = v.object({
  id: shortText,
  type: choice(paymentMethodTypes),
  label: shortText,
  enabled: flag(true),
  feePercent: withDefault(numberFrom(0, 100), 0),
  feeFixedCents: withDefault(wholeNumber, 0),
  maxInstallments: withDefault(integerFrom(1, 24), 1),
  daysToReceive: withDefault(integerFrom(0, 120), 0),
  /** Finance account that receives the money. */
  accountId,
});
export type PaymentMethod = v.InferOutput<typeof paymentMethodSchema>;

/**
 * Used when `methods` is absent; a stored empty list is valid and stays empty. `fiado` has the
 * same type as `creditMethod`, so the type alone doesn't tell them apart.
 */
export const defaultPaymentMethods: readonly PaymentMethod[] = [
  method('cash', 'cash', 'Dinheiro'),
  method('pix', 'pix', 'Pix'),
  method('debit', 'debit_card', 'Cartão de débito', { feePercent: 1.99, daysToReceive: 1 }),
  method('credit', 'credit_card', 'Cartão de crédito', {
    feePercent: 4.99,
    maxInstallments: 12,
    daysToReceive: 30,
  }),
  method('fiado', 'store_credit', 'Fiado'),
];

/**
 * Payment with credit that the customer has at the store, for example from returned goods. This method isn't in the
 * store's settings. The app offers it whenever the customer has credit.
 */
export const creditMethod: PaymentMethod = method(
  'credito-na-loja',
  'store_credit',
  'Crédito na loja',
);

/**
 * Must stay a hoisted function declaration, because the constants above call it while the module
 * loads.
 */
function method(
  id: string,
  type: PaymentMethod['type'],
  label: string,
  terms: Partial<PaymentMethod> = {},
): PaymentMethod {
  // `terms` comes last so that it overrides the neutral values: debit gets a fee of 1.99 instead
  // of 0 but keeps 1 instalment.
  return {
    id,
    type,
    label,
    enabled: true,
    feePercent: 0,
    feeFixedCents: 0,
    maxInstallments: 1,
    daysToReceive: 0,
    accountId: null,
    ...terms,
  };
}

/** Store's own PIX key, from which the app builds payment codes without a payment provider. */
const pixSettingsSchema = v.object({
  enabled: flag(false),
  keyType: withDefault(choice(pixKeyTypes), 'random'),
  key: withDefault(text(maxPixKeyLength), ''),
  merchantName: withDefault(text(maxPixNameLength), ''),
  merchantCity: withDefault(text(maxPixCityLength), ''),
});
export type PixSettings = v.InferOutput<typeof pixSettingsSchema>;

/**
 * An unpaid order's time limit runs from 15 minutes to 10,080, which is 7 days.
 */
const onlinePaymentSettingsSchema = v.object({
  enabled: flag(false),
  pixProvider: provider,
  cardProvider: provider,
  boletoProvider: provider,
  pixDiscountPercent: withDefault(numberFrom(0, 30), 0),
  expireUnpaidAfterMinutes: withDefault(integerFrom(15, 10_080), 60),
  allowPayLater: flag(true),
  providerAccounts: withDefault(v.object({ mercadopago: accountId, asaas: accountId }), {}),
});
export type OnlinePaymentSettings = v.InferOutput<typeof onlinePaymentSettingsSchema>;

/**
 * The defaults are spread into a new array because the schema's type is a mutable list and
 * `defaultPaymentMethods` is readonly.
 */
export const paymentSettingsSchema = v.object({
  methods: withDefault(v.pipe(v.array(paymentMethodSchema), v.maxLength(30)), [
    ...defaultPaymentMethods,
  ]),
  pix: withDefault(pixSettingsSchema, {}),
  online: withDefault(onlinePaymentSettingsSchema, {}),
});
export type PaymentSettings = v.InferOutput<typeof paymentSettingsSchema>;
