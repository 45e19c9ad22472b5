import { digitsOnly, type MfaSetup } from '@torvi/contracts';
import { Button, Field, Form, Input, Sheet, useConfirm } from '@torvi/ui';
import { useId, useState } from 'react';
import { ApiError, isRefusal } from '#core/api/errors.ts';
import { useForm } from '#core/form/useForm.ts';
import { useLeaveGuard } from '#core/navigation/useLeaveGuard.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ReauthCanceled } from '#core/session/ReauthCanceled.ts';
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

/** Connects an authenticator app. Key and recovery codes are nowhere else, and gone once it has closed. */
export function TwoStepSetupSheet({ setup, run, onClosed }: TwoStepSetupSheetProps) {
  const { mfaEnabled } = useMe().user;
  const confirm = useConfirm();
  const formId = useId();
  const [isOpen, setOpen] = useState(true);
  const [isScanned, setScanned] = useState(false);
  const [isKept, setKept] = useState(false);
  const form = useForm(() => ({ code: '' }));
  const { code } = form.values;
  const enabling = useEnableTwoStep(run);
  const codes = enabling.data?.recoveryCodes;

  // The account may be protected already while the answer with the codes is on its way, or after it got lost.
  const isAnswerLost = enabling.error instanceof ApiError && !isRefusal(enabling.error);
  const mayBeEnabled = enabling.isPending || isAnswerLost || mfaEnabled || Boolean(codes);
  const mayLoseCodes = isOpen && !isKept && mayBeEnabled;
  useLeaveGuard(mayLoseCodes, lossQuestion);

  const close = () => setOpen(false);
  const askToClose = async () => {
    if (!mayLoseCodes || (await confirm(lossQuestion))) close();
  };
  const enable = () => {
    if (code.length < 6) return;
    enabling.mutate(code, {
      onError: (failure) => failure instanceof ReauthCanceled || form.refuse(failure, 'code'),
    });
  };

  const sheet = { open: isOpen, onOpenChange: askToClose, onClosed };
  if (codes) {
    return (
      <Sheet
        {...sheet}
        modalLocked
        title="Guarde seus códigos de recuperação"
        description="Use um destes códigos se perder o celular. Cada um funciona uma vez."
        footer={
          <Button size="lg" block disabled={!isKept} onClick={close}>
            Concluir
          </Button>
        }
      >
        <RecoveryCodes codes={codes} isKept={isKept} onKeptChange={setKept} />
      </Sheet>
    );
  }
  if (!isScanned) {
    return (
      <Sheet
        {...sheet}
        title="Ativar verificação em duas etapas"
        description="Passo 1 de 2: escaneie o QR Code com o app autenticador."
        footer={
          <Button size="lg" block onClick={() => setScanned(true)}>
            Já escaneei, continuar
          </Button>
        }
      >
        <ScanStep setup={setup} />
      </Sheet>
    );
  }
  return (
    <Sheet
      {...sheet}
      title="Ativar verificação em duas etapas"
      description="Passo 2 de 2: digite o código de 6 números que aparece no app."
      footer={
        <>
          <Button
            variant="outline"
            size="lg"
            disabled={enabling.isPending}
            onClick={() => setScanned(false)}
          >
            Voltar
          </Button>
          <Button
            type="submit"
            form={formId}
            size="lg"
            className="md:grow"
            disabled={code.length < 6}
            loading={enabling.isPending}
          >
            Ativar
          </Button>
        </>
      }
    >
      <Form id={formId} onSubmit={form.submit(enable)} isSending={enabling.isPending}>
        <Field label="Código de 6 números" error={form.errors['code']}>
          {(control) => (
            <Input
              {...control}
              value={code}
              onChange={({ target }) => form.set({ code: digitsOnly(target.value).slice(0, 6) })}
              inputMode="numeric"
              autoComplete="one-time-code"
              placeholder="000000"
              autoFocus
              className="h-14 text-center text-heading tracking-[0.3em]"
            />
          )}
        </Field>
        <p className="text-caption text-ink-3">
          O código muda a cada 30 segundos. Se não funcionar, confira se o horário do celular está
          automático.
        </p>
      </Form>
    </Sheet>
  );
}
