/*
 * Asks for a typed confirmation and the password, then schedules the deletion of the store. The
 * form holds the values, the mutation sends them, and a failure goes back into the form so that
 * the user can correct it. Closing takes two steps: `isOpen` becomes false first, and `onClosed`
 * then lets the parent unmount the sheet.
 */
import { formatDate, maxCommentLength } from '@torvi/contracts';
import { FormSheet, Input, Notice, PasswordInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { FormFault } from '#core/form/FormFault.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useScheduleStoreDeletion } from '../api/privacy.ts';
import { BulletList } from './BulletList.tsx';

/**
 * 30 days in milliseconds: 2,592,000,000. The texts of this sheet and of the card also say 30
 * days, so they have to change together.
 */
const daysToThinkMs = 30 * 24 * 60 * 60 * 1000;

/** Schedules the deletion of the store. Mounted only while open, so that the typed password isn't kept. */
export function StoreDeletionSheet({ onClosed }: { onClosed: () => void }) {
  const { user, company } = useMe();
  const [isOpen, setOpen] = useState(true);
  // Computed once, when the sheet is mounted, so the day in the warning doesn't change while the
  // user reads it. It comes from this device's clock; the scheduled card shows the date from the
  // `me` data instead.
  const [lastDay] = useState(() =>
    formatDate(new Date(Date.now() + daysToThinkMs), company.timezone),
  );
  const form = useForm(() => ({ reason: '', confirmation: '', password: '' }));
  const { reason, confirmation, password } = form.values;
  const deletion = useScheduleStoreDeletion();
  // Ignores the argument of `onOpenChange`, so any change the sheet asks for closes it.
  const close = () => setOpen(false);

  async function send() {
    try {
      // Sends the fixed word, not the typed text. Input is converted to upper case and trimmed for
      // the check, so " excluir " enables the button too. A reason made only of spaces is sent as
      // null.
      await deletion.mutateAsync({
        confirmation: 'EXCLUIR',
        password,
        reason: reason.trim() || null,
      });
    } catch (failure) {
      // Leaves the sheet open with the typed values, and the early return skips the success
      // message.
      form.refuse(failure, '');
      return;
    }
    // Shown even if the user closed the sheet while the request was running.
    toast.success('Exclusão agendada.', {
      description: 'Enviamos os detalhes para o seu e-mail. Você pode desistir em até 30 dias.',
    });
    close();
  }

  return (
    <FormSheet
      open={isOpen}
      onOpenChange={close}
      onClosed={onClosed}
      modalLocked
      title={`Excluir ${company.name}?`}
      submitLabel="Excluir em 30 dias"
      submitVariant="danger"
      canSubmit={confirmation.trim() === 'EXCLUIR' && password !== ''}
      isSending={deletion.isPending}
      onSubmit={form.submit(send)}
      cancelLabel="Voltar"
    >
      <Notice tone="danger" title="O que acontece:">
        <BulletList
          className="mt-1.5"
          items={[
            'O catálogo online sai do ar agora.',
            `Em ${lastDay}, a loja e todos os dados (produtos, clientes, vendas, fiado) são apagados para sempre.`,
            'Até lá, você pode entrar e cancelar a exclusão.',
            'Baixe seus dados antes, se quiser guardar uma cópia.',
          ]}
        />
      </Notice>
      <FormFault form={form} />
      <TextField
        form={form}
        name="reason"
        label="Por que você está saindo? (opcional)"
        rows={2}
        maxLength={maxCommentLength}
        placeholder="Sua resposta ajuda a melhorar o app."
      />
      <FormField form={form} name="confirmation" label="Digite EXCLUIR para confirmar">
        {(control) => (
          <Input
            {...control}
            value={confirmation}
            onChange={({ target }) => form.set({ confirmation: target.value.toUpperCase() })}
            autoCapitalize="characters"
            autoComplete="off"
            spellCheck={false}
            placeholder="EXCLUIR"
          />
        )}
      </FormField>
      {/* Tells password managers which account the password belongs to. */}
      <input hidden readOnly autoComplete="username" value={user.email} />
      <FormField form={form} name="password" label="Sua senha">
        {(control) => <PasswordInput {...control} {...form.text('password')} />}
      </FormField>
    </FormSheet>
  );
}
