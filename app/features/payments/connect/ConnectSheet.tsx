import {
  type GatewayConnectResult,
  type PaymentProvider,
  paymentProviderLabels,
} from '@torvi/contracts';
import { Button, FormSheet, Notice } from '@torvi/ui';
import { useState } from 'react';
import { takeErrorMessage } from '#core/api/errors.ts';
import { ReauthCanceled } from '#core/api/ReauthCanceled.ts';
import { useForm } from '#core/form/useForm.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useConnectGateway } from '../api/gateways.ts';
import { AccountConnected } from './AccountConnected.tsx';
import { ConnectFields } from './ConnectFields.tsx';
import {
  blankDraft,
  connectFaults,
  connectRequest,
  methodFaults,
  simulatorRequest,
} from './connectForm.ts';

interface ConnectSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  provider: PaymentProvider;
  simulatorAvailable: boolean;
  run: Confirmed;
  onConnected: (result: GatewayConnectResult) => void;
}

/** Connects the store's own account at a payment provider, then shows what is left to do there. */
export function ConnectSheet({
  open,
  onOpenChange,
  provider,
  simulatorAvailable,
  run,
  onConnected,
}: ConnectSheetProps) {
  const name = paymentProviderLabels[provider];
  const form = useForm(
    () => blankDraft,
    (draft) => connectFaults(provider, draft),
  );
  const connect = useConnectGateway(run, (way) =>
    (way === 'simulator' ? simulatorRequest : connectRequest)(provider, form.get().values),
  );
  const [result, setResult] = useState<GatewayConnectResult>();

  const send = (way: 'provider' | 'simulator') =>
    connect.mutate(way, {
      onSuccess(connected) {
        form.restart(blankDraft);
        setResult(connected);
        onConnected(connected);
      },
      onError: (failure) => form.refuse(failure),
    });

  function sendSimulator() {
    const faults = methodFaults(form.get().values);
    form.tellFaults(faults);
    if (!faults['methods']) send('simulator');
  }

  const failure = connect.error instanceof ReauthCanceled ? null : connect.error;
  const problem = form.errors['methods'] ?? (failure && takeErrorMessage(failure));
  const isOnItsWay = (way: 'provider' | 'simulator') =>
    connect.isPending && connect.variables === way;

  return (
    <FormSheet
      open={open}
      onOpenChange={(isOpen) => !connect.isPending && onOpenChange(isOpen)}
      onClosed={() => form.restart(blankDraft)}
      modalLocked
      title={`Conectar ${name}`}
      description="O dinheiro cai direto na sua conta. O Torvi não cobra comissão."
      cancelLabel="Cancelar"
      submitLabel="Conectar e conferir"
      isSending={connect.isPending}
      onSubmit={form.submit(() => send('provider'))}
      result={
        result && {
          title: `${result.gateway.simulated ? 'Simulador' : name} conectado`,
          footer: (
            <Button size="lg" block onClick={() => onOpenChange(false)}>
              Concluir
            </Button>
          ),
          children: <AccountConnected result={result} run={run} />,
        }
      }
    >
      <ConnectFields form={form} provider={provider} />
      {problem && (
        <Notice tone="danger" role="alert" title="Não foi possível conectar">
          {problem}
        </Notice>
      )}
      <Notice>
        Por segurança, vamos pedir sua senha. A credencial fica cifrada e nunca volta para a tela: o
        painel mostra só o final dela.
      </Notice>
      {provider === 'mercadopago' && simulatorAvailable && (
        <div className="grid justify-items-start gap-2.5 rounded-lg border border-line-strong border-dashed p-3.5 text-ink-2 text-label">
          Ambiente de desenvolvimento: teste o fluxo sem conta, com o simulador.
          <Button
            variant="outline"
            size="sm"
            disabled={connect.isPending}
            loading={isOnItsWay('simulator')}
            onClick={sendSimulator}
          >
            Usar o simulador
          </Button>
        </div>
      )}
    </FormSheet>
  );
}
