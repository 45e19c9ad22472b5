import { buttonClasses } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthLayout } from '../AuthLayout.tsx';
import { OwnerStep } from './OwnerStep.tsx';
import { SignupProgress } from './SignupProgress.tsx';
import { StoreStep } from './StoreStep.tsx';
import {
  checkSignup,
  checkStore,
  concernsStore,
  emptySignup,
  hasErrors,
  refusedSignup,
  type SignupErrors,
  type SignupValues,
} from './signupForm.ts';

/** A new store and its owner's account, in two short steps. */
export function SignupPage() {
  const { signup } = useAuth();
  const navigate = useNavigate();
  const [step, setStep] = useState<1 | 2>(1);
  const [values, setValues] = useState(emptySignup);
  const [errors, setErrors] = useState<SignupErrors>({});
  const [isRunning, setRunning] = useState(false);

  function change<Name extends keyof SignupValues>(field: Name, value: SignupValues[Name]) {
    setValues((current) => ({ ...current, [field]: value }));
    setErrors((current) => ({ ...current, [field]: undefined }));
  }

  function goOn() {
    const found = checkStore(values);
    setErrors(found);
    if (!hasErrors(found)) setStep(2);
  }

  function refuse(found: SignupErrors) {
    setErrors(found);
    if (concernsStore(found)) setStep(1);
  }

  async function create() {
    const checked = checkSignup(values);
    if (!checked.ok) return refuse(checked.fields);

    setErrors({});
    setRunning(true);
    try {
      await signup(checked.value);
      await navigate(withQuery(paths.home, { 'bem-vindo': 1 }), { replace: true });
    } catch (failure) {
      refuse(refusedSignup(failure));
    } finally {
      setRunning(false);
    }
  }

  const form = { values, errors, onChange: change };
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
        <StoreStep {...form} onSubmit={goOn} />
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
      <OwnerStep {...form} isRunning={isRunning} onSubmit={create} onBack={() => setStep(1)} />
    </AuthLayout>
  );
}
