import type { OnlinePaymentSettings } from '../company/paymentSettings.ts';
import {
  type OnlinePaymentMethod,
  onlineMethods,
  type PaymentProvider,
} from '../orders/payments.ts';

export const gatewayEnvironments = ['sandbox', 'production'] as const;
export type GatewayEnvironment = (typeof gatewayEnvironments)[number];

/** The store's account at a payment provider. Its credentials never leave the server. */
export interface PaymentGateway {
  id: string;
  provider: PaymentProvider;
  environment: GatewayEnvironment;
  /** True: payments are simulated, without a real provider. */
  simulated: boolean;
  /** False: paused, so the catalogue doesn't offer its payment methods. */
  isActive: boolean;
  accountName: string | null;
  accountEmail: string | null;
  /** Last characters of the credential, so that the user can recognise it. */
  credentialHint: string;
  publicKey: string | null;
  /** True: a secret is stored for checking the signatures of the provider's webhooks. */
  hasWebhookSecret: boolean;
  webhookUrl: string;
  methods: OnlinePaymentMethod[];
  pixExpirationMinutes: number;
  /** Largest number of instalments on the provider's page. 1: a single payment only. */
  maxInstallments: number;
  lastCheckedAt: string | null;
  lastError: string | null;
}

export interface PaymentGatewayList {
  gateways: PaymentGateway[];
  simulatorAvailable: boolean;
  online: Pick<OnlinePaymentSettings, 'enabled'>;
}

export interface GatewayConnectResult {
  gateway: PaymentGateway;
  webhook: { url: string; instructions: readonly string[] };
}

export interface GatewayTestResult {
  ok: boolean;
  message: string;
  gateway: PaymentGateway;
}

/** First characters of the providers' credentials. They show whether a credential is for tests or for real payments. */
export const credentialPrefixes = {
  mercadopago: { production: 'APP_USR-', sandbox: 'TEST-' },
  asaas: { production: '$aact_prod_', sandbox: '$aact_hmlg_' },
} as const satisfies Record<PaymentProvider, Record<GatewayEnvironment, string>>;

/** Request field that holds each provider's credential. */
export const credentialFields = {
  mercadopago: 'accessToken',
  asaas: 'apiKey',
} as const satisfies Record<PaymentProvider, string>;

export const credentialLengths = {
  accessToken: 500,
  publicKey: 200,
  webhookSecret: 200,
  apiKey: 500,
} as const;

/** Instructions for setting up webhooks at Mercado Pago. */
export const webhookSteps: readonly string[] = [
  'No Mercado Pago, abra Suas integrações e escolha a sua aplicação.',
  'Em Webhooks, clique em Configurar notificações, cole a URL no modo produção e marque o evento Pagamentos.',
  'Salve e copie a assinatura secreta que aparecer. Cole abaixo.',
];

/** Settings field that holds the provider of each payment method. */
export const onlineMethodSlots = {
  pix: 'pixProvider',
  credit_card: 'cardProvider',
  boleto: 'boletoProvider',
} as const satisfies Record<OnlinePaymentMethod, keyof OnlinePaymentSettings>;

/**
 * Makes a newly connected provider responsible for its payment methods, except those that already have a provider.
 * Returns the changed settings.
 */
export function assignGatewaySlots(
  online: OnlinePaymentSettings,
  { provider, methods }: Pick<PaymentGateway, 'provider' | 'methods'>,
): OnlinePaymentSettings {
  const free = methods.map((method) => onlineMethodSlots[method]).filter((slot) => !online[slot]);
  return { ...online, ...Object.fromEntries(free.map((slot) => [slot, provider])) };
}

/** Removes a provider from all payment methods for which it was responsible. Returns the changed settings. */
export function releaseGatewaySlots(
  online: OnlinePaymentSettings,
  provider: PaymentProvider,
): OnlinePaymentSettings {
  const held = onlineMethods
    .map((method) => onlineMethodSlots[method])
    .filter((slot) => online[slot] === provider);
  return { ...online, ...Object.fromEntries(held.map((slot) => [slot, null])) };
}
