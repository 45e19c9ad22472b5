import { SectionTitle, Skeleton } from '@torvi/ui';
import { useAiSummary } from '../api/aiSummary.ts';
import { AiSummaryCard } from './AiSummaryCard.tsx';
import { AlertsList } from './AlertsList.tsx';
import { MethodNotes } from './MethodNotes.tsx';

const columns =
  'grid grid-cols-1 items-start gap-6 xl:grid-cols-[minmax(0,8fr)_minmax(0,4.6fr)] xl:gap-4';

interface AdviceProps {
  chargesPercent: number | undefined;
  hasNoSales: boolean;
}

/** Recommendations and alerts. Whatever has more to say takes the wide column. */
export function Advice({ chargesPercent, hasNoSales }: AdviceProps) {
  const ai = useAiSummary();
  if (!ai.isFetched) {
    return (
      <div role="status" aria-label="Carregando" className={columns}>
        <Skeleton className="h-96 rounded-2xl" />
        <Skeleton className="h-72 rounded-2xl" />
      </div>
    );
  }
  const recommendations = (
    <section key="recommendations">
      <SectionTitle className="mb-3">Recomendações</SectionTitle>
      <AiSummaryCard query={ai} hasNoSales={hasNoSales} />
    </section>
  );
  const alerts = <AlertsList key="alerts" />;
  const [main, aside] = ai.data?.available ? [recommendations, alerts] : [alerts, recommendations];
  return (
    <div className={columns}>
      {main}
      <div className="grid grid-cols-1 gap-5">
        {aside}
        <MethodNotes chargesPercent={chargesPercent} />
      </div>
    </div>
  );
}
