/*
 * Renders the start page of the settings, with a search box on top and one of two views below it.
 * The search text is the only state that switches the view: `isSearching` and `hits` are worked
 * out from it again on each render. While the text is blank, the popular words, the readiness card
 * and the groups are shown; otherwise the search results replace them. The membership goes into
 * the search, so a user gets only links they may see.
 */
import { Chip, Eyebrow, Highlight, SearchInput } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsGroups } from './SettingsGroups.tsx';
import { SettingsSearchResults } from './SettingsSearchResults.tsx';
import { StoreReadinessCard } from './StoreReadinessCard.tsx';
import { searchSettingsLinks } from './searchSettingsLinks.ts';

/**
 * A click puts the word into the search box, so it runs through the same search as typed text. The
 * word is also the React key of its chip and must not occur twice.
 */
const popularSearches = ['Pix', 'Frete', 'Recibo', 'Senha', 'Margem'];

export function SettingsHome() {
  const { company, membership } = useMe();
  const { text, setText, clear } = useSearchText(0);
  const navigate = useNavigate();
  useScrollToTopOnNavigate();

  // Spaces alone do not count as a search. `searchSettingsLinks` finds no words in them either, so
  // without the trim a blank query would show the "nothing found" message instead of the groups.
  const isSearching = text.trim() !== '';
  const hits = searchSettingsLinks(text, membership);
  // `undefined` means that no search is running. A count of 0 is a real result: a search without
  // hits.
  useAnnounceResultCount(text.trim(), isSearching ? hits.length : undefined);

  return (
    <PageScaffold title="Configurações" width="xl">
      <div className="grid grid-cols-1 gap-6">
        <div className="grid grid-cols-1 gap-3 lg:max-w-176">
          <div>
            <Eyebrow>
              <span className="wrap-anywhere">{company.name}</span>
            </Eyebrow>
            <h2 className="mt-1 text-greeting font-bold">
              O que você quer <Highlight>ajustar</Highlight>?
            </h2>
          </div>
          <SearchInput
            inputSize="lg"
            value={text}
            onChange={setText}
            placeholder="Busque por pix, frete, recibo, senha..."
            aria-label="Buscar configuração"
            onKeyDown={(event) => {
              // Hits are sorted by score, so Enter opens the best match. With a blank query or no
              // match `hits[0]` is undefined and Enter does nothing.
              if (event.key === 'Enter' && hits[0]) void navigate(hits[0].link.to);
            }}
          />
          {!isSearching && (
            <div className="flex flex-wrap items-center gap-x-1.5 gap-y-2.5 sm:gap-x-2">
              <span className="text-caption text-ink-3 max-sm:w-full">Mais buscados:</span>
              {popularSearches.map((word) => (
                <Chip key={word} onClick={() => setText(word)} className="max-sm:px-2.5">
                  {word}
                </Chip>
              ))}
            </div>
          )}
        </div>

        {isSearching ? (
          <SettingsSearchResults query={text} hits={hits} onClear={clear} />
        ) : (
          <>
            <StoreReadinessCard />
            <SettingsGroups />
          </>
        )}

        <p className="text-label text-ink-2">
          Precisa de ajuda? Veja as <TextLink to={paths.help}>perguntas frequentes</TextLink>.
        </p>
      </div>
    </PageScaffold>
  );
}
