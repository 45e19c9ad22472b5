import { useMutation } from '@tanstack/react-query';
import { Button, Field, PasswordInput, Sheet } from '@torvi/ui';
import { type FormEvent, useId, useState } from 'react';
import ShieldCheck from '~icons/ph/shield-check';
import { api } from '../api/client.ts';
import { ApiError, errorMessage } from '../api/errors.ts';
import { HIDE_NATIVE_INPUT_BUTTONS } from '../browser/hideNativeInputButtons.ts';
import { useAuth } from './AuthProvider.tsx';

interface ReauthDialogProps {
  open: boolean;
  onAnswer: (isConfirmed: boolean) => void;
}

export function ReauthDialog({ open, onAnswer }: ReauthDialogProps) {
  const { me } = useAuth();
  const formId = useId();
  const [password, setPassword] = useState('');
  const confirmation = useConfirmation();

  function close(isConfirmed: boolean) {
    setPassword('');
    confirmation.reset();
    onAnswer(isConfirmed);
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    if (password) confirmation.mutate(password, { onSuccess: () => close(true) });
  }

  return (
    <Sheet
      size="sm"
      open={open}
      onOpenChange={() => close(false)}
      title="Confirme sua senha"
      description="Por segurança, confirme sua senha para continuar. Vale por 10 minutos."
      footer={
        <>
          <Button
            variant="outline"
            className="md:flex-1"
            disabled={confirmation.isPending}
            onClick={() => close(false)}
          >
            Cancelar
          </Button>
          <Button
            type="submit"
            form={formId}
            className="md:flex-1"
            loading={confirmation.isPending}
            disabled={!password}
          >
            Confirmar
          </Button>
        </>
      }
    >
      <form id={formId} noValidate onSubmit={submit} className={HIDE_NATIVE_INPUT_BUTTONS}>
        {/* Tells password managers whose password is asked for. */}
        <input hidden readOnly autoComplete="username" value={me?.user.email ?? ''} />
        <Field label="Senha" error={confirmation.error && errorMessage(confirmation.error)}>
          {(control) => (
            <PasswordInput
              {...control}
              name="password"
              leading={<ShieldCheck />}
              autoFocus
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}

function useConfirmation() {
  const { refresh } = useAuth();
  return useMutation({
    mutationFn: (password: string) => api.post('/auth/reauth', { password }, { silent: true }),
    meta: { silent: true },
    // A server may refuse a wrong password just like an ended session: the session itself tells which.
    onError: (failure) => {
      if (failure instanceof ApiError && failure.status === 401) void refresh();
    },
  });
}
