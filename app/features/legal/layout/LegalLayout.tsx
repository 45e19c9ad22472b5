/*
 * Builds the page shared by the legal documents from a title, a summary and an array of sections.
 * That array feeds the text and both tables of contents, so their numbers agree.
 * `useSectionInView` turns the scroll position into a section id, which both tables highlight.
 * Both are rendered at every width, and CSS shows the box above the text or the list beside it. A
 * click in either ends in `goToSection`, which looks up the elements that `Section` renders by
 * their ids.
 */
import { joined } from '@torvi/contracts';
import { Card, cardClasses, Highlight } from '@torvi/ui';
import { type ReactNode, useRef } from 'react';
import { Link } from 'react-router';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { appName } from '#core/platform/settings.ts';
import ArrowRight from '~icons/ph/arrow-right';
import Check from '~icons/ph/check-bold';
import { legalVersion, operatorIdentity } from '../operator.ts';
import { keepTogether } from '../text/keepTogether.ts';
import { type LegalDocument, type LegalSection, legalDocuments } from './documents.ts';
import { LegalHeader } from './LegalHeader.tsx';
import { useLightThemeForPrint, useStartAtHash } from './page.ts';
import { SectionBox } from './SectionBox.tsx';
import { headingIdOf, SectionNav } from './SectionNav.tsx';
import { useSectionInView } from './useSectionInView.ts';

/**
 * The heading joins `title` and `accent` with a space, as in "Política de" and "privacidade". The
 * window title doesn't use them: it comes from `legalDocuments`.
 */
interface LegalLayoutProps {
  document: LegalDocument;
  title: string;
  /** Last part of the title, which is highlighted. */
  accent: string;
  lead: ReactNode;
  /**
   * Each text is also its React key, so no two may be equal.
   */
  summary: readonly string[];
  /**
   * The order sets the numbers. Ids must be unique within the page and differ from "em-resumo",
   * which the summary uses. Pass the same array on each render, such as a module constant, because
   * a new one makes `useSectionInView` attach its listeners again.
   */
  sections: readonly LegalSection[];
}

export function LegalLayout({
  document: current,
  title,
  accent,
  lead,
  summary,
  sections,
}: LegalLayoutProps) {
  // Belongs on the outermost element: the light theme for printing is set as an attribute there,
  // and has to cover the whole document.
  const page = useRef<HTMLDivElement>(null);
  const inView = useSectionInView(sections);
  // Runs once, after the first render, so the sections must be part of that render. A section
  // added later wouldn't be found.
  useStartAtHash();
  useLightThemeForPrint(page);

  return (
    <div ref={page} className="min-h-dvh bg-bg text-ink">
      <WindowTitle>{legalDocuments[current].label}</WindowTitle>
      <LegalHeader current={current} />
      <div className="mx-auto max-w-page px-4 pt-8 pb-16 sm:px-6 lg:grid lg:grid-cols-[17.5rem_minmax(0,44rem)] lg:gap-x-12 lg:pt-14">
        <main className="grid grid-cols-1 gap-8 lg:col-start-2 lg:row-start-1">
          <header>
            <p className="text-caption text-ink-3">{legalVersion}</p>
            <h1 className="mt-2 text-greeting font-bold sm:text-[2.5rem]/none sm:tracking-[-0.04em]">
              {title} <Highlight>{accent}</Highlight>
            </h1>
            <div className="mt-4 text-title text-ink-2 [&_a]:font-medium [&_a]:text-primary-strong [&_a]:underline [&_a]:underline-offset-3">
              {lead}
            </div>
          </header>
          <SectionBox sections={sections} inView={inView} />
          <Summary points={summary} />
          {sections.map((section, at) => (
            <Section key={section.id} section={section} number={at + 1} />
          ))}
          <OtherDocument current={current} />
        </main>
        <nav
          aria-label="Nesta página"
          className="sticky top-24 col-start-1 row-start-1 hidden max-h-[calc(100dvh-7rem)] self-start overflow-y-auto lg:block print:hidden"
        >
          <p className="mb-2 px-3 text-caption text-ink-3">Nesta página</p>
          <SectionNav sections={sections} inView={inView} />
        </nav>
      </div>
      <LegalFooter />
    </div>
  );
}

function Summary({ points }: { points: readonly string[] }) {
  return (
    <Card>
      <section aria-labelledby="em-resumo" className="p-5 sm:p-6">
        <h2 id="em-resumo" className="text-title font-semibold">
          Em resumo
        </h2>
        <ul className="mt-3 grid gap-2.5">
          {points.map((point) => (
            <li key={point} className="flex gap-3">
              <Check className="mt-1 size-4 shrink-0 text-success" aria-hidden="true" />
              <span>{keepTogether(point)}</span>
            </li>
          ))}
        </ul>
        <p className="mt-4 text-caption text-ink-3">
          O resumo ajuda na leitura. O que vale é o texto completo, a seguir.
        </p>
      </section>
    </Card>
  );
}

/**
 * Renders one section with the two ids that navigation relies on: `id` is the scroll target and
 * the link's hash, and `headingIdOf(id)` receives the focus. For "dados", these are "dados" and
 * "dados-titulo". The heading needs its `tabIndex` of -1, because `focus()` has no effect on a
 * plain heading. It stays out of the tab order.
 */
function Section({ section, number }: { section: LegalSection; number: number }) {
  const { id, title, content } = section;
  return (
    <section
      id={id}
      aria-labelledby={headingIdOf(id)}
      className="-scroll-mt-10 border-t border-line pt-8"
    >
      <h2
        id={headingIdOf(id)}
        tabIndex={-1}
        className="flex gap-2 text-heading font-semibold outline-none print:break-after-avoid"
      >
        <span className="text-ink-3 tabular-nums">{number}.</span>
        {title}
      </h2>
      <div className="mt-4 grid grid-cols-1 gap-4 text-input wrap-anywhere [&_a]:font-medium [&_a]:text-primary-strong [&_a]:underline [&_a]:underline-offset-3 [&_strong]:font-semibold">
        {content}
      </div>
    </section>
  );
}

function OtherDocument({ current }: { current: LegalDocument }) {
  // Assumes exactly two documents: 'terms' leads to 'privacy', and anything else leads to 'terms'.
  // A third one would show up in the header and footer by itself, but not here.
  const { path, label, teaser } = legalDocuments[current === 'terms' ? 'privacy' : 'terms'];
  return (
    <Link
      to={path}
      className={`${cardClasses({ interactive: true })} flex items-center gap-4 p-5 print:hidden`}
    >
      <span className="min-w-0 grow">
        <span className="block text-caption text-ink-3">Leia também</span>
        <span className="block text-title font-semibold">{label}</span>
        <span className="block text-ink-2">{teaser}</span>
      </span>
      <ArrowRight aria-hidden="true" className="size-5 shrink-0 text-primary-strong" />
    </Link>
  );
}

function LegalFooter() {
  // `operatorIdentity` is empty when no company details are set. `joined` then leaves out the
  // separator too, and the line ends after the app's name.
  const owner = joined(' · ', [`© ${new Date().getFullYear()} ${appName}`, operatorIdentity]);
  return (
    <footer className="border-t border-line print:hidden">
      <div className="mx-auto flex max-w-page flex-wrap items-center justify-between gap-x-8 gap-y-3 px-4 py-6 text-label text-ink-3 sm:px-6">
        <p>{owner}</p>
        <p className="flex gap-6">
          {Object.values(legalDocuments).map(({ path, label }) => (
            <Link key={path} to={path} className="touch-area hover:underline">
              {label}
            </Link>
          ))}
        </p>
      </div>
    </footer>
  );
}
