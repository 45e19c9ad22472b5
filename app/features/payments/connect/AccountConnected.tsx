import { type GatewayConnectResult, joined, paymentProviderLabels } from '@torvi/contracts';
import { Badge, Notice } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useGateways } from '../api/gateways.ts';
import { WebhookAddress } from './WebhookAddress.tsx';
import { WebhookSecretForm } from './WebhookSecretForm.tsx';

/** Shows the owner of the new account, and the steps left to do at the provider. */
export function AccountConnected({
  result,
  run,
}: {
  result: GatewayConnectResult;
  run: Confirmed;
}) {
  const { gateway, webhook } = result;
  const { id, provider, simulated, environment, accountName, accountEmail } = gateway;
  // Read from the cached list, which is updated when the webhook secret is saved below.
  const current = useGateways().data?.gateways.find((each) => each.id === id) ?? gateway;
  const owner = [accountName ?? paymentProviderLabels[provider], accountEmail];
  const outcome = useRef<HTMLDivElement>(null);
  // Moves the focus and the scroll position to this text, which replaces a long form.
  useEffect(() => outcome.current?.focus(), []);

  return (
    <div className="grid grid-cols-1 gap-5">
      <Notice
        ref={outcome}
        tabIndex={-1}
        tone="success"
        title="Conta conferida"
        className="outline-none"
      >
        <p>{joined(' · ', owner)}</p>
        {environment === 'sandbox' && (
          <Badge tone="info" className="mt-1.5">
            {simulated ? 'Simulador (teste)' : 'Modo de teste'}
          </Badge>
        )}
      </Notice>
      <ol className="list-decimal space-y-1 pl-5 text-ink-2 text-label">
        {webhook.instructions.map((step) => (
          <li key={step}>{step}</li>
        ))}
      </ol>
      {provider === 'mercadopago' && !simulated && (
        <>
          <WebhookAddress url={webhook.url} />
          {current.hasWebhookSecret ? (
            <Notice tone="success">
              Assinatura secreta salva: cada aviso do Mercado Pago é validado.
            </Notice>
          ) : (
            <WebhookSecretForm
              accountId={id}
              run={run}
              label="Assinatura secreta do webhook"
              hint="Aparece no Mercado Pago depois de salvar a URL. Pode colar depois."
              submitLabel="Salvar assinatura"
              savedText="Assinatura secreta salva. Os avisos do Mercado Pago agora são validados."
            />
          )}
        </>
      )}
    </div>
  );
}
