import { SectionTitle, Skeleton } from '@torvi/ui';
import { useHighlights } from '../api/highlights.ts';
import { HighlightCards } from '../shared/HighlightCards.tsx';

export function HighlightsSection() {
  const { data: highlights = [], isPending } = useHighlights();
  if (isPending) return <Skeleton className="h-52 rounded-3xl" />;
  if (highlights.length === 0) return null;
  return (
    <section>
      <SectionTitle className="mb-3">Destaques</SectionTitle>
      <HighlightCards highlights={highlights} />
    </section>
  );
}
