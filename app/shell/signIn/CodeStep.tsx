import { useMutation } from '@tanstack/react-query';
import { Button, Field, Form, IconTile, Input } from '@torvi/ui';
import { ApiError } from '#core/api/errors.ts';
import { useForm } from '#core/form/useForm.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import ShieldCheck from '~icons/ph/shield-check-fill';
import { AuthLayout } from './AuthLayout.tsx';

interface CodeStepProps {
  challengeToken: string;
  onEntered: () => void | Promise<void>;
  onBack: () => void;
  /** Called when the user has taken too long, and has to begin again with the password. */
  onLapsed: (failure: Error) => void;
}

/** Asks for the code of an account with two-step verification. */
export function CodeStep({ challengeToken, onEntered, onBack, onLapsed }: CodeStepProps) {
  const { verifyMfa } = useAuth();
  const form = useForm(() => ({ code: '' }));
  const { code } = form.values;
  const verification = useMutation({
    mutationFn: async (typed: typeof form.values) => {
      await verifyMfa(challengeToken, typed.code);
      await onEntered();
    },
    onError(failure) {
      const hasLapsed = failure instanceof ApiError && failure.code === 'SESSION_EXPIRED';
      if (hasLapsed) onLapsed(failure);
      else form.refuse(failure, 'code');
    },
  });

  return (
    <AuthLayout
      title="Verificação em duas etapas"
      subtitle="Digite o código de 6 dígitos do seu app autenticador."
    >
      <Form
        onSubmit={form.submit(verification.mutate)}
        isSending={verification.isPending}
        className="gap-4.5"
      >
        <IconTile>
          <ShieldCheck />
        </IconTile>
        <Field
          label="Código"
          hint="Sem acesso ao app? Use um dos seus códigos de recuperação."
          error={form.errors['code']}
        >
          {(control) => (
            <Input
              {...control}
              {...form.text('code')}
              inputMode="numeric"
              autoComplete="one-time-code"
              placeholder="000000"
              autoFocus
              className="h-14 text-center text-heading tracking-[0.3em]"
            />
          )}
        </Field>
        <Button
          type="submit"
          size="lg"
          block
          loading={verification.isPending}
          disabled={code.trim().length < 6}
        >
          Confirmar
        </Button>
        <Button variant="ghost" block onClick={onBack}>
          Voltar
        </Button>
      </Form>
    </AuthLayout>
  );
}
