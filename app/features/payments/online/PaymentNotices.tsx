/*
 * Shows the webhook's address, the steps to set it up and a form for its secret, all in one
 * collapsible section. The badge and the form's label both depend on `hasWebhookSecret`, so they
 * switch together once the account is read again with a secret. The texts can name Mercado Pago
 * because `ConnectedAccount` renders this section only for real accounts of that provider.
 */
import { type PaymentGateway, webhookSteps } from '@torvi/contracts';
import { Badge, Collapsible } from '@torvi/ui';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { WebhookAddress } from '../connect/WebhookAddress.tsx';
import { WebhookSecretForm } from '../connect/WebhookSecretForm.tsx';

interface PaymentNoticesProps {
  account: PaymentGateway;
  /**
   * Hides only the form: the address and the steps stay readable.
   */
  canEdit: boolean;
  run: Confirmed;
}

/** Explains how to set up the webhook with which Mercado Pago reports payments at once. */
export function PaymentNotices({ account, canEdit, run }: PaymentNoticesProps) {
  // The account only tells whether a secret exists, so the form gets no current value from here
  // and is labelled as a replacement instead.
  const { id, hasWebhookSecret, webhookUrl } = account;
  return (
    <div className="-mb-2 border-line border-t pt-1">
      <Collapsible
        flush
        className="-mx-4"
        title={
          <span className="flex flex-wrap items-center gap-x-2 gap-y-0.5 font-medium">
            Aviso de pagamentos (webhook)
            <Badge tone={hasWebhookSecret ? 'success' : 'warning'}>
              {hasWebhookSecret ? 'Validado' : 'Falta a assinatura'}
            </Badge>
          </span>
        }
        subtitle="Deixa a confirmação do pagamento mais rápida."
      >
        <div className="grid grid-cols-1 gap-4">
          <WebhookAddress url={webhookUrl} />
          <ol className="list-decimal space-y-1 pl-5 text-ink-2 text-label">
            {webhookSteps.map((step) => (
              <li key={step}>{step}</li>
            ))}
          </ol>
          {canEdit && (
            <WebhookSecretForm
              accountId={id}
              run={run}
              label={hasWebhookSecret ? 'Trocar a assinatura secreta' : 'Assinatura secreta'}
              submitLabel="Salvar"
              savedText="Assinatura secreta salva."
            />
          )}
          <p className="text-caption text-ink-3">
            Sem esse passo os pagamentos também são confirmados: o Torvi consulta o Mercado Pago a
            cada poucos minutos.
          </p>
        </div>
      </Collapsible>
    </div>
  );
}
