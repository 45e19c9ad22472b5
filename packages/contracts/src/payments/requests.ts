import * as v from 'valibot';
import { onlineMethods, paymentProviders } from '../orders/payments.ts';
import { choice, flag, integerFrom, optionalText, withDefault } from '../schema/pieces.ts';
import { credentialFields, credentialLengths, gatewayEnvironments } from './gateway.ts';

const methods = v.pipe(
  v.array(choice(onlineMethods)),
  v.minLength(1, 'Escolha pelo menos uma forma de pagamento.'),
  v.maxLength(10),
  v.transform((chosen) => [...new Set(chosen)]),
);
const terms = {
  methods: v.optional(methods),
  pixExpirationMinutes: v.optional(integerFrom(30, 1_440)),
  maxInstallments: v.optional(integerFrom(1, 12)),
};

const fields = v.object({
  provider: choice(paymentProviders),
  environment: withDefault(choice(gatewayEnvironments), 'production'),
  simulator: flag(false),
  credentials: withDefault(
    v.object({
      accessToken: optionalText(credentialLengths.accessToken),
      publicKey: optionalText(credentialLengths.publicKey),
      webhookSecret: optionalText(credentialLengths.webhookSecret),
      apiKey: optionalText(credentialLengths.apiKey),
    }),
    {},
  ),
  ...terms,
});
type Sent = v.InferOutput<typeof fields>;

const needs = ({ provider, simulator, credentials }: Sent, asked: Sent['provider']) =>
  !simulator && provider === asked && !credentials[credentialFields[asked]];

export const gatewayCreateSchema = v.pipe(
  fields,
  v.forward(
    v.check(
      (sent) => !needs(sent, 'mercadopago'),
      'Cole o Access Token da sua conta do Mercado Pago.',
    ),
    ['credentials', 'accessToken'],
  ),
  v.forward(
    v.check((sent) => !needs(sent, 'asaas'), 'Cole a chave de API da sua conta do Asaas.'),
    ['credentials', 'apiKey'],
  ),
);
export type GatewayCreateRequest = v.InferInput<typeof gatewayCreateSchema>;

/**
 * Changes to an account. This schema isn't derived from the one above, because its default values would clear
 * credentials that weren't sent.
 */
export const gatewayChangeSchema = v.object({
  ...terms,
  isActive: v.optional(v.boolean()),
  publicKey: v.optional(optionalText(credentialLengths.publicKey)),
  webhookSecret: v.optional(optionalText(credentialLengths.webhookSecret)),
  rotateWebhook: v.optional(v.boolean()),
  credentials: v.optional(
    v.object({
      accessToken: v.optional(optionalText(credentialLengths.accessToken)),
      apiKey: v.optional(optionalText(credentialLengths.apiKey)),
    }),
  ),
});
export type GatewayChangeRequest = v.InferInput<typeof gatewayChangeSchema>;
