import type { DashboardSummary } from '@torvi/contracts';
import { Card, cx, Highlight, IconButton, ProgressRing } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SetupStepLink } from '#features/settings/shared/SetupStepLink.tsx';
import X from '~icons/ph/x-bold';
import { useGuideCard } from '../api/guideCards.ts';
import { firstSteps } from './firstSteps.ts';

interface FirstStepsCardProps {
  summary: DashboardSummary;
  /** Whether the card takes the full page width, with several steps in a row. */
  wide?: boolean;
}

/** Shows the setup steps of a new store. Hidden once all steps are done, or when dismissed. */
export function FirstStepsCard({ summary, wide = false }: FirstStepsCardProps) {
  const steps = firstSteps(summary, useMe().company);
  const canManage = usePermission('settings.manage');
  const { isDismissed, dismiss } = useGuideCard('setup');
  const done = steps.filter((step) => step.done).length;
  const left = steps.length - done;
  if (!canManage || isDismissed || left === 0) return null;

  return (
    <Card className="overflow-clip">
      <div className="flex items-center gap-4 p-4">
        <ProgressRing
          value={done}
          max={steps.length}
          size={52}
          strokeWidth={5}
          label={`${done}/${steps.length}`}
          aria-label={`${done} de ${steps.length} passos concluídos`}
        />
        <div className="min-w-0 grow">
          <h2 className="font-semibold text-title">
            Deixe sua loja <Highlight>pronta</Highlight>
          </h2>
          <p className="text-caption text-ink-3">
            {done === 0
              ? 'Seis passos rápidos para começar a vender.'
              : `${done} de ${steps.length} feitos. ${left === 1 ? 'Falta' : 'Faltam'} ${left}.`}
          </p>
        </div>
        <IconButton
          size="sm"
          aria-label="Dispensar a lista de primeiros passos"
          className="self-start"
          onClick={dismiss}
        >
          <X />
        </IconButton>
      </div>
      {/* Each step draws a line to the left of itself. The card cuts off the lines of the first column. */}
      <ol className={cx('grid grid-cols-1 text-label', wide && 'sm:grid-cols-2 xl:grid-cols-3')}>
        {steps.map((step) => (
          <li key={step.key} className="-ml-px grid border-t border-l border-line">
            <SetupStepLink step={step} />
          </li>
        ))}
      </ol>
    </Card>
  );
}
