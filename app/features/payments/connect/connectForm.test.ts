import { expect, test } from 'vitest';
import {
  blankDraft,
  connectFaults,
  connectRequest,
  credentialChanges,
  simulatorRequest,
  tokenWarning,
} from './connectForm.ts';

const typed = (credentials: Partial<typeof blankDraft.credentials>) => ({
  ...blankDraft,
  credentials: { ...blankDraft.credentials, ...credentials },
});

test('an account is sent without the spaces around what was pasted', () => {
  const draft = typed({ accessToken: ' APP_USR-1 ', publicKey: ' ', apiKey: 'de antes' });
  const methods = ['pix', 'credit_card', 'boleto'];
  expect(connectRequest('mercadopago', draft)).toEqual({
    provider: 'mercadopago',
    environment: 'production',
    credentials: { accessToken: 'APP_USR-1', publicKey: null, webhookSecret: null },
    methods,
  });
  expect(simulatorRequest('mercadopago', draft)).toEqual({
    provider: 'mercadopago',
    environment: 'sandbox',
    simulator: true,
    credentials: {},
    methods,
  });
});

test('the credential is asked for first, then what it is for', () => {
  expect(connectFaults('asaas', typed({ accessToken: 'APP_USR-1' }))).toEqual({
    'credentials.apiKey': 'Cole a chave de API da sua conta.',
  });
  const forNothing = { ...typed({ apiKey: 'chave' }), methods: [] };
  expect(connectFaults('asaas', forNothing)).toEqual({
    methods: 'Escolha pelo menos uma forma de pagamento.',
  });
});

test.each([
  { environment: 'production', accessToken: ' TEST-1', warning: /^Este Access Token é de teste/ },
  { environment: 'sandbox', accessToken: 'APP_USR-1', warning: /^Este Access Token é de produção/ },
  { environment: 'sandbox', accessToken: 'TEST-1', warning: /^$/ },
] as const)('$accessToken for $environment', ({ environment, accessToken, warning }) => {
  expect(tokenWarning({ ...typed({ accessToken }), environment }) ?? '').toMatch(warning);
});

test.each([
  { change: 'nothing new', credential: ' ', publicKey: ' pk ', sent: undefined },
  { change: 'a key taken away', credential: '', publicKey: '', sent: { publicKey: null } },
  {
    change: 'a new token',
    credential: ' APP_USR-2 ',
    publicKey: 'pk',
    sent: { credentials: { accessToken: 'APP_USR-2' } },
  },
])('$change', ({ sent, ...fields }) => {
  const account = { provider: 'mercadopago', publicKey: 'pk' } as const;
  expect(credentialChanges(fields, account)).toEqual(sent);
});
