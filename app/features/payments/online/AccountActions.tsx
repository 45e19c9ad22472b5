import { countLabel, type PaymentGateway, paymentProviderLabels } from '@torvi/contracts';
import { ActionMenu, Button, IconButton, lateSheet, Spinner, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import type { Confirmed } from '#core/session/useReauth.tsx';
import DotsThree from '~icons/ph/dots-three-bold';
import Key from '~icons/ph/key';
import Plugs from '~icons/ph/plugs';
import {
  useChangeGateway,
  useDisconnectGateway,
  useIsGatewayBusy,
  useTestGateway,
} from '../api/gateways.ts';

const CredentialsSheet = lateSheet(
  async () => (await import('../connect/CredentialsSheet.tsx')).CredentialsSheet,
);

export interface AccountActionsProps {
  account: PaymentGateway;
  /**
   * Runs a request, and asks for the user's password if the server demands it. The page gets this function from
   * `useReauth`.
   */
  run: Confirmed;
  onDisconnected: () => void;
}

/** Offers to test, pause or disconnect an account, or to change its credentials. Only one action runs at a time. */
export function AccountActions({ account, run, onDisconnected }: AccountActionsProps) {
  const { id, provider, simulated, isActive } = account;
  const name = paymentProviderLabels[provider];
  const isBusy = useIsGatewayBusy(id);
  const test = useTestGateway(id);
  const change = useChangeGateway(account);
  const disconnect = useDisconnectGateway(id, run);
  const confirm = useConfirm();
  const [isChangingCredentials, setChangingCredentials] = useState(false);

  const tryConnection = () =>
    test.mutate(undefined, {
      onSuccess: ({ ok, message }) => (ok ? toast.success(message) : toast.error(message)),
    });

  const switchTo = (active: boolean) =>
    change.mutate(
      { isActive: active },
      {
        onSuccess: () =>
          toast.success(
            active
              ? 'Conta reativada.'
              : 'Conta pausada. O site deixa de oferecer as formas desta conta.',
          ),
      },
    );

  async function askToDisconnect() {
    const isConfirmed = await confirm({
      title: simulated ? 'Desconectar o simulador?' : `Desconectar o ${name}?`,
      description:
        'As cobranças em aberto desta conta são canceladas e o site para de usar esta conta. Você pode conectar de novo depois.',
      confirmLabel: 'Desconectar',
      tone: 'danger',
    });
    if (isConfirmed) disconnect.mutate(undefined, { onSuccess: tellDisconnected });
  }

  function tellDisconnected({ canceledCharges: count }: { canceledCharges: number }) {
    onDisconnected();
    toast.success(
      count > 0
        ? `Conta desconectada. ${countLabel(count, 'cobrança em aberto cancelada', 'cobranças em aberto canceladas')}.`
        : 'Conta desconectada.',
    );
  }

  return (
    <div className="flex shrink-0 items-center gap-1 max-sm:[&>:first-child]:grow">
      <Button
        variant="outline"
        size="sm"
        className="max-md:h-11"
        loading={test.isPending}
        disabled={isBusy}
        onClick={tryConnection}
      >
        Testar conexão
      </Button>
      <Button
        variant="ghost"
        size="sm"
        className="max-md:h-11"
        loading={change.isPending}
        disabled={isBusy}
        onClick={() => switchTo(!isActive)}
      >
        {isActive ? 'Pausar' : 'Reativar'}
      </Button>
      <ActionMenu
        label={`Mais ações de ${name}`}
        trigger={
          <IconButton disabled={isBusy}>
            {disconnect.isPending ? <Spinner /> : <DotsThree />}
          </IconButton>
        }
        items={[
          {
            label: 'Trocar credenciais',
            icon: <Key />,
            hidden: simulated,
            onSelect: () => setChangingCredentials(true),
          },
          { label: 'Desconectar', icon: <Plugs />, tone: 'danger', onSelect: askToDisconnect },
        ]}
      />
      <CredentialsSheet
        open={isChangingCredentials}
        onOpenChange={setChangingCredentials}
        account={account}
        run={run}
      />
    </div>
  );
}
