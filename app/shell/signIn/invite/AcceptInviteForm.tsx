import { Button, Field, Input, PasswordInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthForm } from '../AuthForm.tsx';
import { MessageBox } from '../MessageBox.tsx';
import { PasswordStrength } from '../PasswordStrength.tsx';
import { type InviteAcceptance, type InvitePreview, publicCalls } from '../publicCalls.ts';
import { useSubmission } from '../useSubmission.ts';

interface AcceptInviteFormProps {
  token: string;
  invite: InvitePreview;
}

/** Asks only for what is missing: nothing, the password of an account, or a whole new account. */
export function AcceptInviteForm({ token, invite }: AcceptInviteFormProps) {
  const { me } = useAuth();
  const [name, setName] = useState('');
  const [password, setPassword] = useState('');
  const { run, isRunning, error } = useSubmission();
  const enter = useEnterTeam(invite);
  const isNewUser = !invite.userExists;

  const accept = () =>
    run(() => enter({ token, name: name || undefined, password: password || undefined }));

  if (me) {
    return (
      <>
        <Button size="lg" block loading={isRunning} onClick={accept}>
          Aceitar convite
        </Button>
        {error && <MessageBox tone="danger">{error}</MessageBox>}
      </>
    );
  }

  return (
    <AuthForm onSubmit={accept}>
      {/* Tells password managers whose password it is. */}
      <input hidden readOnly autoComplete="username" value={invite.email} />
      {isNewUser && (
        <Field label="Seu nome" required>
          {(control) => (
            <Input
              {...control}
              name="name"
              autoComplete="name"
              inputSize="lg"
              maxLength={120}
              autoFocus
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          )}
        </Field>
      )}
      <div className="grid gap-2.5">
        <Field
          label={isNewUser ? 'Crie uma senha' : 'Sua senha'}
          hint={!isNewUser && 'Você já tem conta: use a senha dela.'}
          error={error}
        >
          {(control) => (
            <PasswordInput
              {...control}
              name="password"
              autoComplete={isNewUser ? 'new-password' : 'current-password'}
              inputSize="lg"
              autoFocus={!isNewUser}
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
          )}
        </Field>
        {isNewUser && <PasswordStrength value={password} />}
      </div>
      <Button
        type="submit"
        size="lg"
        block
        loading={isRunning}
        disabled={!password || (isNewUser && !name.trim())}
      >
        Aceitar e entrar
      </Button>
    </AuthForm>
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
    // An account with two-step verification has joined, but only its own sign-in opens it.
    toast.success('Convite aceito!', {
      description: `Agora entre com a sua conta para abrir a ${companyName}.`,
      duration: 15_000,
    });
    await navigate(withQuery(paths.login, { email }), { replace: true });
  };
}
