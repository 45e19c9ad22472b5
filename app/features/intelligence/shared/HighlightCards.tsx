import { entryOf, type IntelligenceHighlight } from '@torvi/contracts';
import { buttonClasses, InsightCard, StaggerItem, StaggerList } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';
import { paths } from '#core/navigation/paths.ts';
import Coins from '~icons/ph/coins-fill';
import Diamond from '~icons/ph/diamond-fill';
import LinkSimple from '~icons/ph/link-simple-fill';
import Package from '~icons/ph/package-fill';
import Sparkle from '~icons/ph/sparkle-fill';
import Star from '~icons/ph/star-fill';
import TrendDown from '~icons/ph/trend-down-bold';
import TrendUp from '~icons/ph/trend-up-bold';
import { FindingText } from './FindingText.tsx';

interface HighlightKind {
  eyebrow: string;
  icon: ReactNode;
  /** Advice for findings that the server sends without advice. */
  advice?: string;
}

const kinds: Readonly<Record<string, HighlightKind>> = {
  stockout: {
    eyebrow: 'Estoque',
    icon: <Package />,
    advice: 'Reponha antes de acabar para não perder vendas.',
  },
  loss: { eyebrow: 'Prejuízo', icon: <TrendDown /> },
  star: {
    eyebrow: 'Estrela do mês',
    icon: <Star />,
    advice: 'Proteja a grade e dê destaque na vitrine.',
  },
  idle_capital: {
    eyebrow: 'Capital parado',
    icon: <Coins />,
    advice: 'Promoção, kit ou liquidação liberam esse dinheiro.',
  },
  hidden_gem: {
    eyebrow: 'Joia escondida',
    icon: <Diamond />,
    advice: 'Margem boa merece fotos melhores e vitrine.',
  },
  trend: {
    eyebrow: 'Em alta',
    icon: <TrendUp />,
    advice: 'Confira a grade antes que falte numeração.',
  },
  pair: {
    eyebrow: 'Comprados juntos',
    icon: <LinkSimple />,
    advice: 'Ofereça as duas peças juntas no balcão e no catálogo.',
  },
};
const otherKind: HighlightKind = { eyebrow: 'Destaque', icon: <Sparkle /> };

/** Shows findings side by side on a dark background. On phones, each is a card in a row that scrolls sideways. */
export function HighlightCards({ highlights }: { highlights: readonly IntelligenceHighlight[] }) {
  const shown = useMaskAmounts();
  return (
    <StaggerList className="-mx-4 flex snap-x scroll-px-4 gap-3 overflow-x-auto px-4 max-sm:scrollbar-none sm:mx-0 sm:flex-wrap sm:gap-0 sm:overflow-hidden sm:rounded-3xl sm:bg-dark sm:px-0">
      {highlights.map(({ id, kind, text, body, link }) => {
        const { eyebrow, icon, advice } = entryOf(kinds, kind) ?? otherKind;
        const whatToDo = body || advice;
        return (
          <StaggerItem
            key={id}
            className="flex w-[86%] max-w-90 shrink-0 snap-start only:w-full only:max-w-none sm:w-auto sm:max-w-none sm:shrink sm:grow sm:basis-72"
          >
            <InsightCard
              eyebrow={eyebrow}
              icon={icon}
              title={<FindingText text={text} />}
              className="w-full shadow-[-1px_-1px_0_var(--color-line)] max-sm:shadow-none sm:rounded-none"
              action={
                <Link
                  to={link || paths.intelligence}
                  aria-label={`Ver detalhes: ${eyebrow}`}
                  className={buttonClasses({ variant: 'on-dark', size: 'sm' })}
                >
                  Ver detalhes
                </Link>
              }
            >
              {whatToDo && <p className="text-label">{shown(whatToDo)}</p>}
            </InsightCard>
          </StaggerItem>
        );
      })}
    </StaggerList>
  );
}
