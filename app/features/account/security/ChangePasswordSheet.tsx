/*
 * Asks for the current password and, twice, for a new one, then sends the change. The checks are
 * derived from the form values on each render, and they drive both the error texts and the submit
 * button. A refused request returns to the form; a successful one shows a message and closes the
 * sheet, which is unmounted through `onClosed`.
 */
import { FormSheet, PasswordField, PasswordInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { FormFault } from '#core/form/FormFault.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { PasswordStrength } from '#core/session/PasswordStrength.tsx';
import { useChangePassword } from '../api/profile.ts';

/** Changes the user's password. Mounted only while open, so that the typed passwords aren't kept. */
export function ChangePasswordSheet({ onClosed }: { onClosed: () => void }) {
  const { email } = useMe().user;
  // Starts open because mounting the sheet is what opens it. Setting this to false closes it,
  // while the parent still keeps it mounted until `onClosed`.
  const [isOpen, setOpen] = useState(true);
  const form = useForm(() => ({ currentPassword: '', newPassword: '', repeated: '' }));
  const { currentPassword, newPassword, repeated } = form.values;
  const change = useChangePassword();
  // The first condition keeps the error away from an untouched form, where both fields are empty
  // and therefore equal.
  const isSame = newPassword !== '' && newPassword === currentPassword;
  // Also true while both fields are empty. The button stays disabled then, because `canSubmit`
  // needs a new password of at least 8 characters.
  const isRepeated = repeated === newPassword;
  const close = () => setOpen(false);

  async function send() {
    try {
      // The repeated password is only compared here and isn't sent.
      await change.mutateAsync({ currentPassword, newPassword });
    } catch (failure) {
      // The typed passwords stay in the fields, so the user can correct one and send again.
      form.refuse(failure, '');
      return;
    }
    // Shown even if the user closed the sheet while the request was running.
    toast.success('Senha alterada!', {
      description: 'Por segurança, os outros aparelhos foram desconectados.',
    });
    close();
  }

  return (
    <FormSheet
      size="sm"
      open={isOpen}
      onOpenChange={close}
      onClosed={onClosed}
      title="Trocar senha"
      description="Os outros aparelhos conectados serão desconectados."
      submitLabel="Salvar nova senha"
      canSubmit={currentPassword !== '' && newPassword.length >= 8 && isRepeated && !isSame}
      isSending={change.isPending}
      onSubmit={form.submit(send)}
      cancelLabel="Cancelar"
    >
      <FormFault form={form} />
      {/* Tells password managers which account the new password belongs to. */}
      <input hidden readOnly autoComplete="username" value={email} />
      <FormField form={form} name="currentPassword" label="Senha atual">
        {(control) => <PasswordInput {...control} {...form.text('currentPassword')} autoFocus />}
      </FormField>
      <div className="grid gap-2.5">
        <PasswordField
          label="Nova senha"
          hint="Pelo menos 8 caracteres."
          error={
            isSame ? 'A nova senha precisa ser diferente da atual.' : form.errors['newPassword']
          }
          {...form.text('newPassword')}
          autoComplete="new-password"
        />
        <PasswordStrength value={newPassword} />
      </div>
      <PasswordField
        label="Repita a nova senha"
        error={repeated !== '' && !isRepeated && 'As senhas não são iguais.'}
        {...form.text('repeated')}
        autoComplete="new-password"
      />
    </FormSheet>
  );
}
