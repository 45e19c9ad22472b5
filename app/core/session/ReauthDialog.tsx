import { useMutation } from '@tanstack/react-query';
import { FormSheet, PasswordInput, remountOnOpen } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import ShieldCheck from '~icons/ph/shield-check';
import { api } from '../api/client.ts';
import { ApiError } from '../api/errors.ts';
import { useForm } from '../form/useForm.ts';
import { useAuth } from './AuthProvider.tsx';

interface ReauthDialogProps {
  open: boolean;
  onAnswer: (isConfirmed: boolean) => void;
}

const blank = { password: '' };

export const ReauthDialog = remountOnOpen(({ open, onAnswer }: ReauthDialogProps) => {
  const { me, refresh } = useAuth();
  const form = useForm(() => blank);
  const confirmation = useMutation({
    // The password isn't passed as a variable of the mutation, since React Query would keep it in its cache.
    mutationFn: () => api.post('/auth/reauth', form.get().values, { silent: true }),
    onSuccess: () => onAnswer(true),
    onError(failure) {
      form.refuse(failure, 'password');
      // The response to a wrong password may look like that of an ended session. Loading the session again shows
      // whether it has ended.
      if (failure instanceof ApiError && failure.status === 401) void refresh();
    },
  });

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={() => onAnswer(false)}
      onClosed={() => form.restart(blank)}
      title="Confirme sua senha"
      description="Por segurança, confirme sua senha para continuar. Vale por 10 minutos."
      submitLabel="Confirmar"
      canSubmit={form.values.password !== ''}
      isSending={confirmation.isPending}
      onSubmit={form.submit(() => confirmation.mutate())}
      cancelLabel="Cancelar"
    >
      {/* Tells password managers which user the password belongs to. */}
      <input hidden readOnly autoComplete="username" value={me?.user.email ?? ''} />
      <FormField form={form} name="password" label="Senha">
        {(control) => (
          <PasswordInput
            {...control}
            {...form.text('password')}
            name="password"
            leading={<ShieldCheck />}
            autoFocus
          />
        )}
      </FormField>
    </FormSheet>
  );
});
