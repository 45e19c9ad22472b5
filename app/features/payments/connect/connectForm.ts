import {
  credentialFields,
  credentialPrefixes,
  type FieldMessages,
  type GatewayChangeRequest,
  type GatewayCreateRequest,
  type GatewayEnvironment,
  type OnlinePaymentMethod,
  onlineMethods,
  type PaymentGateway,
  type PaymentProvider,
} from '@torvi/contracts';

export interface ConnectDraft {
  environment: GatewayEnvironment;
  credentials: { accessToken: string; publicKey: string; webhookSecret: string; apiKey: string };
  /** Payment methods that the account will receive, in the order of selection. */
  methods: readonly OnlinePaymentMethod[];
}

export const blankDraft: ConnectDraft = {
  environment: 'production',
  credentials: { accessToken: '', publicKey: '', webhookSecret: '', apiKey: '' },
  methods: onlineMethods,
};

const askForCredential: Readonly<Record<PaymentProvider, string>> = {
  mercadopago: 'Cole o Access Token da sua conta.',
  asaas: 'Cole a chave de API da sua conta.',
};

/**
 * Returns an error message if the credential is missing or, once the credential is typed, if no payment method is
 * selected.
 */
export function connectFaults(provider: PaymentProvider, draft: ConnectDraft): FieldMessages {
  const field = credentialFields[provider];
  return draft.credentials[field].trim()
    ? methodFaults(draft)
    : { [`credentials.${field}`]: askForCredential[provider] };
}

export const methodFaults = ({ methods }: ConnectDraft): FieldMessages =>
  methods.length === 0 ? { methods: 'Escolha pelo menos uma forma de pagamento.' } : {};

export function connectRequest(
  provider: PaymentProvider,
  { environment, credentials, methods }: ConnectDraft,
): GatewayCreateRequest {
  const { publicKey, webhookSecret } = credentials;
  const field = credentialFields[provider];
  return {
    provider,
    environment,
    credentials: {
      [field]: credentials[field].trim(),
      ...(provider === 'mercadopago' && {
        publicKey: publicKey.trim() || null,
        webhookSecret: webhookSecret.trim() || null,
      }),
    },
    methods: [...methods],
  };
}

export const simulatorRequest = (
  provider: PaymentProvider,
  { methods }: ConnectDraft,
): GatewayCreateRequest => ({
  provider,
  environment: 'sandbox',
  simulator: true,
  credentials: {},
  methods: [...methods],
});

/**
 * Returns a warning if the token looks like one for the other environment. It can be sent anyway: the provider decides.
 */
export function tokenWarning({ environment, credentials }: ConnectDraft): string | undefined {
  const token = credentials.accessToken.trim();
  const { production, sandbox } = credentialPrefixes.mercadopago;
  if (environment === 'production' && token.startsWith(sandbox))
    return `Este Access Token é de teste. Para receber de verdade, use o de produção (${production}) ou escolha Teste.`;
  if (environment === 'sandbox' && token.startsWith(production))
    return `Este Access Token é de produção. Para testar, use o de teste (${sandbox}) ou escolha Produção.`;
  return undefined;
}

/** Returns the request for new credentials. Undefined: nothing was changed. */
export function credentialChanges(
  typed: { credential: string; publicKey: string },
  account: Pick<PaymentGateway, 'provider' | 'publicKey'>,
): GatewayChangeRequest | undefined {
  const credential = typed.credential.trim();
  const publicKey = typed.publicKey.trim();
  const isKeyNew = account.provider === 'mercadopago' && publicKey !== (account.publicKey ?? '');
  if (!credential && !isKeyNew) return undefined;
  return {
    ...(credential && { credentials: { [credentialFields[account.provider]]: credential } }),
    ...(isKeyNew && { publicKey: publicKey || null }),
  };
}
