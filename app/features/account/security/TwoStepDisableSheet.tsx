import { FormSheet, PasswordInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { FormFault } from '#core/form/FormFault.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useDisableTwoStep } from '../api/twoStep.ts';

/** Turns two-step verification off. Mounted only while open, so that the typed password isn't kept. */
export function TwoStepDisableSheet({ onClosed }: { onClosed: () => void }) {
  const { email } = useMe().user;
  const [isOpen, setOpen] = useState(true);
  const form = useForm(() => ({ password: '', code: '' }));
  const { password } = form.values;
  const code = form.values.code.trim();
  const disabling = useDisableTwoStep();
  const close = () => setOpen(false);

  async function send() {
    try {
      await disabling.mutateAsync({ password, code });
    } catch (failure) {
      form.refuse(failure, '');
      return;
    }
    // Shown even if the user closed the sheet while the request was running.
    toast.success('Verificação em duas etapas desativada.');
    close();
  }

  return (
    <FormSheet
      size="sm"
      open={isOpen}
      onOpenChange={close}
      onClosed={onClosed}
      title="Desativar verificação em duas etapas"
      description="Sua conta fica protegida só pela senha. Confirme com a senha e um código do app."
      submitLabel="Desativar"
      submitVariant="danger"
      canSubmit={password !== '' && code.length >= 6}
      isSending={disabling.isPending}
      onSubmit={form.submit(send)}
      cancelLabel="Cancelar"
    >
      <FormFault form={form} />
      {/* Tells password managers which account the password belongs to. */}
      <input hidden readOnly autoComplete="username" value={email} />
      <FormField form={form} name="password" label="Senha">
        {(control) => <PasswordInput {...control} {...form.text('password')} autoFocus />}
      </FormField>
      <TextField
        form={form}
        name="code"
        label="Código do app ou de recuperação"
        autoComplete="one-time-code"
        autoCapitalize="none"
        spellCheck={false}
        placeholder="000000"
      />
    </FormSheet>
  );
}
