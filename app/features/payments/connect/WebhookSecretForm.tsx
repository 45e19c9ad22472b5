import { credentialLengths } from '@torvi/contracts';
import { Button, Field, Form, toast } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useChangeCredentials, useIsGatewayBusy } from '../api/gateways.ts';
import { SecretInput } from './SecretInput.tsx';

interface WebhookSecretFormProps {
  accountId: string;
  run: Confirmed;
  label: string;
  hint?: string;
  submitLabel: string;
  savedText: string;
}

const blank = { webhookSecret: '' };

/**
 * Saves the secret with which the provider signs its payment notifications. The server never returns a saved secret.
 */
export function WebhookSecretForm({
  accountId,
  run,
  label,
  hint,
  submitLabel,
  savedText,
}: WebhookSecretFormProps) {
  const form = useForm(() => blank);
  const isBusy = useIsGatewayBusy(accountId);
  const change = useChangeCredentials(accountId, {
    run,
    credentials: () => ({ webhookSecret: form.get().values.webhookSecret.trim() }),
  });
  const isEmpty = form.values.webhookSecret.trim() === '';

  function save() {
    if (isEmpty || isBusy) return;
    change.mutate(undefined, {
      onSuccess: () => {
        form.restart(blank);
        toast.success(savedText);
      },
    });
  }

  return (
    <Form onSubmit={save} isSending={change.isPending}>
      <Field label={label} hint={hint}>
        {(control) => (
          <div className="flex gap-2">
            <div className="min-w-0 grow">
              <SecretInput
                {...control}
                {...form.text('webhookSecret')}
                secret="assinatura"
                maxLength={credentialLengths.webhookSecret}
              />
            </div>
            <Button
              type="submit"
              variant="soft"
              disabled={isEmpty || isBusy}
              loading={change.isPending}
            >
              {submitLabel}
            </Button>
          </div>
        )}
      </Field>
    </Form>
  );
}
