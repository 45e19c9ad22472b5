import { useMutation } from '@tanstack/react-query';
import { maxNameLength, storeNameWithNoun } from '@torvi/contracts';
import { Button, Form, InputField, PasswordField, toast } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { ApiError } from '#core/api/errors.ts';
import { FormFault } from '#core/form/FormFault.tsx';
import { useForm } from '#core/form/useForm.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { PasswordStrength } from '#core/session/PasswordStrength.tsx';
import { type InviteAcceptance, type InvitePreview, publicCalls } from '../publicCalls.ts';

interface AcceptInviteFormProps {
  token: string;
  invite: InvitePreview;
}

/**
 * Lets the user accept an invitation. Signed-in users only confirm, others enter their password or create an account.
 */
export function AcceptInviteForm({ token, invite }: AcceptInviteFormProps) {
  const { me } = useAuth();
  const form = useForm(() => ({ name: me?.user.name ?? '', password: '' }));
  const { name, password } = form.values;
  const enter = useEnterTeam(invite);
  const isNewUser = !invite.userExists;
  const [asksName, setAsksName] = useState(isNewUser);

  const acceptance = useMutation({
    mutationFn: () =>
      enter({ token, name: asksName ? name : undefined, password: password || undefined }),
    onError(failure) {
      const taken = failure instanceof ApiError && failure.details?.['name'];
      if (typeof taken === 'string') form.set({ name: taken });
      const refused = form.refuse(failure, me ? '' : 'password');
      // Somebody in the team already has this user's name.
      if (refused.includes('name')) setAsksName(true);
    },
  });

  return (
    <Form
      onSubmit={form.submit(() => acceptance.mutate())}
      isSending={acceptance.isPending}
      className="gap-4.5"
    >
      {/* Tells password managers which user the password belongs to. */}
      <input hidden readOnly autoComplete="username" value={invite.email} />
      {asksName && (
        <InputField
          label="Seu nome"
          required
          error={form.errors['name']}
          {...form.text('name')}
          name="name"
          autoComplete="name"
          inputSize="lg"
          maxLength={maxNameLength}
          autoFocus
        />
      )}
      {!me && (
        <div className="grid gap-2.5">
          <PasswordField
            label={isNewUser ? 'Crie uma senha' : 'Sua senha'}
            hint={!isNewUser && 'Você já tem conta: use a senha dela.'}
            error={form.errors['password']}
            {...form.text('password')}
            name="password"
            autoComplete={isNewUser ? 'new-password' : 'current-password'}
            inputSize="lg"
            autoFocus={!isNewUser}
          />
          {isNewUser && <PasswordStrength value={password} />}
        </div>
      )}
      <Button
        type="submit"
        size="lg"
        block
        loading={acceptance.isPending}
        disabled={(!me && !password) || (asksName && !name.trim())}
      >
        {me ? 'Aceitar convite' : 'Aceitar e entrar'}
      </Button>
      {/* Below the card on a PC, because a taller card would move the button. */}
      <div className="empty:hidden sm:absolute sm:inset-x-0 sm:top-full sm:mt-4">
        <FormFault form={form} />
      </div>
    </Form>
  );
}

function useEnterTeam({ email, companyName }: InvitePreview) {
  const { applySession, refresh } = useAuth();
  const navigate = useNavigate();

  return async (acceptance: InviteAcceptance) => {
    const answer = await publicCalls.acceptInvite(acceptance);
    if (answer?.me || answer?.token) await applySession(answer);
    const me = answer?.me ?? (await refresh());
    if (me) {
      toast.success('Bem-vindo(a) à equipe!');
      await navigate(paths.home, { replace: true });
      return;
    }
    // A user with two-step verification now belongs to the team, but has to sign in separately.
    toast.success('Convite aceito!', {
      description: `Agora entre com a sua conta para abrir a ${storeNameWithNoun(companyName)}.`,
      duration: 15_000,
    });
    await navigate(withQuery(paths.login, { email }), { replace: true });
  };
}
