/*
 * Shows the highlights under a heading, or nothing at all if there are none.
 */
import { SectionTitle } from '@torvi/ui';
import { useHighlights } from '../api/highlights.ts';
import { HighlightCards } from '../shared/HighlightCards.tsx';

export function HighlightsSection() {
  // The default makes loading and failure look like an empty list, so the heading never stands
  // alone.
  const { data: highlights = [] } = useHighlights();
  if (highlights.length === 0) return null;
  return (
    <section>
      <SectionTitle className="mb-3">Destaques</SectionTitle>
      <HighlightCards highlights={highlights} />
    </section>
  );
}
