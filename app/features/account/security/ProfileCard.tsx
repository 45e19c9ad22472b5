import {
  faultsIn,
  maxNameLength,
  nationalDigits,
  type ProfileUpdate,
  profileUpdateSchema,
  type SessionUser,
} from '@torvi/contracts';
import { Badge, Button, Form, PhoneInput } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useUnsavedWork } from '#core/form/useUnsavedWork.ts';
import { useAuth, useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { useSettingsForm } from '#core/settings/useSettingsForm.ts';
import Check from '~icons/ph/check-bold';
import User from '~icons/ph/user-circle-fill';
import { saveProfile, useResendVerification } from '../api/profile.ts';

export function ProfileCard({ disabled }: { disabled: boolean }) {
  const { form, isDirty, canSave, isSaving, save, discard } = useProfileForm();
  useUnsavedWork(
    isDirty,
    'Você fez alterações no seu perfil que ainda não foram salvas.',
    isSaving,
  );

  return (
    <SettingsCard
      icon={<User />}
      title="Seu perfil"
      description="Seu nome aparece nas vendas, no recibo e no registro de atividades."
    >
      <Form onSubmit={() => canSave && !disabled && save()} isSending={isSaving}>
        <fieldset disabled={disabled} className="grid min-w-0 items-start gap-4 sm:grid-cols-2">
          <TextField
            form={form}
            name="name"
            label="Nome"
            required
            autoComplete="name"
            maxLength={maxNameLength}
          />
          <FormField form={form} name="phone" label="Celular">
            {(control) => (
              <PhoneInput
                {...control}
                {...form.value('phone')}
                autoComplete="tel"
                placeholder="(11) 99999-9999"
              />
            )}
          </FormField>
        </fieldset>
        <AccessEmail disabled={disabled} />
        {isDirty && (
          <div className="flex animate-appear justify-end gap-2 motion-reduce:animate-none">
            <Button variant="outline" disabled={isSaving} onClick={discard}>
              Descartar
            </Button>
            <Button
              type="submit"
              className="max-sm:grow"
              loading={isSaving}
              disabled={!canSave || disabled}
            >
              Salvar perfil
            </Button>
          </div>
        )}
      </Form>
    </SettingsCard>
  );
}

function AccessEmail({ disabled }: { disabled: boolean }) {
  const { email, emailVerified } = useMe().user;
  const resend = useResendVerification();

  return (
    <div className="grid gap-1">
      <p className="font-medium text-label">E-mail de acesso</p>
      <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
        <span className="wrap-anywhere">{email}</span>
        {emailVerified ? (
          <Badge tone="success">
            <Check />
            Confirmado
          </Badge>
        ) : (
          <>
            <Badge tone="warning">Não confirmado</Badge>
            <Button
              variant="link"
              disabled={disabled}
              loading={resend.isPending}
              onClick={() => resend.mutate()}
            >
              Reenviar link
            </Button>
          </>
        )}
      </div>
      <p className="text-caption text-ink-3">Para trocar o e-mail de acesso, fale com o suporte.</p>
    </div>
  );
}

type Profile = ReturnType<typeof profileOf>;

const profileOf = ({ name, phone }: SessionUser) => ({
  name,
  phone: nationalDigits(phone),
});

/** Builds the request: always with the name, but with the phone only if it was changed. */
const requestOf = ({ name, phone }: Profile, saved: Profile): ProfileUpdate => ({
  name,
  ...(phone !== saved.phone && { phone }),
});

const faultsOf = (profile: Profile, saved: Profile) =>
  faultsIn(profileUpdateSchema, requestOf(profile, saved));

function useProfileForm() {
  const { refresh } = useAuth();
  const saved = profileOf(useMe().user);
  const { form, state } = useSettingsForm(saved, {
    check: faultsOf,
    asked: ['name', 'phone'],
    savedText: 'Perfil atualizado!',
    async save(typed) {
      // Another device may have changed the profile since this page loaded it. Fields that the user hasn't edited keep
      // their stored value.
      const me = await refresh();
      const stored = me ? profileOf(me.user) : saved;
      const { name, phone } = mergeThreeWay(typed, saved, stored);
      const profile = { name: name.trim(), phone };
      await saveProfile(requestOf(profile, stored));
      return profile;
    },
  });
  const { name, phone } = form.values;

  return {
    form,
    isDirty: name.trim() !== form.saved.name || phone !== form.saved.phone,
    canSave: Object.keys(faultsOf(form.values, form.saved)).length === 0,
    isSaving: state.isSaving,
    save: state.onSave,
    discard: state.onDiscard,
  };
}
