import { useMutation } from '@tanstack/react-query';
import type { SignupInput } from '@torvi/contracts';
import { buttonClasses, cx, late } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { useForm } from '#core/form/useForm.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthLayout } from '../AuthLayout.tsx';
import { OwnerStep } from './OwnerStep.tsx';
import { StoreStep } from './StoreStep.tsx';
import {
  emptyOwner,
  emptyStore,
  ownerFaults,
  showRefusal,
  signupOf,
  storeFaults,
} from './signupForm.ts';

const CodeStep = late(async () => (await import('../CodeStep.tsx')).CodeStep);

/** Creates a new store and its owner's account, in two steps. */
export function SignupPage() {
  const { signup } = useAuth();
  const navigate = useNavigate();
  const [step, setStep] = useState<1 | 2>(1);
  const store = useForm(() => emptyStore, storeFaults);
  const owner = useForm(() => emptyOwner, ownerFaults);
  const [challenge, setChallenge] = useState<string | null>(null);
  const enter = () => navigate(withQuery(paths.home, { 'bem-vindo': 1 }), { replace: true });
  const creation = useMutation({
    mutationFn: async (account: SignupInput) => {
      const answer = await signup(account);
      // The e-mail address already has an account with two-step verification. The new store is added to that account.
      if (answer.mfaRequired && answer.challengeToken) setChallenge(answer.challengeToken);
      else await enter();
    },
    onError: (failure) => setStep(showRefusal(failure, store, owner)),
  });

  if (challenge !== null) {
    const signIn = () => navigate(paths.login, { replace: true });
    return (
      <CodeStep challengeToken={challenge} onEntered={enter} onBack={signIn} onLapsed={signIn} />
    );
  }

  const footer = (
    <p>
      Já tem conta?{' '}
      <Link to={paths.login} className={`${buttonClasses({ variant: 'link' })} text-label`}>
        Entrar
      </Link>
    </p>
  );

  if (step === 1) {
    return (
      <AuthLayout title="Crie sua loja grátis" footer={footer}>
        <SignupProgress step={1} />
        <StoreStep form={store} onSubmit={store.submit(() => setStep(2))} />
      </AuthLayout>
    );
  }
  return (
    <AuthLayout
      title="Agora, seus dados"
      subtitle="Você vai usar o e-mail e a senha para entrar."
      footer={footer}
    >
      <SignupProgress step={2} />
      <OwnerStep
        form={owner}
        isSending={creation.isPending}
        onSubmit={owner.submit((values) => creation.mutate(signupOf(store.values, values)))}
        onBack={() => setStep(1)}
      />
    </AuthLayout>
  );
}

const names = { 1: 'Sua loja', 2: 'Seus dados' };

function SignupProgress({ step }: { step: 1 | 2 }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset groups controls, and this has none
    <div role="group" aria-label={`Passo ${step} de 2`} className="grid grid-cols-2 gap-1.5">
      <span className="h-1 rounded-full bg-primary" />
      <span
        className={cx(
          'h-1 rounded-full transition-colors duration-slow',
          step === 2 ? 'bg-primary' : 'bg-surface-3',
        )}
      />
      <p className="col-span-2 text-caption text-ink-3">{`Passo ${step} de 2 · ${names[step]}`}</p>
    </div>
  );
}
