/*
 * Arranges the advice part of the overview in two columns, which become one on narrow screens. It
 * runs the query for the AI summary itself, because the answer decides the order of the columns as
 * well as the content of the card.
 */
import { SectionTitle } from '@torvi/ui';
import { useAiSummary } from '../api/aiSummary.ts';
import { AiSummaryCard } from './AiSummaryCard.tsx';
import { AlertsList } from './AlertsList.tsx';
import { MethodNotes } from './MethodNotes.tsx';

interface AdviceProps {
  chargesPercent: number | undefined;
  hasNoSales: boolean;
}

/**
 * Shows recommendations and alerts. The recommendations get the wide column if the AI is available, otherwise the
 * alerts do.
 */
export function Advice({ chargesPercent, hasNoSales }: AdviceProps) {
  const ai = useAiSummary();
  const recommendations = (
    <section key="recommendations">
      <SectionTitle className="mb-3">Recomendações</SectionTitle>
      <AiSummaryCard query={ai} hasNoSales={hasNoSales} />
    </section>
  );
  const alerts = <AlertsList key="alerts" />;
  // While the query has no data, the alerts come first. The columns are different parents, so a
  // swap mounts both sections anew and their local state is lost.
  const [main, aside] = ai.data?.available ? [recommendations, alerts] : [alerts, recommendations];
  return (
    <div className="grid grid-cols-1 items-start gap-6 xl:grid-cols-[minmax(0,8fr)_minmax(0,4.6fr)] xl:gap-4">
      {main}
      <div className="grid grid-cols-1 gap-5">
        {aside}
        <MethodNotes chargesPercent={chargesPercent} />
      </div>
    </div>
  );
}
