import type { OnlinePaymentSettings } from '../company/paymentSettings.ts';
import {
  type OnlinePaymentMethod,
  onlineMethods,
  type PaymentProvider,
} from '../orders/payments.ts';

export const gatewayEnvironments = ['sandbox', 'production'] as const;
export type GatewayEnvironment = (typeof gatewayEnvironments)[number];

/** The store's own account at a payment provider. Its credentials never leave the server. */
export interface PaymentGateway {
  id: string;
  provider: PaymentProvider;
  environment: GatewayEnvironment;
  /** There is no provider behind it: payments are only played. */
  simulated: boolean;
  /** While it is paused, the site doesn't offer its methods. */
  isActive: boolean;
  accountName: string | null;
  accountEmail: string | null;
  /** The end of the credential, to tell one from another. */
  credentialHint: string;
  /** No secret. */
  publicKey: string | null;
  /** Notices of payments are checked with a secret of their own. */
  hasWebhookSecret: boolean;
  webhookUrl: string;
  methods: OnlinePaymentMethod[];
  pixExpirationMinutes: number;
  /** On the provider's own page; 1 is a single payment. */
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

/** How the providers' credentials begin, which tells those for tests from the real ones. */
export const credentialPrefixes = {
  mercadopago: { production: 'APP_USR-', sandbox: 'TEST-' },
  asaas: { production: '$aact_prod_', sandbox: '$aact_hmlg_' },
} as const satisfies Record<PaymentProvider, Record<GatewayEnvironment, string>>;

/** Under which name a request carries the credential that each provider asks for. */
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

/** How a shop has Mercado Pago send its notices of payments. */
export const webhookSteps: readonly string[] = [
  'No Mercado Pago, abra Suas integrações e escolha a sua aplicação.',
  'Em Webhooks, clique em Configurar notificações, cole a URL no modo produção e marque o evento Pagamentos.',
  'Salve e copie a assinatura secreta que aparecer. Cole abaixo.',
];

/** Where the settings say who receives each method. */
export const onlineMethodSlots = {
  pix: 'pixProvider',
  credit_card: 'cardProvider',
  boleto: 'boletoProvider',
} as const satisfies Record<OnlinePaymentMethod, keyof OnlinePaymentSettings>;

/** A new account receives what nobody receives yet. */
export function assignGatewaySlots(
  online: OnlinePaymentSettings,
  { provider, methods }: Pick<PaymentGateway, 'provider' | 'methods'>,
): OnlinePaymentSettings {
  const free = methods.map((method) => onlineMethodSlots[method]).filter((slot) => !online[slot]);
  return { ...online, ...Object.fromEntries(free.map((slot) => [slot, provider])) };
}

/** What an account received that is gone, nobody receives. */
export function releaseGatewaySlots(
  online: OnlinePaymentSettings,
  provider: PaymentProvider,
): OnlinePaymentSettings {
  const held = onlineMethods
    .map((method) => onlineMethodSlots[method])
    .filter((slot) => online[slot] === provider);
  return { ...online, ...Object.fromEntries(held.map((slot) => [slot, null])) };
}
