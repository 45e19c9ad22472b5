/*
 * Shows the outcome of a settings search: a message with a way back when nothing matched,
 * otherwise a counted list. The hits arrive filtered and sorted and are rendered in that order.
 * The query is needed here only for the message and for marking the matched word in each title.
 */
import { Button, Card, EmptyState } from '@torvi/ui';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { HubLink } from './HubLink.tsx';
import { findMatch, type SettingsSearchHit } from './searchSettingsLinks.ts';

interface SettingsSearchResultsProps {
  query: string;
  hits: readonly SettingsSearchHit[];
  onClear: () => void;
}

export function SettingsSearchResults({ query, hits, onClear }: SettingsSearchResultsProps) {
  // `SettingsHome` renders this component only for a query that is not blank, so an empty list
  // means that nothing matched.
  if (hits.length === 0) {
    return (
      <EmptyState
        compact
        icon={<MagnifyingGlass />}
        title={`Nada encontrado para “${query.trim()}”`}
        description="Tente outra palavra, como pix, entrega, impressora ou senha."
        actions={
          <Button variant="link" onClick={onClear}>
            Ver todas as configurações
          </Button>
        }
      />
    );
  }

  return (
    <section aria-label="Resultados da busca" className="grid grid-cols-1 gap-2 lg:max-w-176">
      <h3 className="text-label font-medium text-ink-3">
        {hits.length === 1 ? '1 resultado' : `${hits.length} resultados`}
      </h3>
      <Card className="divide-y divide-line">
        {hits.map(({ link, group }) => (
          <HubLink
            key={link.key}
            to={link.to}
            icon={group.icon}
            title={<MatchedTitle title={link.title} query={query} />}
            text={`${group.title} · ${link.description}`}
          />
        ))}
      </Card>
    </section>
  );
}

function MatchedTitle({ title, query }: { title: string; query: string }) {
  // A hit may have matched by keyword, group title or description, in which case the title stays
  // unmarked. Positions refer to the original title: "preco" in "Formação de preço" gives 12 to
  // 17, which marks "preço" with its accent.
  const match = findMatch(title, query);
  if (!match) return title;
  return (
    <span>
      {title.slice(0, match.start)}
      <mark className="highlighted">{title.slice(match.start, match.end)}</mark>
      {title.slice(match.end)}
    </span>
  );
}
