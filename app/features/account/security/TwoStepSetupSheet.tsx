import { digitsOnly, type MfaSetup } from '@torvi/contracts';
import { Button, FormSheet, Input, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { ReauthCanceled } from '#core/api/ReauthCanceled.ts';
import { FormField } from '#core/form/FormField.tsx';
import { type Form, useForm } from '#core/form/useForm.ts';
import { useLeaveGuard } from '#core/navigation/useLeaveGuard.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { useEnableTwoStep } from '../api/twoStep.ts';
import { RecoveryCodes } from './RecoveryCodes.tsx';
import { ScanStep } from './ScanStep.tsx';

const lossQuestion = {
  title: 'Guardou os códigos?',
  description:
    'Eles não serão mostrados de novo. Sem eles, se perder o celular, você pode ficar sem acesso.',
  confirmLabel: 'Já guardei',
  cancelLabel: 'Voltar',
};

interface TwoStepSetupSheetProps {
  setup: MfaSetup;
  run: Confirmed;
  onClosed: () => void;
}

/**
 * Connects an authenticator app. The key and the recovery codes are kept only in this sheet and are lost when it
 * closes.
 */
export function TwoStepSetupSheet({ setup, run, onClosed }: TwoStepSetupSheetProps) {
  const { mfaEnabled } = useMe().user;
  const confirm = useConfirm();
  const [isOpen, setOpen] = useState(true);
  const [isScanned, setScanned] = useState(false);
  /**
   * Whether the user has submitted the code. Set immediately, unlike `enabling.isPending`, which changes a moment
   * later.
   */
  const [isSent, setSent] = useState(false);
  const [isKept, setKept] = useState(false);
  const form = useForm(() => ({ code: '' }));
  const { code } = form.values;
  const enabling = useEnableTwoStep(run);
  const codes = enabling.data?.recoveryCodes;

  // Two-step verification may already be on while the response with the recovery codes is still on its way.
  const mayBeEnabled = isSent || mfaEnabled || Boolean(codes);
  const mayLoseCodes = isOpen && !isKept && mayBeEnabled;
  useLeaveGuard(mayLoseCodes, lossQuestion);

  const close = () => setOpen(false);
  const askToClose = async () => {
    if (!mayLoseCodes || (await confirm(lossQuestion))) close();
  };
  const enable = () => {
    setSent(true);
    enabling.mutate(code, {
      onError: (failure) => {
        setSent(false);
        if (!(failure instanceof ReauthCanceled)) form.refuse(failure, 'code');
      },
    });
  };

  return (
    <FormSheet
      open={isOpen}
      onOpenChange={askToClose}
      onClosed={onClosed}
      title="Ativar verificação em duas etapas"
      description={
        isScanned
          ? 'Passo 2 de 2: digite o código de 6 números que aparece no app.'
          : 'Passo 1 de 2: escaneie o QR Code com o app autenticador.'
      }
      otherAction={
        isScanned && (
          <Button
            variant="outline"
            size="lg"
            disabled={enabling.isPending}
            onClick={() => setScanned(false)}
          >
            Voltar
          </Button>
        )
      }
      submitLabel={isScanned ? 'Ativar' : 'Já escaneei, continuar'}
      canSubmit={!isScanned || code.length === 6}
      isSending={enabling.isPending}
      onSubmit={isScanned ? form.submit(enable) : () => setScanned(true)}
      result={
        codes && {
          modalLocked: true,
          title: 'Guarde seus códigos de recuperação',
          description: 'Use um destes códigos se perder o celular. Cada um funciona uma vez.',
          footer: (
            <Button size="lg" block disabled={!isKept} onClick={close}>
              Concluir
            </Button>
          ),
          children: <RecoveryCodes codes={codes} isKept={isKept} onKeptChange={setKept} />,
        }
      }
    >
      {isScanned ? <CodeField form={form} /> : <ScanStep setup={setup} />}
    </FormSheet>
  );
}

function CodeField({ form }: { form: Form<{ code: string }> }) {
  return (
    <>
      <FormField form={form} name="code" label="Código de 6 números">
        {(control) => (
          <Input
            {...control}
            value={form.values.code}
            onChange={({ target }) => form.set({ code: digitsOnly(target.value).slice(0, 6) })}
            inputMode="numeric"
            autoComplete="one-time-code"
            placeholder="000000"
            autoFocus
            className="h-14 text-center text-heading tracking-[0.3em]"
          />
        )}
      </FormField>
      <p className="text-caption text-ink-3">
        O código muda a cada 30 segundos. Se não funcionar, confira se o horário do celular está
        automático.
      </p>
    </>
  );
}
