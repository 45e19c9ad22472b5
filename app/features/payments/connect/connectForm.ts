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

/** What is typed to connect an account. */
export interface ConnectDraft {
  environment: GatewayEnvironment;
  credentials: { accessToken: string; publicKey: string; webhookSecret: string; apiKey: string };
  /** In the order in which they were chosen. */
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

/** What keeps an account from being connected: first the credential, then what it is for. */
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

/** Tells of a token that looks like one of the other environment. Whether it is, the provider knows. */
export function tokenWarning({ environment, credentials }: ConnectDraft): string | undefined {
  const token = credentials.accessToken.trim();
  const { production, sandbox } = credentialPrefixes.mercadopago;
  if (environment === 'production' && token.startsWith(sandbox))
    return `Este Access Token é de teste. Para receber de verdade, use o de produção (${production}) ou escolha Teste.`;
  if (environment === 'sandbox' && token.startsWith(production))
    return `Este Access Token é de produção. Para testar, use o de teste (${sandbox}) ou escolha Produção.`;
  return undefined;
}

/** What is typed that the account doesn't have yet, or undefined when there is nothing. */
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
