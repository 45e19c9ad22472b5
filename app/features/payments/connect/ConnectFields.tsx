import {
  credentialLengths,
  credentialPrefixes,
  type GatewayEnvironment,
  type PaymentProvider,
} from '@torvi/contracts';
import { buttonClasses, Field, InputField, SegmentedControl } from '@torvi/ui';
import type { ChangeEvent } from 'react';
import type { Form } from '#core/form/useForm.ts';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import { MethodChips } from '../shared/MethodChips.tsx';
import { type ConnectDraft, tokenWarning } from './connectForm.ts';
import { providerTexts } from './providerTexts.ts';
import { SecretInput } from './SecretInput.tsx';

const environments = [
  { value: 'production', label: 'Produção' },
  { value: 'sandbox', label: 'Teste' },
] as const;

interface ConnectFieldsProps {
  form: Form<ConnectDraft>;
  provider: PaymentProvider;
}

export function ConnectFields({ form, provider }: ConnectFieldsProps) {
  const { environment, methods } = form.values;
  return (
    <>
      <div className="grid justify-items-start gap-1.5">
        <h3 className="font-medium text-label">Ambiente</h3>
        <SegmentedControl
          aria-label="Ambiente"
          options={environments}
          {...form.value('environment')}
        />
        <p className="text-caption text-ink-3">
          {environment === 'production'
            ? 'Recebe dinheiro de verdade dos clientes.'
            : 'Para testar o fluxo. O checkout mostra o aviso de modo de teste.'}
        </p>
      </div>
      <Guide provider={provider} environment={environment} />
      {provider === 'asaas' ? <AsaasFields form={form} /> : <MercadoPagoFields form={form} />}
      <MethodChips
        label="Formas que esta conta vai receber"
        chosen={methods}
        onToggle={(method) =>
          form.set({
            methods: methods.includes(method)
              ? methods.filter((each) => each !== method)
              : [...methods, method],
          })
        }
      />
    </>
  );
}

/** Explains where to find the credentials at the provider. */
function Guide({
  provider,
  environment,
}: {
  provider: PaymentProvider;
  environment: GatewayEnvironment;
}) {
  const { notes, guides } = providerTexts[provider];
  const { steps, link } = guides[environment];
  return (
    <section className="grid gap-2.5 rounded-lg bg-surface-2 p-3.5 text-label">
      <h3 className="font-semibold">Onde encontrar</h3>
      <ol className="list-decimal space-y-1 pl-5 text-ink-2 wrap-anywhere">
        {steps.map((step) => (
          <li key={step}>{step}</li>
        ))}
      </ol>
      <a
        href={link.url}
        target="_blank"
        rel="noopener noreferrer"
        className={`${buttonClasses({ variant: 'link' })} justify-self-start`}
      >
        {link.label}
        <ArrowSquareOut aria-label="(abre em outra aba)" className="size-4" />
      </a>
      {notes.map((note) => (
        <p key={note} className="text-caption text-ink-3">
          {note}
        </p>
      ))}
    </section>
  );
}

type Credentials = ConnectDraft['credentials'];

/** Returns a function with the props of each credential field. Errors have full paths: "credentials.apiKey". */
function credentialField({ errors, get, set, values }: Form<ConnectDraft>) {
  return (name: keyof Credentials) => ({
    error: errors[`credentials.${name}`],
    input: {
      value: values.credentials[name],
      maxLength: credentialLengths[name],
      onChange: ({ target }: ChangeEvent<HTMLInputElement>) =>
        set({ credentials: { ...get().values.credentials, [name]: target.value } }),
    },
  });
}

function MercadoPagoFields({ form }: { form: Form<ConnectDraft> }) {
  const credential = credentialField(form);
  const [token, publicKey, secret] = [
    credential('accessToken'),
    credential('publicKey'),
    credential('webhookSecret'),
  ];
  const warning = tokenWarning(form.values);
  return (
    <>
      <Field
        label="Access Token"
        required
        error={token.error}
        hint={warning && <span className="font-medium text-warning">{warning}</span>}
      >
        {(control) => (
          <SecretInput
            {...control}
            {...token.input}
            placeholder={`${credentialPrefixes.mercadopago[form.values.environment]}...`}
          />
        )}
      </Field>
      <InputField
        label="Public Key"
        error={publicKey.error}
        hint="Opcional. Fica visível no painel, não é segredo."
        {...publicKey.input}
        autoComplete="off"
        autoCapitalize="none"
        spellCheck={false}
      />
      <Field
        label="Assinatura secreta do webhook"
        error={secret.error}
        hint="Opcional agora. Você cola depois de cadastrar a URL do webhook."
      >
        {(control) => <SecretInput {...control} {...secret.input} secret="assinatura" />}
      </Field>
    </>
  );
}

function AsaasFields({ form }: { form: Form<ConnectDraft> }) {
  const key = credentialField(form)('apiKey');
  return (
    <Field label="Chave de API" required error={key.error}>
      {(control) => (
        <SecretInput
          {...control}
          {...key.input}
          placeholder={`${credentialPrefixes.asaas[form.values.environment]}...`}
        />
      )}
    </Field>
  );
}
