import { randomUUID } from 'node:crypto';
import {
  assignGatewaySlots,
  credentialFields,
  type GatewayConnectResult,
  type GatewayTestResult,
  gatewayChangeSchema,
  gatewayCreateSchema,
  type OnlinePaymentSettings,
  type PaymentGateway,
  type PaymentGatewayList,
  paymentProviderLabels,
  releaseGatewaySlots,
  webhookSteps,
} from '@torvi/contracts';
import { demandReauthentication } from '../accounts/endpoints.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { changeStore, currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';
import { charges } from './charges.ts';
import { checkGateway } from './checkDueGateways.ts';
import { gateways, gatewaysOf, type StoredGateway } from './gateways.ts';
import { checkCredential, type ProviderAccount } from './providerAccounts.ts';
import { cancelCharges } from './syncCharge.ts';

const access = 'payments.manage';
const missing = 'Conta de pagamento não encontrada.';

export const gatewayEndpoints = [
  endpoint(
    'GET /payments/gateways',
    { access, maxSeen: 1 },
    (call): PaymentGatewayList => ({
      gateways: gatewaysOf(call.db, call.storeId).map((gateway) => gatewayRecord(call, gateway)),
      simulatorAvailable: true,
      online: { enabled: onlineSettings(call).enabled },
    }),
  ),

  endpoint(
    'POST /payments/gateways',
    { access, body: gatewayCreateSchema },
    (call): GatewayConnectResult => {
      demandOwnHands(call);
      const { credentials, simulator, ...sent } = call.body;
      const provider = simulator ? 'mercadopago' : sent.provider;
      const environment = simulator ? 'sandbox' : sent.environment;
      const before = gateways.first(call.db, { companyId: call.storeId, provider });
      if (before && (simulator || !before.simulated)) {
        const name = paymentProviderLabels[provider];
        throw refuse.conflict(`A loja já tem uma conta do ${name}. Desconecte antes de trocar.`);
      }

      const secret = credentials[credentialFields[provider]] ?? '';
      const account = simulator
        ? { accountId: 'simulador', accountName: null, accountEmail: null }
        : accountOf(call, secret, { provider, environment });
      if (before) disconnect(call, before);
      const gateway = gateways.put(call.db, {
        ...account,
        id: randomUUID(),
        companyId: call.storeId,
        provider,
        environment,
        simulated: simulator,
        isActive: true,
        credentialHint: simulator ? 'simulador' : hintOf(secret),
        publicKey: provider === 'mercadopago' ? credentials.publicKey : null,
        hasWebhookSecret: provider === 'mercadopago' && credentials.webhookSecret !== null,
        methods: sent.methods ?? ['pix', 'credit_card', 'boleto'],
        pixExpirationMinutes: sent.pixExpirationMinutes ?? 60,
        maxInstallments: sent.maxInstallments ?? 12,
        lastCheckedAt: new Date().toISOString(),
        lastError: null,
      });
      call.subject = { records: gateways, before: gateway };
      call.auditFacts = { accountName: gateway.accountName };
      changeOnline(call, assignGatewaySlots(onlineSettings(call), gateway));
      const record = gatewayRecord(call, gateway);
      return {
        gateway: record,
        webhook: { url: record.webhookUrl, instructions: stepsAfter(gateway) },
      };
    },
  ),

  endpoint('PATCH /payments/gateways/:id', { access, body: gatewayChangeSchema }, (call) => {
    const gateway = call.named(gateways, missing);
    const { credentials, webhookSecret, rotateWebhook, ...values } = call.body;
    const secret = credentials?.[credentialFields[gateway.provider]];
    const isSensitive = secret || webhookSecret !== undefined || values.publicKey !== undefined;
    demandNoVisitor(call);
    if (isSensitive) demandReauthentication(call);

    const account = secret ? accountOf(call, secret, gateway) : undefined;
    if (account && account.accountId !== gateway.accountId && openChargesAt(call, gateway).length) {
      throw refuse.conflict(
        'Esta credencial é de outra conta, e a atual ainda tem cobranças em aberto. Espere elas serem pagas ou vencerem, ou desconecte a conta.',
      );
    }
    const changed = gateways.change(call.db, gateway.id, {
      ...values,
      ...account,
      ...(webhookSecret !== undefined && { hasWebhookSecret: webhookSecret !== null }),
      ...(secret && {
        credentialHint: hintOf(secret),
        lastCheckedAt: new Date().toISOString(),
        lastError: null,
      }),
    });
    return gatewayRecord(call, changed);
  }),

  endpoint('POST /payments/gateways/:id/test', { access }, (call): GatewayTestResult => {
    const checked = checkGateway(call, call.named(gateways, missing), call.services);
    const name = checked.simulated ? 'simulador' : paymentProviderLabels[checked.provider];
    const message = checked.lastError ?? `Tudo certo com a conta do ${name}.`;
    return { ok: checked.lastError === null, message, gateway: gatewayRecord(call, checked) };
  }),

  endpoint('DELETE /payments/gateways/:id', { access }, (call) => {
    const gateway = call.named(gateways, missing);
    demandOwnHands(call);
    const canceledCharges = disconnect(call, gateway);
    changeOnline(call, releaseGatewaySlots(onlineSettings(call), gateway.provider));
    return { canceledCharges };
  }),
];

/**
 * Requires a recently confirmed password and refuses support staff, because these requests decide where the store's
 * money goes.
 */
function demandOwnHands(call: Call) {
  demandNoVisitor(call);
  demandReauthentication(call);
}

function demandNoVisitor(call: Call) {
  if (call.session.impersonation) {
    throw refuse.forbidden('O suporte não pode mexer nas contas de pagamento da loja.');
  }
}

function accountOf(
  call: Call,
  credential: string,
  gateway: Pick<StoredGateway, 'provider' | 'environment'>,
): ProviderAccount {
  const answer = checkCredential(credential, gateway, call.services);
  if (answer.ok) return answer.account;
  throw refuse.fields({ [`credentials.${credentialFields[gateway.provider]}`]: answer.message });
}

const hintOf = (credential: string) => `••••${credential.slice(-4)}`;

function gatewayRecord(call: Call, stored: StoredGateway): PaymentGateway {
  const { companyId, accountId, ...gateway } = stored;
  return {
    ...gateway,
    webhookUrl: call.addressOf(`/api/webhooks/${stored.provider}/${stored.id}`),
  };
}

const openChargesAt = ({ db }: Call, { companyId, provider }: StoredGateway) =>
  charges.find(db, { companyId, provider, status: 'pending' });

/** Removes a payment account and cancels its pending charges. Returns the number of canceled charges. */
function disconnect(call: Call, gateway: StoredGateway): number {
  gateways.remove(call.db, gateway.id);
  return cancelCharges(
    call,
    openChargesAt(call, gateway),
    'A conta de pagamento foi desconectada.',
  );
}

const onlineSettings = (call: Call) => companyOf(currentStore(call)).settings.payment.online;

function changeOnline(call: Call, online: OnlinePaymentSettings) {
  const { settings } = currentStore(call);
  changeStore(call, { settings: { ...settings, payment: { ...settings.payment, online } } });
}

function stepsAfter({ provider, simulated }: StoredGateway): readonly string[] {
  if (simulated) {
    return [
      'Faça um pedido de teste no catálogo e escolha pagar pelo site.',
      'O simulador confirma o pagamento sozinho depois de alguns minutos.',
    ];
  }
  if (provider === 'asaas') {
    return [
      'O aviso de pagamentos já foi cadastrado na sua conta do Asaas. Não precisa fazer mais nada.',
    ];
  }
  return webhookSteps;
}
