/*
 * Reads the highlights and passes them to the cards shared with the Intelligence feature. A
 * skeleton holds the place during the first read, and without any highlights the whole section
 * disappears, heading included.
 */
import { NewBadge, SectionTitle, Skeleton } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { isFirstRead } from '#core/query/isFirstRead.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useHighlights } from '#features/intelligence/api/highlights.ts';
import { HighlightCards } from '#features/intelligence/shared/HighlightCards.tsx';

/** Shows the most important findings from the Intelligence page, to users who may open that page. */
export function Highlights() {
  // The permission is an argument and not a condition around the call, because hooks must run on
  // each render.
  const read = useHighlights(usePermission('intelligence.view'));
  // The empty default also covers a read that failed without data, so the section is then left out
  // without an error text.
  const { data: highlights = [] } = read;
  if (isFirstRead(read)) return <Skeleton className="mt-3 h-60 rounded-3xl sm:mt-4" />;
  if (highlights.length === 0) return null;
  return (
    <section aria-label="Destaques da inteligência" className="mt-3 sm:mt-4">
      <SectionTitle
        className="mb-3"
        action={
          <TextLink to={paths.intelligence} className="text-label">
            Abrir Inteligência
          </TextLink>
        }
      >
        Inteligência <NewBadge className="ml-1" />
      </SectionTitle>
      <HighlightCards highlights={highlights} />
    </section>
  );
}
