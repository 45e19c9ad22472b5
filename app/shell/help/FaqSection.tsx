import { countLabel, normalizeSearch } from '@torvi/contracts';
import { Button, Collapsible, EmptyState, ListGroup, PillTabs } from '@torvi/ui';
import { useState } from 'react';
import { scrollToSection } from '#core/browser/scrollToSection.ts';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { faqTopics } from './faq.ts';
import { findFaq, type TopicFilter } from './findFaq.ts';

const topicFilters: { value: TopicFilter; label: string }[] = ['Todas' as const, ...faqTopics].map(
  (topic) => ({ value: topic, label: topic }),
);

interface FaqSectionProps {
  search: string;
  hasSupport: boolean;
}

export function FaqSection({ search, hasSupport }: FaqSectionProps) {
  const [topic, setTopic] = useState<TopicFilter>('Todas');
  const isSearching = normalizeSearch(search) !== '';
  const found = findFaq(search, topic);
  const startsOpen = isSearching && found.length <= 2;
  useAnnounceResultCount(search.trim(), isSearching ? found.length : undefined);

  return (
    <section id="faq" aria-labelledby="faq-title" className="link-target grid grid-cols-1 gap-3">
      <h2 id="faq-title" className="mt-2 text-title font-semibold">
        Perguntas frequentes
      </h2>
      {!isSearching && (
        <PillTabs
          className="lg:flex-wrap"
          aria-label="Assunto"
          value={topic}
          onChange={setTopic}
          items={topicFilters}
        />
      )}
      {isSearching && found.length > 0 && (
        <p className="text-ink-2">
          {countLabel(found.length, 'resultado', 'resultados')} para “{search.trim()}”
        </p>
      )}
      {found.length === 0 && <NothingFound hasSupport={hasSupport} />}
      {found.length > 0 && (
        // `defaultOpen` only has an effect when an answer is first rendered. The key makes React render all answers
        // anew when a search begins or ends, and when `startsOpen` changes.
        <ListGroup inset key={`${isSearching} ${startsOpen}`}>
          {found.map((entry) => (
            <Collapsible
              key={entry.q}
              flush
              title={entry.q}
              subtitle={isSearching && entry.topic}
              defaultOpen={startsOpen}
            >
              <div className="grid max-w-[42rem] gap-2 text-ink-2">
                {entry.a.split('\n').map((paragraph) => (
                  <p key={paragraph}>{paragraph}</p>
                ))}
              </div>
            </Collapsible>
          ))}
        </ListGroup>
      )}
    </section>
  );
}

function NothingFound({ hasSupport }: { hasSupport: boolean }) {
  return (
    <EmptyState
      compact
      icon={<MagnifyingGlass />}
      title="Não encontramos nada"
      description={
        hasSupport
          ? 'Tente outras palavras ou fale com o suporte.'
          : 'Tente outras palavras ou envie sua dúvida pelo formulário no fim da página.'
      }
      actions={
        <Button
          variant="outline"
          onClick={() => scrollToSection(hasSupport ? 'contato' : 'sugestao')}
        >
          {hasSupport ? 'Falar com o suporte' : 'Enviar sua dúvida'}
        </Button>
      }
    />
  );
}
