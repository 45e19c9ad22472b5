/*
 * Brings together the accounts, whose changes the server saves at once, and the `online` settings,
 * which are edited in a form and saved separately. Connecting or disconnecting an account also
 * changes the settings, so the results go through `changeBoth` into the form without discarding
 * other edits. The checkout form appears only once the accounts are there, because its choices
 * depend on them. The account card and the connect sheet share one `run` from `useReauth`, whose
 * element is rendered here.
 */
import {
  assignGatewaySlots,
  type GatewayConnectResult,
  type OnlinePaymentSettings,
  type PaymentGateway,
  type PaymentProvider,
  releaseGatewaySlots,
} from '@torvi/contracts';
import { Button, Highlight, InsightCard, lateSheet, Notice } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { useScrollToHash } from '#core/browser/useScrollToHash.ts';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useReauth } from '#core/session/useReauth.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import Lightning from '~icons/ph/lightning-fill';
import { useGateways } from '../api/gateways.ts';
import { AccountsCard } from './AccountsCard.tsx';
import { CheckoutCard } from './CheckoutCard.tsx';
import { isEnabledWithoutReceiver } from './receivers.ts';

/**
 * The dynamic import keeps the sheet's code out of the page's own bundle.
 */
const ConnectSheet = lateSheet(
  async () => (await import('../connect/ConnectSheet.tsx')).ConnectSheet,
);

/** Manages the store's accounts at payment providers, and how customers pay in the catalogue. */
export function OnlinePaymentsPage() {
  // Only decides about managing accounts. Whether the checkout settings can be edited is up to
  // `state.canEdit`.
  const canManage = usePermission('payments.manage');
  const list = useGateways(canManage);
  const { form, state } = useSettingsSection('payment', { fields: ['online'] });
  const { online } = form.values;
  const reauth = useReauth();
  // Closing changes only `open`, so the sheet keeps its provider while it disappears. The initial
  // provider is just a placeholder, as `onConnect` sets one whenever it opens the sheet.
  const [connecting, setConnecting] = useState<{ open: boolean; provider: PaymentProvider }>({
    open: false,
    provider: 'mercadopago',
  });
  // A hash can point to the checkout card, which isn't rendered before the accounts have loaded,
  // so scrolling has to wait.
  useScrollToHash(!list.isPending);

  const accounts = list.data?.gateways;
  // Looks at the edited values, so saving is disabled as soon as the last receiver is deselected
  // while online payment is on.
  const cannotPay = isEnabledWithoutReceiver(online);
  // While the accounts load, the saved settings decide whether the link to the charges shows, so that the text below
  // doesn't jump later.
  const hasCharges = accounts?.some(({ isActive }) => isActive) ?? form.saved.online.enabled;

  /**
   * Applies a change that the server has already saved to both the edited and the saved values, so that it doesn't
   * count as unsaved.
   */
  function changeBoth(change: (online: OnlinePaymentSettings) => OnlinePaymentSettings) {
    // Reads the form at the time of the call, since the values of the last render may be outdated
    // by then. The change is applied to each version separately: a Pix discount that was edited
    // but not saved stays in `values` only and still counts as unsaved.
    const { values, saved } = form.get();
    form.replace({
      values: { online: change(values.online) },
      saved: { online: change(saved.online) },
    });
  }
  const showConnected = ({ gateway }: GatewayConnectResult) =>
    changeBoth((before) => assignGatewaySlots(before, gateway));
  // The provider is enough here, because the settings refer to accounts by provider, not by id.
  const showDisconnected = ({ provider }: PaymentGateway) =>
    changeBoth((before) => releaseGatewaySlots(before, provider));

  // The sheet offers the simulator only if the server allows it and no simulated account exists
  // yet. Changes from the checkout card are merged into `form.get()`, so that two changes before
  // the next render don't overwrite each other.
  return (
    <SettingsScaffold
      {...state}
      // Users who can't edit the form see a notice about it. The notice waits for the accounts, because the form is
      // only shown once they have loaded.
      canEdit={state.canEdit || !accounts}
      title="Pagamento online"
      width="lg"
      saveDisabled={cannotPay}
      saveHint={cannotPay ? 'Escolha quem recebe pelo menos uma forma para salvar.' : undefined}
      lead={
        <>
          <Introduction hasCharges={hasCharges} />
          {canManage ? (
            <AccountsCard
              run={reauth.run}
              onConnect={(provider) => setConnecting({ open: true, provider })}
              onDisconnected={showDisconnected}
            />
          ) : (
            <Notice tone="info" title="Contas de pagamento">
              Só quem tem a permissão de gerenciar pagamentos conecta e ajusta as contas do Mercado
              Pago e do Asaas. Peça ao responsável pela loja.
            </Notice>
          )}
          <ConnectSheet
            {...connecting}
            onOpenChange={(open) => setConnecting({ ...connecting, open })}
            simulatorAvailable={
              list.data?.simulatorAvailable === true &&
              !list.data.gateways.some(({ simulated }) => simulated)
            }
            run={reauth.run}
            onConnected={showConnected}
          />
          {reauth.element}
        </>
      }
    >
      {accounts && (
        <CheckoutCard
          accounts={accounts}
          online={online}
          onChange={(changes) => form.set({ online: { ...form.get().values.online, ...changes } })}
        />
      )}
    </SettingsScaffold>
  );
}

const Introduction = ({ hasCharges }: { hasCharges: boolean }) => (
  <InsightCard
    wide
    eyebrow="Pagamento online"
    icon={<Lightning />}
    title={
      <>
        O dinheiro cai direto na sua conta, <Highlight>sem comissão do Torvi</Highlight>.
      </>
    }
    action={
      hasCharges && (
        <Button asChild variant="on-dark">
          <Link to={paths.charges}>Ver cobranças</Link>
        </Button>
      )
    }
  >
    <p className="max-w-[46rem] text-pretty text-label">
      O cliente paga pelo site com Pix, cartão ou boleto. O Mercado Pago ou o Asaas recebem na conta
      da sua loja e o pedido é confirmado sozinho. As taxas são as do seu contrato com o provedor.
    </p>
  </InsightCard>
);
