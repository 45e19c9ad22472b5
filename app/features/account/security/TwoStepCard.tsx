import { Badge, Button } from '@torvi/ui';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Check from '~icons/ph/check-bold';
import ShieldCheckBold from '~icons/ph/shield-check-bold';
import ShieldCheck from '~icons/ph/shield-check-fill';
import ShieldSlash from '~icons/ph/shield-slash-fill';
import { useResendVerification } from '../api/profile.ts';
import { useStartTwoStep } from '../api/twoStep.ts';
import { TwoStepDisableSheet } from './TwoStepDisableSheet.tsx';
import { TwoStepSetupSheet } from './TwoStepSetupSheet.tsx';

interface TwoStepCardProps {
  disabled: boolean;
  run: Confirmed;
}

export function TwoStepCard({ disabled, run }: TwoStepCardProps) {
  const { mfaEnabled, emailVerified } = useMe().user;
  const start = useStartTwoStep(run);
  const resend = useResendVerification();
  const [isDisabling, setDisabling] = useState(false);
  const next = emailVerified
    ? ({ label: 'Ativar', icon: <ShieldCheckBold />, look: 'primary', step: start } as const)
    : ({ label: 'Reenviar link', icon: null, look: 'soft', step: resend } as const);

  return (
    <>
      <SettingsCard
        icon={mfaEnabled ? <ShieldCheck /> : <ShieldSlash />}
        title="Verificação em duas etapas"
        description="Além da senha, pede um código do app autenticador do seu celular ao entrar. Protege sua loja mesmo se alguém descobrir sua senha."
      >
        <div className="flex flex-wrap items-center justify-between gap-3">
          {mfaEnabled ? (
            <>
              <Badge tone="success">
                <Check />
                Ativada
              </Badge>
              <Button
                variant="danger-ghost"
                size="sm"
                disabled={disabled}
                onClick={() => setDisabling(true)}
              >
                Desativar
              </Button>
            </>
          ) : (
            <>
              <span className="flex flex-wrap items-center gap-2 text-label">
                <Badge tone="warning">Desativada{emailVerified && '. Recomendamos ativar'}</Badge>
                {!emailVerified && 'Confirme seu e-mail antes.'}
              </span>
              <Button
                size="sm"
                variant={next.look}
                leftIcon={next.icon}
                disabled={disabled}
                loading={next.step.isPending}
                onClick={() => next.step.mutate()}
              >
                {next.label}
              </Button>
            </>
          )}
        </div>
      </SettingsCard>
      {/* Stays open after two-step verification has been turned on, to show the recovery codes. */}
      {start.data && <TwoStepSetupSheet setup={start.data} run={run} onClosed={start.reset} />}
      {isDisabling && <TwoStepDisableSheet onClosed={() => setDisabling(false)} />}
    </>
  );
}
