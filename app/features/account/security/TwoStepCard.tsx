import { Badge, Button } from '@torvi/ui';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Check from '~icons/ph/check-bold';
import ShieldCheckBold from '~icons/ph/shield-check-bold';
import ShieldCheck from '~icons/ph/shield-check-fill';
import ShieldSlash from '~icons/ph/shield-slash-fill';
import { useStartTwoStep } from '../api/twoStep.ts';
import { TwoStepDisableSheet } from './TwoStepDisableSheet.tsx';
import { TwoStepSetupSheet } from './TwoStepSetupSheet.tsx';

interface TwoStepCardProps {
  disabled: boolean;
  run: Confirmed;
}

export function TwoStepCard({ disabled, run }: TwoStepCardProps) {
  const { mfaEnabled } = useMe().user;
  const start = useStartTwoStep(run);
  const [isDisabling, setDisabling] = useState(false);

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
              <Badge tone="warning">Desativada. Recomendamos ativar</Badge>
              <Button
                size="sm"
                leftIcon={<ShieldCheckBold />}
                disabled={disabled}
                loading={start.isPending}
                onClick={() => start.mutate()}
              >
                Ativar
              </Button>
            </>
          )}
        </div>
      </SettingsCard>
      {/* The recovery codes come when the card already says "Ativada". */}
      {start.data && <TwoStepSetupSheet setup={start.data} run={run} onClosed={start.reset} />}
      {isDisabling && <TwoStepDisableSheet onClosed={() => setDisabling(false)} />}
    </>
  );
}
