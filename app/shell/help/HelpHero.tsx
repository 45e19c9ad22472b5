import { buttonClasses, cx, Highlight, SearchInput } from '@torvi/ui';
import { SectionLink } from './SectionLink.tsx';

const sections = [
  { id: 'instalar', label: 'Instalar no celular' },
  { id: 'computador', label: 'Usar no computador' },
  { id: 'atalhos', label: 'Atalhos do PDV' },
  { id: 'contato', label: 'Falar com o suporte' },
  { id: 'sugestao', label: 'Enviar sugestão' },
];

interface HelpHeroProps {
  search: string;
  onSearch: (text: string) => void;
  hasSupport: boolean;
}

export function HelpHero({ search, onSearch, hasSupport }: HelpHeroProps) {
  const links = sections.filter(({ id }) => id !== 'contato' || hasSupport);
  return (
    // On narrow layouts, the dark background of the page header continues here.
    <div
      data-theme="dark"
      className="-mx-4 -mt-4 grid grid-cols-1 gap-4 rounded-b-3xl bg-dark px-4 pt-3 pb-5 sm:-mx-6 sm:-mt-6 sm:px-6 lg:mx-0 lg:mt-0 lg:rounded-3xl lg:p-6"
    >
      <div>
        <h2 className="text-greeting font-bold">
          Como podemos <Highlight>ajudar?</Highlight>
        </h2>
        <p className="mt-1 text-pretty text-ink-2">
          Busque nas perguntas frequentes ou fale com a gente.
        </p>
      </div>
      <SearchInput
        inputSize="lg"
        value={search}
        onChange={onSearch}
        placeholder="Ex.: fiado, Pix, estoque, impressora..."
        aria-label="Buscar nas perguntas frequentes"
        // Closes the phone's keyboard, which covers the answers.
        onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
      />
      <nav
        aria-label="Nesta página"
        className="-mx-4 -my-1 flex gap-2 overflow-x-auto px-4 py-1 scrollbar-none sm:-mx-6 sm:px-6 lg:mx-0 lg:flex-wrap lg:px-0"
      >
        {links.map(({ id, label }) => (
          <SectionLink
            key={id}
            to={id}
            className={cx(buttonClasses({ variant: 'on-dark', size: 'sm' }), 'shrink-0')}
          >
            {label}
          </SectionLink>
        ))}
      </nav>
    </div>
  );
}
