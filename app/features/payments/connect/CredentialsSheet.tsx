import {
  credentialFields,
  credentialLengths,
  type PaymentGateway,
  type PaymentProvider,
  paymentProviderLabels,
} from '@torvi/contracts';
import { Field, FormSheet, Notice, toast } from '@torvi/ui';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { ReauthCanceled } from '#core/api/ReauthCanceled.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useChangeCredentials } from '../api/gateways.ts';
import { credentialChanges } from './connectForm.ts';
import { SecretInput } from './SecretInput.tsx';

interface CredentialsSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  account: PaymentGateway;
  run: Confirmed;
}

export function CredentialsSheet({ open, onOpenChange, account, run }: CredentialsSheetProps) {
  const { id, provider, credentialHint } = account;
  const { label, missing } = credentialTexts[provider];
  const name = paymentProviderLabels[provider];
  const blank = { credential: '', publicKey: account.publicKey ?? '' };
  const form = useForm(
    () => blank,
    (typed) => (credentialChanges(typed, account) ? {} : { credential: missing }),
  );
  const change = useChangeCredentials(id, {
    run,
    credentials: () => credentialChanges(form.get().values, account) ?? {},
  });

  const send = () =>
    change.mutate(undefined, {
      onSuccess() {
        const isNew = form.get().values.credential.trim() !== '';
        toast.success(isNew ? 'Credenciais conferidas e salvas.' : 'Public Key salva.');
        onOpenChange(false);
      },
    });
  const { error } = change;
  // No error is shown if the user cancelled the password prompt, or if the account no longer exists (404), since the
  // sheet then closes anyway.
  const isElsewhere =
    error instanceof ReauthCanceled || (error instanceof ApiError && error.status === 404);
  const problem = form.errors['credential'] ?? (error && !isElsewhere && takeErrorMessage(error));

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={(isOpen) => !change.isPending && onOpenChange(isOpen)}
      onClosed={() => form.restart(blank)}
      title={`Trocar credenciais do ${name}`}
      description="A credencial nova é conferida no provedor antes de salvar."
      submitLabel="Conferir e salvar"
      cancelLabel="Cancelar"
      isSending={change.isPending}
      onSubmit={form.submit(send)}
    >
      <p className="text-ink-2 text-label">
        Credencial atual: <span className="font-mono text-ink">{credentialHint}</span>
      </p>
      <Field label={label}>
        {(control) => (
          <SecretInput
            {...control}
            {...form.text('credential')}
            maxLength={credentialLengths[credentialFields[provider]]}
            autoFocus
          />
        )}
      </Field>
      {provider === 'mercadopago' && (
        <TextField
          form={form}
          name="publicKey"
          label="Public Key"
          hint="Não é segredo."
          maxLength={credentialLengths.publicKey}
          autoCapitalize="none"
          spellCheck={false}
        />
      )}
      {problem && (
        <Notice tone="danger" role="alert">
          {problem}
        </Notice>
      )}
    </FormSheet>
  );
}

const credentialTexts: Readonly<Record<PaymentProvider, { label: string; missing: string }>> = {
  mercadopago: {
    label: 'Novo Access Token',
    missing: 'Cole o novo Access Token ou mude a Public Key.',
  },
  asaas: { label: 'Nova chave de API', missing: 'Cole a nova chave de API.' },
};
